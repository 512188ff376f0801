#include "quillory/club/accounts/EmailConsents.h"

#include "quillory/base/saved_data/Saved.h"
#include "quillory/club/accounts/AuthenticationData.h"
#include "quillory/club/accounts/server/DatabaseConnector.h"

namespace Quillory::Subscription {

namespace {

/// One for each account.
struct Decisions {
    std::vector<LetterConsents> list;

    auto Of(const std::string& pseudoId) {
        return std::ranges::find(list, pseudoId, &LetterConsents::pseudoId);
    }
    void Fields(engine::FieldVisitor& field) { field("list", list); }
};
Saved<Decisions> unsent{"subscription_unsent_consents"};
bool isSending = false;
/// Also while a try is still waiting for its answer.
bool isAskedToSend = false;

void Keep(const Decisions& decisions) {
    unsent = decisions;
    SavedData::Save();
}

/// Takes out what waits for the parent who is signed in.
std::optional<LetterConsents> TakeUnsent() {
    Decisions decisions = unsent;
    const auto decided = decisions.Of(AuthenticationData::pseudo_id);
    if (decided == decisions.list.end()) return {};
    LetterConsents taken = *decided;
    decisions.list.erase(decided);
    Keep(decisions);
    return taken;
}

void Show(bool promotions, bool newsletter) {
    AuthenticationData::promotions_consent = promotions;
    AuthenticationData::newsletter_consent = newsletter;
}

}

void EmailConsents::Decide(bool promotions, bool newsletter) {
    Show(promotions, newsletter);
    Decisions decisions = unsent;
    std::erase_if(decisions.list, [](const LetterConsents& earlier) {
        return earlier.pseudoId == AuthenticationData::pseudo_id.Value();
    });
    decisions.list.push_back(
        {AuthenticationData::pseudo_id, AuthenticationData::display_email, promotions, newsletter});
    Keep(decisions);
    SendUnsent();
}

void EmailConsents::Learn(bool promotions, bool newsletter) {
    Decisions decisions = unsent;
    const auto decided = decisions.Of(AuthenticationData::pseudo_id);
    if (decided == decisions.list.end()) return Show(promotions, newsletter);
    Show(decided->promotions, decided->newsletter);
}

Task<> EmailConsents::SendUnsent() {
    isAskedToSend = true;
    if (std::exchange(isSending, true)) co_return;
    while (std::exchange(isAskedToSend, false)) co_await SendAll();
    isSending = false;
}

Task<> EmailConsents::SendAll() {
    // What the server is just telling may be older than the decision, which therefore waits.
    while (DatabaseConnector::SilentSignInRunning()) co_await NextFrame;
    for (std::size_t next = 0; next < unsent->list.size();) {
        const LetterConsents sent = unsent->list[next];
        const Request::Reply reply = co_await DatabaseConnector::UpdateOmnisedContact(sent);
        // Who is signed in has an account, and is heard another time. Of others it may have gone, and its
        // address must not be sent for ever.
        const bool hasGone =
            reply.IsRefusedForGood() && sent.pseudoId != AuthenticationData::pseudo_id.Value();
        Decisions decisions = unsent;
        if (!reply && !hasGone) {
            ++next;
        } else if (std::erase(decisions.list, sent) > 0) {
            Keep(decisions);
        }
    }
}

void EmailConsents::SendForTheLastTime() {
    if (const auto decided = TakeUnsent()) DatabaseConnector::UpdateOmnisedContact(*decided);
}

void EmailConsents::Forget() {
    TakeUnsent();
}

}
