#include "quillory/club/accounts/AuthenticationData.h"

namespace Quillory::Subscription {

namespace {

/// Listeners hear of a clearing in this order; of what is loaded, as each answer comes.
template <class F>
void ForEachValue(F&& visit) {
    visit(AuthenticationData::signed_in);
    visit(AuthenticationData::anonymous_user);
    visit(AuthenticationData::email_added);
    visit(AuthenticationData::signed_in_using_email);
    visit(AuthenticationData::promotions_consent);
    visit(AuthenticationData::newsletter_consent);
    visit(AuthenticationData::pseudo_id);
    visit(AuthenticationData::display_email);
}

}

void AuthenticationData::Init() {
    ForEachValue([](auto& value) { value.Load(); });
}

void AuthenticationData::Clear() {
    ForEachValue([](auto& value) { value.Reset(); });
}

}
