#pragma once
#include <string>

namespace Quillory::Subscription {

/// Opens what the publisher's servers name, and nothing on the device itself.
class LinkOpener {
public:
    /// In the in-app browser, or in the system's own.
    static void TryOpen(const std::string& link, bool forceOpenExternally);
    /// A whole http or https address.
    static bool IsWebAddress(const std::string& link);
};

}
