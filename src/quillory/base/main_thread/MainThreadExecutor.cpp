#include "quillory/base/main_thread/MainThreadExecutor.h"

#include <deque>
#include <mutex>

namespace Quillory {

Ref<MainThreadExecutor> MainThreadExecutor::Instance;

namespace {

std::mutex mutex;
std::deque<std::function<void()>> actions;

/// Nothing when no action is left.
std::function<void()> TakeAction() {
    const std::lock_guard lock(mutex);
    if (actions.empty()) return {};
    auto action = std::move(actions.front());
    actions.pop_front();
    return action;
}

const engine::Registered<MainThreadExecutor> registered{"MainThreadExecutor"};

}

void MainThreadExecutor::Init() {
    engine::SceneObject& object = engine::SceneObject::Create("[MainThreadExecutor]");
    object.SetPersistent();
    Instance = object.Add<MainThreadExecutor>();
}

void MainThreadExecutor::Execute(std::function<void()> action) {
    const std::lock_guard lock(mutex);
    if (action) actions.push_back(std::move(action));
}

void MainThreadExecutor::OnUpdate() {
    while (const auto action = TakeAction()) action();
}

void MainThreadExecutor::OnDestroy() {
    if (Instance == this) Instance = nullptr;
}

}
