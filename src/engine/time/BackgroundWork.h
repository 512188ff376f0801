#pragma once

namespace engine {

/// Something goes on outside the main thread, so stepped time may not run ahead of the clock.
bool IsWorkUnderWay();
/// Returns when all work given to `RunInBackground` has ended.
void FinishBackgroundWork();

/// Stands for work on threads of its own, such as a request, from its making to its end.
class WorkUnderWay {
public:
    WorkUnderWay();
    ~WorkUnderWay();
    WorkUnderWay(const WorkUnderWay&) = delete;
    WorkUnderWay& operator=(const WorkUnderWay&) = delete;
};

}
