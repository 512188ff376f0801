#include "quillory/club/config/AuthenticationConfig.h"

#include "engine/settings/Settings.h"

namespace Quillory {

namespace {

AuthenticationConfig BuiltIn() {
    const std::string functions = engine::Settings::Text("club_functions_url");
    const std::string development = engine::Settings::Text("club_development_functions_url");
    return {.google_api_sign_in_url = functions + "/signInWithGoogle",
            .google_api_refresh_access_token_url = functions + "/refreshGoogleToken",
            .google_delete_account_url = functions + "/deleteGoogleUser",
            .apple_sign_in_url = functions + "/signInWithApple",
            .apple_delete_account_url = functions + "/deleteAppleUser",
            .amazon_sign_in_url = development + "/signInWithAmazon",
            .amazon_delete_account_url = functions + "/deleteAmazonUser",
            .email_pass_sign_in_url = development + "/signInWithEmailPass",
            .email_pass_delete_account_url = functions + "/deleteEmailPassUser",
            .db_connector_silent_sign_in = functions + "/silentSignIn",
            .set_contact_by_email_consent = functions + "/setContactByEmailConsent",
            .db_connector_update_omnisend_contact = functions + "/updateOmnisendContact",
            .db_connector_add_feedback_email = functions + "/addFeedbackEmail",
            .db_connector_aws_authentication = functions + "/awsAuthentication",
            .google_api_web_client_id = engine::Settings::Text("google_api_web_client_id"),
            .google_api_project_id = engine::Settings::Text("google_api_project_id")};
}

}

AuthenticationConfig& AuthenticationConfig::Present() {
    static AuthenticationConfig present = BuiltIn();
    return present;
}

void AuthenticationConfig::Fields(engine::FieldVisitor& field) {
    field("sign_in_with_google", google_api_sign_in_url);
    field("refresh_google_token", google_api_refresh_access_token_url);
    field("delete_google_user", google_delete_account_url);
    field("sign_in_with_apple", apple_sign_in_url);
    field("delete_apple_user", apple_delete_account_url);
    field("sign_in_with_amazon", amazon_sign_in_url);
    field("delete_amazon_user", amazon_delete_account_url);
    field("sign_in_with_email_pass", email_pass_sign_in_url);
    field("delete_email_pass_user", email_pass_delete_account_url);
    field("silent_sign_in", db_connector_silent_sign_in);
    field("set_contact_by_email_consent", set_contact_by_email_consent);
    field("update_omnisend_contact", db_connector_update_omnisend_contact);
    field("add_feedback_email", db_connector_add_feedback_email);
    field("aws_authentication", db_connector_aws_authentication);
}

}
