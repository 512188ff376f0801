#pragma once

namespace Tessary::HexGame {

/// Where the moves of a level stand. They overlap: while one animal still hits its tiles, the child may send
/// the next. What follows a move (enemies, the end of the level, new kaps) follows only the last one under
/// way, and nothing follows once the level is over.
class LevelMoves {
public:
    /// One move, which counts only in the level in which it began.
    class Move {
    public:
        bool operator==(const Move&) const = default;

    private:
        friend class LevelMoves;
        int level = 0;
    };

    /// Forgets all that was under way in the level before.
    void BeginLevel();
    /// False when it was over already.
    bool EndLevel();
    bool IsLevelOver() const { return isLevelOver; }

    Move BeginMove();
    /// All its hits have landed. True when it was the last one under way in a level that goes on.
    bool EndMove(Move move);
    bool AreUnderWay() const { return movesUnderWay > 0; }
    /// Its board still lies there.
    bool IsCurrent(Move move) const { return move.level == level; }
    /// Its level is still played.
    bool IsGoing(Move move) const { return IsCurrent(move) && !isLevelOver; }
    /// The same for what is no move of its own.
    Move Now() const;

    /// The tray is empty and gets new kaps. False when they are on their way, or no longer needed.
    bool BeginRefill();
    void EndRefill() { isRefillPending = false; }

private:
    int level = 0;
    int movesUnderWay = 0;
    bool isRefillPending = false;
    bool isLevelOver = true;
};

}
