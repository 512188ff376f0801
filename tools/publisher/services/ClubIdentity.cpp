// Stands for the services that know who somebody is: the makers of phones, and a pool of addresses with
// passwords.
#include "ClubIdentity.h"

#include <algorithm>
#include <map>

#include "Clock.h"
#include "ClubLetters.h"
#include "Secrets.h"
#include "Service.h"

namespace publisher {

namespace {

constexpr const char* Pool = "EmailPass";
/// A phone gets only a code from Google, which the club's server exchanges for a token.
constexpr const char* Exchanged = "GoogleCode";
/// Parents whom a script plays have their addresses here. Nobody can look into their letter boxes meanwhile,
/// so their letters are followed as soon as they are sent, and always have the same code.
constexpr const char* PlayedCode = "135790";
bool IsPlayed(const std::string& email) {
    return email.ends_with("@played.example");
}

constexpr int TokenSeconds = 3600;
constexpr int MostTries = 10;
/// Of one caller, with the codes of all letters: each new letter has ten tries more. Nobody else suffers for
/// it.
constexpr int MostTriesInADay = 100;

std::string NewToken(const Person& person, Store& store) {
    const std::string token = RandomToken();
    store.Ask("INSERT INTO club_sessions VALUES (?, ?, ?, ?)", token, person.provider, person.name,
              Clock::Now() + TokenSeconds);
    return token;
}

// --- phones ------------------------------------------------------------------------------------------------

/// The phone's owner is who the phone says.
void Prove(const Request& request, Response& response, const House& house) {
    const std::string account = AsAddress(request.get_param_value("account"));
    response.set_content(NewToken({request.matches[1], account}, house.store), "text/plain");
}

void ExchangeCode(const Request& request, Response& response, const House& house) {
    const std::string code = request.get_param_value("code");
    const auto person = PersonWith(code, Exchanged, house.store);
    const auto used = house.store.Ask("DELETE FROM club_sessions WHERE token = ? RETURNING token", code);
    if (!person || used.empty()) {
        response.status = 403;
        return;
    }
    response.set_content(NewToken({"Google", person->name}, house.store), "text/plain");
}

// --- the pool ----------------------------------------------------------------------------------------------

/// What somebody wants of the pool, and the store it keeps its people in.
struct Wish {
    const Request& request;
    const Json payload;
    Store& store;

