// The parents' accounts: whoever proves to be somebody at one of the identity services below signs in with
// that.
#include "ClubIdentity.h"
#include "ClubLetters.h"
#include "Secrets.h"
#include "Service.h"

namespace publisher {

namespace {

void Refuse(Response& response) {
    response.status = 403;
    Answer(response, {{"status", "REFUSED"}});
}

/// What the club knows of an account, by its id. Nothing for a stranger.
Json AccountOf(const std::string& id, Store& store) {
    const auto found =
        store.Ask("SELECT feedback_email != '', promotions, newsletter FROM club_accounts WHERE id = ?", id);
    if (found.empty()) return {};
    return {{"status", "OK"},
            {"anonymousUser", false},
            {"emailAdded", found[0][0] == "1"},
            {"promotionsConsent", found[0][1] == "1"},
            {"newsletterConsent", found[0][2] == "1"}};
}

/// Whoever comes for the first time gets an account.
void SignIn(const Request& request, Response& response, const House& house) {
    const auto person = PersonWith(request.get_param_value("token"), request.matches[1], house.store);
    if (!person) return Refuse(response);
    house.store.Ask("INSERT OR IGNORE INTO club_accounts (id, provider, name) VALUES (?, ?, ?)",
                    "qc-" + RandomToken(), person->provider, person->name);
    const std::string id = house.store.Ask("SELECT id FROM club_accounts WHERE provider = ? AND name = ?",
                                           person->provider, person->name)[0][0];
    Json account = AccountOf(id, house.store);
    account["pseudoId"] = id;
    Answer(response, account);
}

void SignInSilently(const Request& request, Response& response, const House& house) {
    Json account = AccountOf(request.get_param_value("pseudoId"), house.store);
    if (account.is_null()) account = {{"status", "REFUSED"}};
    account["canLogin"] = account["status"] == "OK";
    Answer(response, account);
}

/// Only a person's own account, and only while that one is signed in.
void Delete(const Request& request, Response& response, const House& house) {
    const auto person = PersonWith(request.get_param_value("token"), request.matches[1], house.store);
    if (!person) return Refuse(response);
    const auto account =
        house.store.Ask("SELECT id FROM club_accounts WHERE provider = ? AND name = ? AND id = ?",
                        person->provider, person->name, request.get_param_value("pseudoId"));
    if (account.empty()) return Refuse(response);
    Forget(*person, house.store);
    Answer(response, {{"status", "OK"}});
}

void SetConsents(const std::string& id, bool promotions, bool newsletter, Response& response, Store& store) {
    const auto known =
        store.Ask("UPDATE club_accounts SET promotions = ?, newsletter = ? WHERE id = ? RETURNING id",
                  promotions, newsletter, id);
    if (known.empty()) return Refuse(response);
    Answer(response, {{"status", "OK"}});
}

void SetEmailConsent(const Request& request, Response& response, const House& house) {
    SetConsents(request.get_param_value("pseudoId"), request.get_param_value("promotions") == "1",
                request.get_param_value("newsletter") == "1", response, house.store);
}

/// What the service that sends the letters is told.
void UpdateContact(const Request& request, Response& response, const House& house) {
    bool promotions = false, newsletter = false;
    for (std::size_t i = 0; i < request.get_param_value_count("contentTypes[]"); ++i) {
        const std::string type = request.get_param_value("contentTypes[]", i);
        promotions |= type == "qcb_promotional";
        newsletter |= type == "qcb_newsletter";
    }
    const std::string id = request.get_param_value("pseudoId");
    // A decision may arrive after its account has gone. Nobody writes there any more, and older games would
    // send the address again at each start if they were refused.
    if (AccountOf(id, house.store).is_null()) return Answer(response, {{"status", "OK"}});
    SetConsents(id, promotions, newsletter, response, house.store);
}

/// Parents may join without an account, and leave by the letter that they get.
void AddFeedbackEmail(const Request& request, Response& response, const House& house) {
    const std::string email = AsAddress(request.get_param_value("emailToAdd"));
    if (email.find('@') == email.npos) {
        response.status = 400;
        return Answer(response, {{"status", "INVALID"}});
    }
    const std::string id = request.get_param_value("pseudoId");
    const auto former = house.store.Ask("SELECT feedback_email FROM club_accounts WHERE id = ?", id);
    if (!SendLetter(email, "panel", RandomToken(), house.store)) {
        response.status = 429;
        return Answer(response, {{"status", "LATER"}});
    }
    // Anybody can name a stranger's address, so an account takes back only what it has named itself.
    if (former.empty()) {
        house.store.Ask("INSERT OR IGNORE INTO club_panel VALUES (?)", email);
    } else {
        house.store.Ask("UPDATE club_accounts SET feedback_email = ? WHERE id = ?", email, id);
        DropPanelLetters(former[0][0], house.store);
    }
    Answer(response, {{"status", "OK"}});
}

/// Mail programs open links ahead of their readers, so the link only leads to a button.
void LeavePanel(const Request& request, Response& response, const House& house) {
    const auto letter = house.store.Ask("SELECT receiver FROM club_post WHERE purpose = 'panel' AND code = ?",
                                        request.get_param_value("token"));
    std::string page = "club-panel-leave";
    if (letter.empty()) {
        response.status = 403;
        page = "club-panel-refused";
    } else if (request.method == "POST") {
        TakeFromPanel(letter[0][0], house.store);
        page = "club-panel-left";
    }
    response.set_content(house.Document("pages/" + page + ".html"), "text/html; charset=utf-8");
}

const Offered offered{{
    .settings = R"({
        "club_functions_url": "{address}/club",
        "club_development_functions_url": "{address}/club"
    })",
    .tables = "CREATE TABLE IF NOT EXISTS club_accounts (id TEXT PRIMARY KEY, provider TEXT, name TEXT,"
              " promotions INTEGER DEFAULT 0, newsletter INTEGER DEFAULT 0, feedback_email TEXT DEFAULT '',"
              " UNIQUE (provider, name));"
              // Who has joined the parents' panel without an account.
              "CREATE TABLE IF NOT EXISTS club_panel (email TEXT PRIMARY KEY);"
              // Older stores have addresses as they were typed. What an account has named stands there twice,
              // and would outlive the account.
              "UPDATE OR IGNORE club_accounts SET name = lower(name), feedback_email = lower(feedback_email);"
              "CREATE TABLE IF NOT EXISTS club_feedback (email TEXT);"
              "INSERT OR IGNORE INTO club_panel SELECT lower(email) FROM club_feedback"
              " WHERE lower(email) NOT IN (SELECT feedback_email FROM club_accounts);"
              "DROP TABLE club_feedback;",
    .routes = {{"POST", "/club/signInWith(Google|Apple|Amazon|EmailPass)", &SignIn, true},
               {"POST", "/club/delete(Google|Apple|Amazon|EmailPass)User", &Delete, true},
               {"POST", "/club/silentSignIn", &SignInSilently},
               {"POST", "/club/setContactByEmailConsent", &SetEmailConsent},
               {"POST", "/club/updateOmnisendContact", &UpdateContact},
               {"POST", "/club/addFeedbackEmail", &AddFeedbackEmail},
               {"GET", "/club/leavePanel", &LeavePanel, true},
               {"POST", "/club/leavePanel", &LeavePanel, true}},
}};

}

}
