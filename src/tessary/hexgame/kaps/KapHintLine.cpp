#include "tessary/hexgame/kaps/KapHintLine.h"

#include "engine/time/Time.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<KapHintLine> registered{"KapHintLine"};
}

void KapHintLine::Fields(engine::FieldVisitor& field) {
    HintHandDragLine::Fields(field);
    field("sprites", sprites);
    field("spriteChangeTimer", spriteChangeTimer);
}

void KapHintLine::OnWake() {
    HintHandDragLine::OnWake();
    ShowCurrentSprite();
}

void KapHintLine::OnUpdate() {
    timer += engine::Time::Delta();
    if (timer < spriteChangeTimer || sprites.empty()) return;
    timer = 0;
    currentSpriteIndex = (currentSpriteIndex + 1) % sprites.size();
    ShowCurrentSprite();
}

void KapHintLine::ShowCurrentSprite() {
    if (!sprites.empty()) lineRenderer->look.sprite = sprites[currentSpriteIndex];
}

}