    std::string Text(const char* key) const { return payload.value(key, ""); }
    std::string Email() const { return AsAddress(Text("Username")); }
};

/// The pool's own names for refusals.
struct Refusal {
    const char* name;
};
constexpr Refusal NotAuthorized{"NotAuthorizedException"};
constexpr Refusal WrongCode{"CodeMismatchException"};
constexpr Refusal Invalid{"InvalidParameterException"};

std::string SendCode(const std::string& email, const char* purpose, Store& store) {
    const std::string code = IsPlayed(email) ? PlayedCode : RandomCode();
    if (!SendLetter(email, purpose, code, store)) throw Refusal{"LimitExceededException"};
    return code;
}

/// Counts a wrong code.
void RememberGuess(const std::string& caller, Store& store) {
    store.Ask("INSERT INTO club_guesses VALUES (?, ?)", caller, Clock::Now() + Clock::Day);
}

bool HasGuessedOften(const std::string& caller, Store& store) {
    store.Ask("DELETE FROM club_guesses WHERE ends <= ?", Clock::Now());
    return !store.Ask("SELECT 1 FROM club_guesses WHERE caller = ? LIMIT 1 OFFSET ?", caller, MostTriesInADay)
                .empty();
}

/// A code can be used once, and only the latest one. Whoever guesses has few tries.
void UseCode(const std::string& email, const char* purpose, const std::string& code,
             const std::string& caller, Store& store) {
    if (HasGuessedOften(caller, store)) throw WrongCode;
    const auto tried = store.Ask(
        "UPDATE club_post SET tries = tries + 1, is_open = code != ?3"
        " WHERE receiver = ?1 AND purpose = ?2 AND is_open = 1 AND tries < ?4 AND ends > ?5 RETURNING "
        "is_open",
        email, purpose, code, MostTries, Clock::Now());
    if (!tried.empty() && tried[0][0] == "0") return;
    RememberGuess(caller, store);
    throw WrongCode;
}

/// Mail programs open links ahead of their readers, who are welcome all the same.
bool IsConfirmedBy(const std::string& email, const std::string& code, Store& store) {
    return !store
                .Ask(
                    "SELECT email FROM club_people JOIN club_post ON receiver = email"
                    " WHERE email = ? AND is_confirmed = 1 AND purpose = 'confirm' AND code = ?",
                    email, code)
                .empty();
}

void Confirm(const std::string& email, const std::string& code, const std::string& caller, Store& store) {
    if (IsConfirmedBy(email, code, store)) return;
    UseCode(email, "confirm", code, caller, store);
    store.Ask("UPDATE club_people SET is_confirmed = 1 WHERE email = ?", email);
}

void AskToConfirm(const std::string& email, Store& store) {
    const std::string code = SendCode(email, "confirm", store);
    if (IsPlayed(email)) Confirm(email, code, "the letter itself", store);
}

/// The sealed password, and whether the address is confirmed.
Store::Row Known(const std::string& email, Store& store) {
    const auto known = store.Ask("SELECT password, is_confirmed FROM club_people WHERE email = ?", email);
    if (known.empty()) throw Refusal{"UserNotFoundException"};
    return known[0];
}

Person Holder(const Wish& wish) {
    const auto person = PersonWith(wish.Text("AccessToken"), Pool, wish.store);
    if (!person) throw NotAuthorized;
    return *person;
}

std::string Accepted(std::string password) {
    constexpr std::size_t Shortest = 8;
    if (password.size() < Shortest) throw Invalid;
    return password;
}

/// Whoever came in with the old one has to come in again.
void SetPassword(const std::string& email, const std::string& password, Store& store) {
    store.Ask("UPDATE club_people SET password = ? WHERE email = ?", Sealed(password), email);
    store.Ask("DELETE FROM club_sessions WHERE provider = ? AND name = ?", Pool, email);
}

Json SignUp(const Wish& wish) {
    constexpr std::size_t Longest = 254;
    const std::string email = wish.Email();
    if (email.find('@') == email.npos || email.size() > Longest) throw Invalid;
    const std::string password = Accepted(wish.Text("Password"));
    // A script that broke off left its parent here.
    if (IsPlayed(email)) Forget({Pool, email}, wish.store);
    const auto added =
        wish.store.Ask("INSERT OR IGNORE INTO club_people (email, password) VALUES (?, ?) RETURNING rowid",
                       email, Sealed(password));
    if (added.empty()) throw Refusal{"UsernameExistsException"};
    // The club lets in whoever knows an account's id, so nobody hears it before the address is confirmed.
    wish.store.Ask(
        "INSERT OR REPLACE INTO club_accounts (id, provider, name, promotions, newsletter)"
        " VALUES (?, ?, ?, ?, ?)",
        "qc-" + RandomToken(), Pool, email, wish.request.get_param_value("promotions"),
        wish.request.get_param_value("newsletter"));
    AskToConfirm(email, wish.store);
    return {{"UserConfirmed", false},
            {"UserSub", "person-" + added[0][0]},
            {"CodeDeliveryDetails",
             {{"AttributeName", "email"}, {"DeliveryMedium", "EMAIL"}, {"Destination", email}}}};
}

Json ConfirmSignUp(const Wish& wish) {
    Confirm(wish.Email(), wish.Text("ConfirmationCode"), wish.request.remote_addr, wish.store);
    return Json::object();
}

Json ResendConfirmationCode(const Wish& wish) {
    if (Known(wish.Email(), wish.store)[1] == "1") throw Invalid;
    AskToConfirm(wish.Email(), wish.store);
    return Json::object();
}

Json InitiateAuth(const Wish& wish) {
    const Json parameters = wish.payload.value("AuthParameters", Json::object());
    const std::string email = AsAddress(parameters.value("USERNAME", ""));
    const Store::Row known = Known(email, wish.store);
    if (!Opens(parameters.value("PASSWORD", ""), known[0])) throw NotAuthorized;
    if (known[1] != "1") throw Refusal{"UserNotConfirmedException"};
    return {{"AuthenticationResult",
             {{"AccessToken", NewToken({Pool, email}, wish.store)},
              {"ExpiresIn", 3600},
              {"TokenType", "Bearer"}}}};
}

Json ForgotPassword(const Wish& wish) {
    Known(wish.Email(), wish.store);
    SendCode(wish.Email(), "reset", wish.store);
    return Json::object();
}

Json ConfirmForgotPassword(const Wish& wish) {
    const std::string password = Accepted(wish.Text("Password"));
    UseCode(wish.Email(), "reset", wish.Text("ConfirmationCode"), wish.request.remote_addr, wish.store);
    SetPassword(wish.Email(), password, wish.store);
    return Json::object();
}

Json ChangePassword(const Wish& wish) {
    const Person person = Holder(wish);
    if (!Opens(wish.Text("PreviousPassword"), Known(person.name, wish.store)[0])) throw NotAuthorized;
    SetPassword(person.name, Accepted(wish.Text("ProposedPassword")), wish.store);
    return Json::object();
}

Json GetUser(const Wish& wish) {
    const std::string email = Holder(wish).name;
    return {{"Username", email}, {"UserAttributes", {{{"Name", "email"}, {"Value", email}}}}};
}

Json DeleteUser(const Wish& wish) {
    Forget(Holder(wish), wish.store);
    return Json::object();
}

void AnswerWish(const Request& request, Response& response, const House& house) {
    using Work = Json (*)(const Wish&);
    static const std::map<std::string, Work> works{{"SignUp", &SignUp},
                                                   {"ConfirmSignUp", &ConfirmSignUp},
                                                   {"ResendConfirmationCode", &ResendConfirmationCode},
                                                   {"InitiateAuth", &InitiateAuth},
                                                   {"ForgotPassword", &ForgotPassword},
                                                   {"ConfirmForgotPassword", &ConfirmForgotPassword},
                                                   {"ChangePassword", &ChangePassword},
                                                   {"GetUser", &GetUser},
                                                   {"DeleteUser", &DeleteUser}};
    try {
        const auto work = works.find(request.get_param_value("service"));
        if (work == works.end()) throw Invalid;
        const Json payload = Read(request.get_param_value("payload"));
        Answer(response,
               {{"status", 200}, {"payload", Write(work->second({request, payload, house.store}))}});
    } catch (const Refusal& refusal) {
        Answer(response, {{"status", 400}, {"error", refusal.name}});
    }
}

// --- letters -----------------------------------------------------------------------------------------------

void FollowLink(const Request& request, Response& response, const House& house) {
    std::string page = "club-confirmed";
    try {
        Confirm(AsAddress(request.get_param_value("email")), request.matches[1], request.remote_addr,
                house.store);
    } catch (const Refusal&) {
        response.status = 403;
        page = "club-refused";
    }
    response.set_content(house.Document("pages/" + page + ".html"), "text/html; charset=utf-8");
}

const Offered offered{{
    .settings = R"({
        "phone_account": "parent@example.com",
        "phone_identity_url": "{address}/club/identity"
    })",
    .tables = "CREATE TABLE IF NOT EXISTS club_sessions (token TEXT PRIMARY KEY, provider TEXT, name TEXT,"
              " ends INTEGER);"
              "CREATE TABLE IF NOT EXISTS club_people (email TEXT PRIMARY KEY, password TEXT DEFAULT '',"
              " is_confirmed INTEGER DEFAULT 0);"
              "CREATE TABLE IF NOT EXISTS club_guesses (caller TEXT, ends INTEGER);"
              // Older stores have addresses as they were typed, and letters and tokens without an end.
              "UPDATE OR IGNORE club_people SET email = lower(email);"
              "DROP TABLE IF EXISTS club_tokens; DROP TABLE IF EXISTS club_letters;",
    .routes = {{"POST", "/club/identity/(GoogleCode|Apple|Amazon)", &Prove, true},
               {"POST", "/club/refreshGoogleToken", &ExchangeCode, true},
               {"POST", "/club/awsAuthentication", &AnswerWish, true},
               {"GET", "/club/confirm/([0-9]+)", &FollowLink, true}},
}};

}

