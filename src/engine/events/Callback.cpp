#include "engine/events/Callback.h"

namespace engine::detail {

SharedHandler::SharedHandler(Handler* handler) : handler(handler) {
    if (handler) ++handler->uses;
}

SharedHandler::~SharedHandler() {
    if (handler && --handler->uses == 0) delete handler;
}

SharedHandler& SharedHandler::operator=(SharedHandler other) noexcept {
    std::swap(handler, other.handler);
    return *this;
}

SharedHandler SharedHandler::ToCall() const {
    if (IsAlive()) return *this;
    // What it captured may hold this very callback.
    SharedHandler gone;
    std::swap(handler, gone.handler);
    return {};
}

bool SharedHandler::operator==(const SharedHandler& other) const {
    return handler == other.handler || (handler && other.handler && handler->IsSame(*other.handler));
}

}
