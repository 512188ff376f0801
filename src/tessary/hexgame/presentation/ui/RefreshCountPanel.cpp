#include "tessary/hexgame/presentation/ui/RefreshCountPanel.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/shared/progress/RefreshCount.h"
#include "tessary/shared/progress/SavedDataHelper.h"

using Quillory::SavedData;

namespace Tessary::HexGame {

namespace {
const engine::Registered<RefreshCountPanel> registered{"RefreshCountPanel"};
}

void RefreshCountPanel::Fields(engine::FieldVisitor& field) {
    UIPanel::Fields(field);
    field("refreshCountText", refreshCountText);
    field("overlays", overlays);
}

void RefreshCountPanel::OnWake() {
    UIPanel::OnWake();
    RemoveAsTutorialObject();
}

void RefreshCountPanel::Init(int defaultRefreshCount) {
    usedRefreshCount = 0;
    SetRefreshCount(Shared::SavedDataHelper::GetInt(Shared::RefreshCount::SavedDataKey, defaultRefreshCount));
}

void RefreshCountPanel::SetRefreshCount(int count) {
    refreshCount = count;
    refreshCountText->SetText(std::to_string(count));
    SavedData::SetInt(Shared::RefreshCount::SavedDataKey, count);
}

void RefreshCountPanel::RemoveRefresh() {
    ++usedRefreshCount;
    SetRefreshCount(refreshCount - 1);
}

}
