#include "quillory/base/privacy/PrivacyPolicyController.h"

#include "engine/settings/Settings.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/links/UrlOpener.h"

namespace Quillory {

void PrivacyPolicyController::Show() {
    if (CustomPrivacyPolicyHandler) return CustomPrivacyPolicyHandler->Show();
    UrlOpener::Show(GetPrivacyPolicyURL());
}

std::string PrivacyPolicyController::GetPrivacyPolicyURL() {
    if (AppConfig::settings && !AppConfig::settings->privacy_policy_link.empty())
        return AppConfig::settings->privacy_policy_link;
    switch (AppConfig::account) {
        case AppConfig::ACCOUNT_BRAMBLEKIN:
            return engine::Settings::Text("privacy_policy_bramblekin");
        case AppConfig::ACCOUNT_CORVALLO:
            return engine::Settings::Text("privacy_policy_corvallo");
        case AppConfig::ACCOUNT_MARROWIND:
            return engine::Settings::Text("privacy_policy_marrowind");
        default:
            return engine::Settings::Text("privacy_policy_quillory");
    }
}

}
