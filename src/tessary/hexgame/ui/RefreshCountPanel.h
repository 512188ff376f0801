#pragma once
#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace engine {
class Label;
}

namespace Tessary::HexGame {

/// How many refreshes the player holds. One fills the tray again when all its kaps are gone. They outlast
/// levels and runs.
class RefreshCountPanel : public Shared::UI::UIPanel, public TutorialObject {
public:
    /// At the start of a level. The default is for players who never played one.
    void Init(int defaultRefreshCount);
    int RefreshCount() const { return refreshCount; }
    void SetRefreshCount(int count);
    void AddRefreshes(int count) { SetRefreshCount(refreshCount + count); }
    void RemoveRefresh();
    /// In this level.
    int UsedRefreshCount() const { return usedRefreshCount; }

    /// It is no toy meanwhile.
    void SetAsTutorialObject(LessonLight& light) override;
    void RemoveAsTutorialObject() override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::Label> refreshCountText;

    int refreshCount = 0;
    int usedRefreshCount = 0;
};

}
