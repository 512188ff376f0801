#include "quillory/club/analytics/SubscriptionABTesting.h"

#include "quillory/base/config/ABTesting.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/club/analytics/SubscriptionFirebaseAnalytics.h"

namespace Quillory::Subscription {

void SubscriptionABTesting::Init() {
    ABTesting::OnStateChanged.Add(engine::Forever, [](int) {
        OnInitialized(IsInitialized());
        AnnounceOnce();
    });
}

void SubscriptionABTesting::Setup(int abTestID, std::string uniqueLocalSaveID) {
    AB_TEST_ID = abTestID;
    AB_TEST_INIT_EVENT_SAVE_ID = std::move(uniqueLocalSaveID);
    AnnounceOnce();
}

bool SubscriptionABTesting::TestEnabled() {
    return AB_TEST_ID != -1 && AB_TEST_ID == ABTesting::test_id;
}

bool SubscriptionABTesting::IsInitialized() {
    return ABTesting::state == ABTesting::STATE_ENABLED;
}

void SubscriptionABTesting::AnnounceOnce() {
    const std::string& key = AB_TEST_INIT_EVENT_SAVE_ID;
    if (key.find_first_not_of(" \t\r\n") == key.npos)
        return QuilLogger::Log("Subscription AB testing local save ID not set. Aborting...");
    if (!TestEnabled() || !IsInitialized() || SavedData::GetInt(key, 0) != 0) return;
    SubscriptionFirebaseAnalytics::ABTestingInit();
    SavedData::SetInt(key, 1);
}

}
