#pragma once
#include "quillory/club/catalogue/GamesTabGame.h"

namespace Quillory::Subscription::UI {

/// One of the pages that lie over each other in the games tab. It shows itself when it is set up, and lets go
/// of everything when it is disabled.
class GamesTabPage : public engine::Component {
public:
    /// Once for each `Setup`: whoever listens forgets the page and releases what it has loaded for it.
    Event<> OnDispose;
    /// The page was enabled or disabled.
    Event<> EnabledStateChaged;
    Event<GamesTabGame&> GameClicked;

protected:
    /// Tells the listeners of `OnDispose` and drops them.
    void Disposed() {
        const Event<> listeners = OnDispose;
        OnDispose.Clear();
        listeners();
    }
};

}
