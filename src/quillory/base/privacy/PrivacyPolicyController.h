#pragma once
#include <memory>
#include <string>

namespace Quillory {

/// Shows an app's own privacy policy in place of the publisher's page.
class ICustomPrivacyHandler {
public:
    virtual ~ICustomPrivacyHandler() = default;
    virtual void Show() = 0;
};

class PrivacyPolicyController {
public:
    static inline std::unique_ptr<ICustomPrivacyHandler> CustomPrivacyPolicyHandler;

    static void Show();
    /// The configuration's link, or else the page of the publishing account.
    static std::string GetPrivacyPolicyURL();
};

}
