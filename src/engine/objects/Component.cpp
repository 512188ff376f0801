#include "engine/objects/Component.h"

#include "engine/objects/Lifecycle.h"
#include "engine/objects/routines/Routines.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
    if (isEnabled == enabled) return;
    isEnabled = enabled;
    Lifecycle::EnabledChanged(*this);
}

Owner Component::ListeningTime() {
    if (!isRunning || isStarting) return this;
    struct EnabledTime final : Referable {};
    if (!enabledTime) enabledTime = std::make_unique<EnabledTime>();
    return enabledTime.get();
}

RoutineHandle Component::Run(Routine routine) {
    return Routines::Start(*this, std::move(routine));
}

RoutineHandle Component::Run(std::function<Routine()> closure) {
    auto kept = std::make_shared<std::function<Routine()>>(std::move(closure));
    Routine routine = (*kept)();
    routine.Keep(std::move(kept));
    return Run(std::move(routine));
}

void Component::Stop(RoutineHandle routine) {
    Routines::Stop(routine);
}

void Component::StopAllRoutines() {
    Routines::StopAll(*this);
}

}
