#pragma once
#include <functional>

#include "quillory/Quillory.h"

namespace Quillory {

/// Runs what other threads hand to the main thread, every frame, in the order of posting.
class MainThreadExecutor : public engine::Component {
public:
    /// Makes the one executor, on a hidden object that survives scene changes. After the first scene has
    /// loaded.
    static void Init();

    /// From any thread, at any time: before the executor exists, the action waits for it. An action that
    /// throws ends the frame's work; those after it run in the next frame.
    static void Execute(std::function<void()> action);

    static Ref<MainThreadExecutor> Instance;

protected:
    void OnUpdate() override;
    void OnDestroy() override;
};

}
