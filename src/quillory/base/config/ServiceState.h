#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Which of its numbered states a service is in. Setting another one tells the service's listeners.
class ServiceState {
public:
    explicit ServiceState(const Event<int>& onChanged) : onChanged(onChanged) {}
    ServiceState(const ServiceState&) = delete;

    operator int() const { return number; }
    ServiceState& operator=(int newNumber) {
        if (newNumber == number) return *this;
        number = newNumber;
        onChanged(newNumber);
        return *this;
    }

private:
    const Event<int>& onChanged;
    int number = 0;
};

}
