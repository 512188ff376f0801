#include "tessary/hexgame/ui/RefreshCountPanel.h"

#include "engine/ui/Label.h"
#include "tessary/shared/animation/motion/Toy.h"
#include "tessary/shared/progress/RefreshCount.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<RefreshCountPanel> registered{"RefreshCountPanel"};
}

void RefreshCountPanel::Fields(engine::FieldVisitor& field) {
    UIPanel::Fields(field);
    field("refreshCountText", refreshCountText);
}

void RefreshCountPanel::Init(int defaultRefreshCount) {
    usedRefreshCount = 0;
    SetRefreshCount(Shared::RefreshCount::Get(defaultRefreshCount));
}

void RefreshCountPanel::SetRefreshCount(int count) {
    refreshCount = count;
    refreshCountText->SetText(std::to_string(count));
    Shared::RefreshCount::Set(count);
}

void RefreshCountPanel::RemoveRefresh() {
    ++usedRefreshCount;
    SetRefreshCount(refreshCount - 1);
}

void RefreshCountPanel::SetAsTutorialObject(LessonLight& light) {
    TutorialObject::SetAsTutorialObject(light);
    Object().Get<Shared::Toy>().SetEnabled(false);
}

void RefreshCountPanel::RemoveAsTutorialObject() {
    TutorialObject::RemoveAsTutorialObject();
    Object().Get<Shared::Toy>().SetEnabled(true);
}

}
