#include "tessary/hexgame/kaps/KapsHolderSkins.h"

#include "engine/time/Random.h"
#include "engine/ui/Image.h"

namespace Tessary::HexGame {

namespace {
const engine::Registered<KapsHolderSkins> registered{"KapsHolderSkins"};
}

void KapsHolderSkin::Fields(engine::FieldVisitor& field) {
    field("capSprite", capSprite);
    field("lidSprite", lidSprite);
}

void KapsHolderSkins::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("capImage", capImage);
    field("lidImage", lidImage);
    field("skins", skins);
}

void KapsHolderSkins::OnWake() {
    if (skins.empty()) return;
    const KapsHolderSkin& skin = engine::Random::Pick(skins);
    capImage->SetSprite(skin.capSprite);
    lidImage->SetSprite(skin.lidSprite);
}

}