std::string AsAddress(std::string text) {
    std::ranges::transform(text, text.begin(), [](char c) {
        return 'A' <= c && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    });
    return text;
}

std::optional<Person> PersonWith(const std::string& token, const std::string& provider, Store& store) {
    const auto found =
        store.Ask("SELECT name FROM club_sessions WHERE token = ? AND provider = ? AND ends > ?", token,
                  provider, Clock::Now());
    if (found.empty()) return {};
    return Person{provider, found[0][0]};
}

void Forget(const Person& person, Store& store) {
    const auto account =
        store.Ask("DELETE FROM club_accounts WHERE provider = ? AND name = ? RETURNING feedback_email",
                  person.provider, person.name);
    if (!account.empty()) DropPanelLetters(account[0][0], store);
    TakeFromPanel(person.name, store);
    store.Ask("DELETE FROM club_sessions WHERE provider = ? AND name = ?", person.provider, person.name);
    if (person.provider != Pool) return;
    store.Ask("DELETE FROM club_people WHERE email = ?", person.name);
    store.Ask("DELETE FROM club_post WHERE receiver = ?", person.name);
    store.Ask("DELETE FROM club_sent WHERE receiver = ?", person.name);
}

void TakeFromPanel(const std::string& email, Store& store) {
    store.Ask("DELETE FROM club_panel WHERE email = ?", email);
    store.Ask("UPDATE club_accounts SET feedback_email = '' WHERE feedback_email = ?", email);
    DropPanelLetters(email, store);
    store.Ask("DELETE FROM club_sent WHERE receiver = ? AND purpose = 'panel'", email);
}

void DropPanelLetters(const std::string& email, Store& store) {
    store.Ask(
        "DELETE FROM club_post WHERE purpose = 'panel' AND receiver = ?1 AND receiver NOT IN"
        " (SELECT email FROM club_panel UNION SELECT feedback_email FROM club_accounts)",
        email);
}

}
