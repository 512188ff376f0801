#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Which of its states a service is in. Setting another one tells the service's listeners its number.
template <class State>
class ServiceState {
public:
    explicit ServiceState(const Event<int>& onChanged) : onChanged(onChanged) {}
    ServiceState(const ServiceState&) = delete;

    operator State() const { return current; }
    ServiceState& operator=(State next) {
        if (next == current) return *this;
        current = next;
        onChanged(next);
        return *this;
    }

private:
    const Event<int>& onChanged;
    State current{};
};

}
