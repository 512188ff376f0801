#include "quillory/base/main_thread/MainThreadExecutor.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/Stage.h"
#include "engine/time/Threads.h"

using Quillory::MainThreadExecutor;

namespace {
class MainThread : public engine::Stage {};
}

TEST_F(MainThread, RunsWhatOtherThreadsPostInTheirOrder) {
    std::vector<int> seen[3];
    std::vector<std::thread> threads;
    for (auto& list : seen)
        threads.emplace_back([&list] {
            for (int i = 0; i < 500; ++i)
                MainThreadExecutor::Execute([&list, i] {
                    if (engine::IsMainThread()) list.push_back(i);
                });
        });
    // Some are posted before there is an executor, some while it runs.
    MainThreadExecutor::Init();
    RunFrames(3);
    for (auto& thread : threads) thread.join();
    RunFrames(1);
    for (const auto& list : seen) {
        EXPECT_EQ(list.size(), 500u);
        EXPECT_TRUE(std::ranges::is_sorted(list));
    }
}

TEST_F(MainThread, AnActionMayPostAnotherAndAThrowingOneEndsOnlyItsFrame) {
    MainThreadExecutor::Init();
    std::string log;
    MainThreadExecutor::Execute([&] {
        log += "a";
        MainThreadExecutor::Execute([&] { log += "c"; });
    });
    MainThreadExecutor::Execute([&] { log += "b"; });
    RunFrames(1);
    EXPECT_EQ(log, "abc");

    MainThreadExecutor::Execute([] { throw std::runtime_error("broken"); });
    MainThreadExecutor::Execute([&] { log += "d"; });
    RunFrames(1);
    EXPECT_EQ(log, "abc");
    RunFrames(1);
    EXPECT_EQ(log, "abcd");

    MainThreadExecutor::Instance->Object().DestroyNow();
    EXPECT_FALSE(MainThreadExecutor::Instance);
    MainThreadExecutor::Execute([] {});
}
