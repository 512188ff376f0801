#include "tessary/hexgame/level/LevelMoves.h"

#include <utility>

namespace Tessary::HexGame {

void LevelMoves::BeginLevel() {
    ++level;
    movesUnderWay = 0;
    isRefillPending = false;
    isLevelOver = false;
}

bool LevelMoves::EndLevel() {
    return !std::exchange(isLevelOver, true);
}

LevelMoves::Move LevelMoves::Now() const {
    Move move;
    move.level = level;
    return move;
}

LevelMoves::Move LevelMoves::BeginMove() {
    ++movesUnderWay;
    return Now();
}

bool LevelMoves::EndMove(Move move) {
    if (!IsCurrent(move)) return false;
    --movesUnderWay;
    return movesUnderWay == 0 && !isLevelOver;
}

bool LevelMoves::BeginRefill() {
    return !isLevelOver && !std::exchange(isRefillPending, true);
}

}
