#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory::Subscription {

/// An A/B test of the club's own, announced once in the life of an install. Without `Setup` there is none.
class SubscriptionABTesting {
public:
    /// Before the first scene.
    static void Init();
    /// `uniqueLocalSaveID` is the key under which it is remembered that the test was announced.
    static void Setup(int abTestID, std::string uniqueLocalSaveID);

    /// The player's present test is this one.
    static bool TestEnabled();
    static bool IsInitialized();
    /// Hears whether the player is in any test, whenever that changes.
    static inline Event<bool> OnInitialized;

private:
    static void AnnounceOnce();

    static inline int AB_TEST_ID = -1;
    static inline std::string AB_TEST_INIT_EVENT_SAVE_ID;
};

}
