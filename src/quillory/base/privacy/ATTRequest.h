#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// The question whether the app may track its user, which another platform asks. Here nobody does, and
/// callers never hear an answer.
class ATTRequest {
public:
    static void Request(Callback<int> callback) { waiting = std::move(callback); }
    static void GetStatus(Callback<int> callback) { waiting = std::move(callback); }

private:
    static inline Callback<int> waiting;
};

}
