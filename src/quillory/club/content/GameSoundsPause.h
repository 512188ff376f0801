#pragma once

namespace Quillory::Subscription::UI {

/// Lets the sounds of the game wait while a film is heard. Several films may be heard one after the other or
/// at once; when the last of them is silent, the game sounds as it did before the first.
class GameSoundsPause {
public:
    /// Of one film. Its owner says false before it goes.
    void Set(bool isHeard);

private:
    bool isHeard = false;

    static inline int heardCount = 0;
    static inline bool pausedFromGame = false;
};

}
