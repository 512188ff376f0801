#include "engine/time/Steps.h"

namespace engine {

RegisteredSteps& AllSteps() {
    static auto* steps = new RegisteredSteps;  // subsystems register themselves before `main`
    return *steps;
}

AtStep::AtStep(Step step, void (*run)()) {
    AllSteps()[static_cast<std::size_t>(step)].push_back(run);
}

}
