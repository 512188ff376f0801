#pragma once
#include <optional>
#include <string>

namespace Quillory::QuilPulsePackage {
struct QuilPulseEvent;
}

namespace Quillory::Subscription {

/// The address of the club's web page for this app, install and orientation. `event` has what the analytics
/// know of the install; without it the page learns only of the app.
std::string PageAddress(const std::optional<QuilPulsePackage::QuilPulseEvent>& event);

}
