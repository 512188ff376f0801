#include "tessary/hexgame/ui/LevelNumberPanel.h"

#include "engine/ui/Label.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<LevelNumberPanel> registered{"LevelNumberPanel"};
}

void LevelNumberPanel::Fields(engine::FieldVisitor& field) {
    UIPanel::Fields(field);
    field("levelNumberText", levelNumberText);
}

void LevelNumberPanel::Init(int newLevelNumber) {
    levelNumber = "关卡 " + std::to_string(newLevelNumber);
}

void LevelNumberPanel::Show(float time, float delay) {
    UIPanel::Show(0, 0);
    Stop(writing);
    writing = Run(WriteText(time, delay));
}

Routine LevelNumberPanel::WriteText(float time, float delay) {
    levelNumberText->SetText("");
    co_await Seconds(delay);
    levelNumberText->SetText(levelNumber);
    const int length = static_cast<int>(levelNumberText->Characters().size());
    for (int shown = 1; shown <= length; ++shown) {
        levelNumberText->Reveal(shown);
        co_await Seconds(time / static_cast<float>(length));
    }
}

}
