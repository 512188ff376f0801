#include "tessary/collection/popups/level_reward/LevelRewardCollectionEntry.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/time/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/AnimalSkeletonData.h"
#include "tessary/collection/kaps/KapVisualsUI.h"

using engine::Tween;

namespace Tessary::Collection {

namespace {

const engine::Registered<LevelRewardCollectionEntry> registered{"LevelRewardCollectionEntry"};

constexpr float FILL_TIME = 0.5f;
constexpr float POP_TIME = 0.1f;
constexpr float POP_SCALE = 1.1f;
/// Above what the body plays.
constexpr int FACE_TRACK = 1;

}

void LevelRewardCollectionEntry::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("kapVisuals", kapVisuals);
    progress.Fields(field);
    field("animalSkeleton", animalSkeleton);
    field("unlockedAnimations", unlockedAnimations);
    field("facialAnimations", facialAnimations);
    field("glow", glow);
    field("sparkles", sparkles);
    field("dustCloud", dustCloud);
    field("dustCloudSwapTime", dustCloudSwapTime);
}

void LevelRewardCollectionEntry::Init(Asset<AnimalData> newAnimal, int missingPieces) {
    animal = std::move(newAnimal);
    pieces = animal->PiecesCollected - missingPieces;
    const bool isHatched = animal->IsUnlocked && missingPieces == 0;
    kapVisuals->SetVisuals(*animal, KapType::None, false);
    progress.eggImage->SetSprite(animal->EggSprite);
    progress.eggImage->Object().SetActive(!isHatched);
    progress.progressBarObject->SetActive(!isHatched);
    progress.ShowPieces(pieces, animal->RequiredPieces);
    animalSkeleton->Object().SetActive(false);
    glow->Object().SetLocalScale(0);
    if (isHatched) ShowAnimal();
}

void LevelRewardCollectionEntry::AddPiece() {
    ++pieces;
    progress.progressBarText->SetText(std::to_string(pieces) + "/" + std::to_string(animal->RequiredPieces));
    FillBar();
    if (IsComplete()) glowing = Tween::Scale(glow->Object(), vec3(1), FILL_TIME);
    popping = Tween::Scale(Object(), vec3(POP_SCALE), POP_TIME, {.backAndForth = true});
    sparkles->Play();
}

void LevelRewardCollectionEntry::FillBar() {
    engine::Image& fill = *progress.progressBarFillImage;
    const float share = static_cast<float>(pieces) / static_cast<float>(animal->RequiredPieces);
    filling = Tween::Value<float>(&fill, fill.FillAmount(), share, FILL_TIME,
                                  {&fill, &engine::Image::SetFillAmount});
}

void LevelRewardCollectionEntry::ShowEgg(bool show) {
    progress.eggImage->Object().SetActive(show);
}

Routine LevelRewardCollectionEntry::Hatch() {
    dustCloud->Play();
    co_await Seconds(dustCloudSwapTime);
    ShowEgg(false);
    progress.progressBarObject->SetActive(false);
    ShowAnimal();
}

void LevelRewardCollectionEntry::ShowAnimal() {
    animalSkeleton->rig =
        AnimalManager::Instance->GetSpeciesSkeletonData(animal->Species)->SkeletonDataAsset();
    animalSkeleton->initialSkin = AnimalManager::GetAnimalSkinName(*animal);
    animalSkeleton->Object().SetActive(true);
    animalSkeleton->Initialize(true);
    animalSkeleton->Animations().Play(engine::Random::Pick(unlockedAnimations), 0, true);
    animalSkeleton->Animations().Play(engine::Random::Pick(facialAnimations), FACE_TRACK, true);
}

}
