#include "tessary/collection/AnimalData.h"

#include <strings.h>

#include <algorithm>

#include "engine/drawing/Sprite.h"
#include "engine/log/Log.h"
#include "tessary/shared/progress/SavedList.h"

namespace Tessary::Collection {

namespace {
const engine::RegisteredData<AnimalData> registered{"AnimalData"};
}

void AnimalData::Fields(engine::FieldVisitor& field) {
    field("Species", Species);
    field("Key", Key);
    field("IsIAP", IsIAP);
    field("RequiredPieces", RequiredPieces);
    field("KapBackColor", KapBackColor);
    field("EggSprite", EggSprite);
    field("CustomKapFrameSprite", CustomKapFrameSprite);
    field("ColorTypes", ColorTypes);
    field("VfxType", VfxType);
}

std::string AnimalData::FullKey() const {
    return std::string(engine::NameOf(Species)) + "/" + Key;
}

bool AnimalData::HasColor(TileColorType color) const {
    return std::find(ColorTypes.begin(), ColorTypes.end(), color) != ColorTypes.end();
}

std::string AnimalData::CreateRuntimeDataString() const {
    const int collected = PiecesCollected + PiecesHeldBack;
    const bool isComplete = IsUnlocked || (PiecesHeldBack > 0 && collected >= RequiredPieces);
    return Shared::JoinSaved(
        {std::to_string(collected), std::to_string(RequiredPieces), isComplete ? "True" : "False"});
}

void AnimalData::ReadRuntimeDataString(std::string_view text) {
    if (text.empty()) return;
    try {
        const std::vector<std::string> parts = Shared::SplitSaved(text);
        if (parts.size() < 3)
            throw std::invalid_argument("it has " + std::to_string(parts.size()) + " parts instead of 3");
        const int collected = engine::ReadArgument<int>(parts[0]);
        RequiredPieces = engine::ReadArgument<int>(parts[1]);
        PiecesCollected = collected;
        PiecesHeldBack = 0;
        IsUnlocked = strcasecmp(parts[2].c_str(), "true") == 0;
    } catch (const std::invalid_argument& error) {
        engine::Log::Error("The record of " + FullKey() + " is ignored: " + error.what());
    }
}

void AnimalData::ReducePieceAmountCollected(int amount) {
    amount = std::min(amount, PiecesCollected);
    PiecesCollected -= amount;
    PiecesHeldBack += amount;
}

void AnimalData::ShowHeldBackPieces(int amount) {
    amount = std::min(amount, PiecesHeldBack);
    if (amount == 0) return;
    PiecesHeldBack -= amount;
    PiecesCollected += amount;
    SetUnlockedBasedOnPieces();
}

void AnimalData::ResetData() {
    PiecesCollected = 0;
    PiecesHeldBack = 0;
    IsUnlocked = false;
}

}
