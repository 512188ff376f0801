#include "app/script/BestMove.h"

#include "app/script/Sight.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Scenes.h"
#include "tessary/hexgame/board/tiles/EmptyTileBase.h"
#include "tessary/hexgame/board/TilesController.h"
#include "tessary/hexgame/kaps/KapsController.h"
#include "tessary/hexgame/kaps/Suggestions.h"
#include "tessary/hexgame/level/HexGameController.h"
#include "tessary/shared/ui/hints/HintHand.h"

using engine::Scenes;
using engine::vec2;
using namespace Tessary::HexGame;

namespace app {

std::optional<BestMove> BestMove::Find() {
    const auto* game = Scenes::Find<HexGameController>();
    const auto* tray = Scenes::Find<KapsController>();
    const auto* board = Scenes::Find<Tiles::TilesController>();
    if (!game || !tray || !board) return {};

    if (game->IsTutorialActive()) {
        const auto* hand = Scenes::Find<Tessary::Shared::UI::HintHand>();
        if (!hand || hand->State() != Tessary::Shared::UI::HintState::Action) return {};
        return BestMove{.from = vec2(hand->StartPos()), .to = vec2(hand->EndPos())};
    }

    std::vector<engine::Ref<Kap>> discs = tray->SpawnedKaps();
    std::erase_if(discs, [](const auto& disc) { return !disc->CanDrag(); });
    const auto best = Tiles::TryGetBestTileForKapPlacement(*board, discs);
    // Another animal may still stand there.
    if (!best || !best->emptyTile->CanPlaceAnimal()) return {};
    const auto from = Sight::CentreOnScreen(best->kap->Object());
    const auto to = Sight::CentreOnScreen(best->emptyTile->Object());
    if (!from || !to) return {};
    return BestMove{.from = *from, .to = *to, .disc = best->kap, .animal = &best->kap->AnimalData()};
}

vec2 BestMove::OffsetFrom(vec2 finger) const {
    if (!disc) return vec2(0);
    return vec2(disc->UICamera().WorldToScreen(disc->Object().Position())) - finger;
}

bool BestMove::IsDone() const {
    const auto* tray = Scenes::Find<KapsController>();
    return !animal || !tray || !tray->HasAnimalData(*animal);
}

}
