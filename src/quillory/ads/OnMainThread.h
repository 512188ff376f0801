#pragma once
#include <type_traits>

#include "quillory/base/main_thread/MainThreadExecutor.h"

namespace Quillory {

/// A callback for SDKs, which call on threads of their own: it hands the call to a member of an adapter on
/// the main thread, in the order of calling.
template <class T, class... Args>
auto OnMainThread(T* adapter, void (T::*handler)(Args...)) {
    return [adapter, handler](std::decay_t<Args>... args) {
        MainThreadExecutor::Execute([adapter, handler, args...] { (adapter->*handler)(args...); });
    };
}

}
