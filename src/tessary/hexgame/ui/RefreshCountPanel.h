#pragma once
#include "tessary/hexgame/light/TutorialOverlays.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace engine {
class Label;
}

namespace Tessary::HexGame {

/// How many refreshes the player holds. One fills the tray again when all its kaps are gone. They outlast
/// levels and runs.
class RefreshCountPanel : public Shared::UI::UIPanel, public TutorialOverlays {
public:
    /// At the start of a level. The default is for players who never played one.
    void Init(int defaultRefreshCount);
    int RefreshCount() const { return refreshCount; }
    void SetRefreshCount(int count);
    void AddRefreshes(int count) { SetRefreshCount(refreshCount + count); }
    void RemoveRefresh();
    /// In this level.
    int UsedRefreshCount() const { return usedRefreshCount; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    Ref<engine::Label> refreshCountText;

    int refreshCount = 0;
    int usedRefreshCount = 0;
};

}
