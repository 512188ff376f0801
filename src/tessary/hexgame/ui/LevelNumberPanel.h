#pragma once
#include <string>

#include "tessary/hexgame/light/TutorialObject.h"
#include "tessary/shared/ui/panels/UIPanel.h"

namespace engine {
class Label;
}

namespace Tessary::HexGame {

/// Writes the level's number on the screen, letter by letter.
class LevelNumberPanel : public Shared::UI::UIPanel, public TutorialObject {
public:
    void Init(int newLevelNumber);

    /// `time` is for the writing; the panel itself is there at once.
    void Show(float time, float delay) override;

    void Fields(engine::FieldVisitor& field) override;

private:
    Routine WriteText(float time, float delay);

    Ref<engine::Label> levelNumberText;
    std::string levelNumber;
    RoutineHandle writing;
};

}
