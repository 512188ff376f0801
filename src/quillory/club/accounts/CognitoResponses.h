#pragma once
#include <optional>
#include <string>
#include <vector>

#include "quillory/club/accounts/server/Request.h"

/// What the identity service answers, by the names that it uses.
namespace AmazonAWS::Cognito {

/// The service's names for what went wrong.
struct ErrorCodes {
    static constexpr const char* AliasExistsException = "AliasExistsException";
    static constexpr const char* CodeMismatchException = "CodeMismatchException";
    static constexpr const char* ExpiredCodeException = "ExpiredCodeException";
    static constexpr const char* ForbiddenException = "ForbiddenException";
    static constexpr const char* InternalErrorException = "InternalErrorException";
    static constexpr const char* InvalidLambdaResponseException = "InvalidLambdaResponseException";
    static constexpr const char* InvalidParameterException = "InvalidParameterException";
    static constexpr const char* LimitExceededException = "LimitExceededException";
    static constexpr const char* NotAuthorizedException = "NotAuthorizedException";
    static constexpr const char* ResourceNotFoundException = "ResourceNotFoundException";
    static constexpr const char* TooManyFailedAttemptsException = "TooManyFailedAttemptsException";
    static constexpr const char* TooManyRequestsException = "TooManyRequestsException";
    static constexpr const char* UnexpectedLambdaException = "UnexpectedLambdaException";
    static constexpr const char* UserLambdaValidationException = "UserLambdaValidationException";
    static constexpr const char* UserNotFoundException = "UserNotFoundException";
    static constexpr const char* UserNotConfirmedException = "UserNotConfirmedException";
    static constexpr const char* UsernameExistsException = "UsernameExistsException";
    static constexpr const char* CodeDeliveryFailureException = "CodeDeliveryFailureException";
};

/// The club's server wraps each answer of the identity service in one of these. `T` is the kind of answer,
/// `bool` where there is nothing to tell but success.
template <class T>
struct Response {
    int status = 0;
    /// The service's own answer, a JSON text.
    std::optional<std::string> payload;
    /// One of `ErrorCodes`, or something else that developers understand.
    std::string error;

    bool Successfull() const { return 200 <= status && status <= 399; }
    /// Otherwise the answer was lost, and nobody knows what the service has done.
    bool IsAnswered() const { return status != 0 && error != Unreadable; }
    static constexpr const char* Unreadable = "JsonError";
    T Data() const {
        if constexpr (std::is_same_v<T, bool>) {
            return Successfull();
        } else {
            return Quillory::Request::Read<T>(payload.value_or("{}")).value_or(T());
        }
    }

    void Fields(engine::FieldVisitor& field) {
        field("status", status);
        field("payload", payload);
        field("error", error);
    }
};

struct NewDeviceMetadata {
    std::string DeviceGroupKey;
    std::string DeviceKey;
    void Fields(engine::FieldVisitor& field);
};

struct AuthenticationResult {
    std::string AccessToken;
    int ExpiresIn = 0;
    std::string IdToken;
    std::optional<Cognito::NewDeviceMetadata> NewDeviceMetadata;
    std::string RefreshToken;
    std::string TokenType;
    void Fields(engine::FieldVisitor& field);
};

struct LoginResponse {
    /// Missing when the service wants something else first, such as a new password.
    std::optional<Cognito::AuthenticationResult> AuthenticationResult;
    std::string ChallengeName;
    std::vector<std::pair<std::string, std::string>> ChallengeParameters;
    std::string Session;

    /// Empty without a result.
    std::string AccessToken() const { return AuthenticationResult ? AuthenticationResult->AccessToken : ""; }
    void Fields(engine::FieldVisitor& field);
};

struct CodeDeliveryDetails {
    std::string AttributeName;
    std::string DeliveryMedium;
    std::string Destination;
    void Fields(engine::FieldVisitor& field);
};

struct SignUpResponse {
    std::optional<Cognito::CodeDeliveryDetails> CodeDeliveryDetails;
    bool UserConfirmed = false;
    std::string UserSub;
    void Fields(engine::FieldVisitor& field);
};

struct MFAOptionType {
    std::string AttributeName;
    std::string DeliveryMedium;
    void Fields(engine::FieldVisitor& field);
};

struct AttributeType {
    std::string Name;
    std::string Value;
    void Fields(engine::FieldVisitor& field);
};

struct GetUserDataResponse {
    std::vector<MFAOptionType> MFAOptions;
    std::string PreferredMfaSetting;
    std::vector<AttributeType> UserAttributes;
    std::vector<std::string> UserMFASettingList;
    std::string Username;
    void Fields(engine::FieldVisitor& field);
};

}
