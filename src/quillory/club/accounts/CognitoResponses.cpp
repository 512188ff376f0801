#include "quillory/club/accounts/CognitoResponses.h"

namespace AmazonAWS::Cognito {

void NewDeviceMetadata::Fields(engine::FieldVisitor& field) {
    field("DeviceGroupKey", DeviceGroupKey);
    field("DeviceKey", DeviceKey);
}

void AuthenticationResult::Fields(engine::FieldVisitor& field) {
    field("AccessToken", AccessToken);
    field("ExpiresIn", ExpiresIn);
    field("IdToken", IdToken);
    field("NewDeviceMetadata", NewDeviceMetadata);
    field("RefreshToken", RefreshToken);
    field("TokenType", TokenType);
}

void LoginResponse::Fields(engine::FieldVisitor& field) {
    field("AuthenticationResult", AuthenticationResult);
    field("ChallengeName", ChallengeName);
    field("ChallengeParameters", ChallengeParameters);
    field("Session", Session);
}

void CodeDeliveryDetails::Fields(engine::FieldVisitor& field) {
    field("AttributeName", AttributeName);
    field("DeliveryMedium", DeliveryMedium);
    field("Destination", Destination);
}

void SignUpResponse::Fields(engine::FieldVisitor& field) {
    field("CodeDeliveryDetails", CodeDeliveryDetails);
    field("UserConfirmed", UserConfirmed);
    field("UserSub", UserSub);
}

void MFAOptionType::Fields(engine::FieldVisitor& field) {
    field("AttributeName", AttributeName);
    field("DeliveryMedium", DeliveryMedium);
}

void AttributeType::Fields(engine::FieldVisitor& field) {
    field("Name", Name);
    field("Value", Value);
}

void GetUserDataResponse::Fields(engine::FieldVisitor& field) {
    field("MFAOptions", MFAOptions);
    field("PreferredMfaSetting", PreferredMfaSetting);
    field("UserAttributes", UserAttributes);
    field("UserMFASettingList", UserMFASettingList);
    field("Username", Username);
}

}
