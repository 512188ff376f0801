#include "quillory/club/accounts/UserData.h"

namespace Quillory {

void UserData::Fields(engine::FieldVisitor& field) {
    field("status", status);
    field("pseudoId", pseudoId);
    field("anonymousUser", anonymousUser);
    field("emailAdded", emailAdded);
    field("promotionsConsent", promotionsConsent);
    field("newsletterConsent", newsletterConsent);
}

void SilentSignInData::Fields(engine::FieldVisitor& field) {
    field("status", status);
    field("canLogin", canLogin);
    field("anonymousUser", anonymousUser);
    field("emailAdded", emailAdded);
    field("promotionsConsent", promotionsConsent);
    field("newsletterConsent", newsletterConsent);
}

}
