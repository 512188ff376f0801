#pragma once
#include "tessary/collection/AnimalManager.h"
#include "tessary/hexgame/animals/Animal.h"
#include "tessary/hexgame/animals/HexGameAnimalController.h"
#include "tessary/hexgame/animals/rooms/Background.h"
#include "tessary/hexgame/board/special/BoardStage.h"

namespace Tessary::HexGame {

using Collection::AnimalData;
using engine::ivec3;

/// A board with animals, and a room around it.
class AnimalStage : public Tiles::BoardStage {
protected:
    AnimalStage() {
        animals = engine::Instantiate(engine::Templates::Load("hexgame/animals/animals"))
                      .Get<HexGameAnimalController>();
    }

    void EnterRoom(const std::string& name) {
        if (room) room->Object().DestroyNow();
        room = engine::Instantiate(engine::Templates::Load("hexgame/rooms/" + name)).Get<Background>();
        room->SetTilemap(board->Tilemap());
    }

    /// The first of the game's animals with so many colours.
    static Asset<AnimalData> WithColors(std::size_t count) {
        for (const auto& animal : Collection::AnimalManager::Instance->GetAllAnimalsData())
            if (animal->ColorTypes.size() == count) return animal;
        return nullptr;
    }
    Animal& Place(const Asset<AnimalData>& data = WithColors(1)) {
        return animals->InstantiateAnimal(data, ivec3(0), board->GetCellWorldPosition(ivec3(0)));
    }
    /// As the level does after a move.
    void SendToRest(Animal& animal) {
        AnimalPosition* const place = room->GetFreeAnimalPosition();
        if (place) place->Occupy(animal);
        animal.JumpTo(place, {&root, [this] { ++arrivals; }}, 1, 0.5f);
    }
    static std::string Playing(Animal& animal) {
        return animal.SkeletonAnimation().Animations().Current(0)->Name();
    }

    Ref<HexGameAnimalController> animals;
    Ref<Background> room;
    int arrivals = 0;
};

}
