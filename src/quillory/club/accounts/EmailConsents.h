#pragma once
#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// Which letters the parent who is signed in wants. What a parent decides counts at once. The club's server
/// is told until it has heard, over restarts, and also when somebody else is signed in by then.
class EmailConsents {
public:
    static void Decide(bool promotions, bool newsletter);

    /// The server's own view, which yields to a decision that has not reached it.
    static void Learn(bool promotions, bool newsletter);
    /// When the server can be expected to answer.
    static Task<> SendUnsent();
    /// The server no longer lets the account in. It may have gone, so its address is sent once more at most.
    static void SendForTheLastTime();
    /// The account is being deleted, and nobody has to hear of its letters any more.
    static void Forget();

private:
    static Task<> SendAll();
};

}
