#pragma once
#include <string_view>
#include <vector>

#include "tessary/Tessary.h"

namespace engine {
class Button;
class Label;
}
namespace Tessary::HexDebug {
class HexDebugButton;
class HexDebugSlider;
class HexDebugToggle;
}

namespace Tessary::Debugging {

/// The game's own tab in the developers' console: jumps to any level, opens all rooms, skips the lessons,
/// tunes numbers of the game while it runs, and changes the player's variant of the A/B test. The switches
/// are saved, so that they hold after a restart, too.
class TessaryDebugTab : public Component {
public:
    static constexpr std::string_view ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY = "AllRoomsUnlocked";
    static constexpr std::string_view SKIP_TUTORIAL_SAVE_DATA_KEY = "SkipTutorial";

    static inline Event<bool> OnAllRoomsUnlocked;
    /// With the level to be played next.
    static inline Event<int> OnCurrentLevelChanged;
    static inline Event<bool> OnSkipTutorial;

    static bool IsAllRoomsUnlocked();
    static bool IsSkipTutorialEnabled();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override;

private:
    void InitLevels();
    void SelectLevel(int level);
    void SetLevel();
    void InitVariants();
    void RefreshABTest();
    void SetVariant(int variant);

    Ref<HexDebug::HexDebugToggle> allRoomsUnlockedToggle;
    Ref<HexDebug::HexDebugToggle> skipTutorialToggle;
    Ref<HexDebug::HexDebugSlider> levelSelectSlider;
    Ref<engine::Label> levelSelectionMessageText;
    Ref<engine::Button> levelSelectButton;
    /// For the numbers that can be tuned, in the order of their names.
    std::vector<Ref<HexDebug::HexDebugSlider>> tunedSliders;
    Ref<engine::Label> variantIDText;
    Ref<engine::Label> variantNameText;
    Ref<HexDebug::HexDebugButton> refreshButton;
    Ref<HexDebug::HexDebugButton> aVersionButton;
    Ref<HexDebug::HexDebugButton> bVersionButton;

    /// The highest level that was reached.
    int nextLevel = 1;
    int selectedLevel = 1;
};

/// A number of the game that developers can change while it runs. It stands beside what it changes:
/// `const Debugging::TunedNumber tuned{"Zoom speed base", speed, 0, 50};`
struct TunedNumber {
    TunedNumber(std::string_view name, float& value, float min, float max);

    std::string_view name;
    float* value;
    float min;
    float max;
};

}
