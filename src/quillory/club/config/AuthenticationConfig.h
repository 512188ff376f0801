#pragma once
#include <string>

#include "engine/authored/Fields.h"

namespace Quillory {

/// Where each function of the club's server is, and as whom the app signs in with Google. The club's
/// configuration replaces all of it.
struct AuthenticationConfig {
    std::string google_api_sign_in_url;
    std::string google_api_refresh_access_token_url;
    std::string google_delete_account_url;
    std::string apple_sign_in_url;
    std::string apple_delete_account_url;
    std::string amazon_sign_in_url;
    std::string amazon_delete_account_url;
    std::string email_pass_sign_in_url;
    std::string email_pass_delete_account_url;
    std::string db_connector_silent_sign_in;
    std::string set_contact_by_email_consent;
    std::string db_connector_update_omnisend_contact;
    std::string db_connector_add_feedback_email;
    std::string db_connector_aws_authentication;

    // --- not among the addresses
    std::string google_api_web_client_id;
    std::string google_api_project_id;
    /// In seconds.
    static constexpr int renew_access_token_timeout = 480;

    /// What counts at present; before a configuration was applied, what was built in.
    static AuthenticationConfig& Present();

    /// The addresses, as the configuration's "firebase_endpoints" name them.
    void Fields(engine::FieldVisitor& field);
};

}
