#include "engine/time/Threads.h"

#include <thread>

#include "engine/log/Log.h"
#include "engine/Stage.h"
#include "engine/time/BackgroundWork.h"

namespace engine {
namespace {

using ThreadsTest = Stage;

TEST_F(ThreadsTest, WorkIsUnderWayUntilItsResultHasArrived) {
    for (int started = 1, arrived = 0; started <= 5000; ++started) {
        RunInBackground([&arrived] { Post([&arrived] { ++arrived; }); });
        while (IsWorkUnderWay()) RunFrames(1);
        ASSERT_EQ(arrived, started);
    }
}

TEST(MainThread, IsTheOneThatRunsTheGameWhereverItWasLoaded) {
    std::string heard;
    Log::OnMessage.Add(Forever, [&](const LogMessage& message) { heard += message.text; });
    std::thread phone([] {
        Log::Info("loading");
        BecomeMainThread();
        Log::Info("playing");
    });
    phone.join();
    EXPECT_EQ(heard, "playing");
}

}
}
