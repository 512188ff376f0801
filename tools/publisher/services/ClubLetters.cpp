// What parents get from the club by e-mail. Nothing leaves this machine: all letters lie in one box.
#include "ClubLetters.h"

#include "Clock.h"
#include "Service.h"

namespace publisher {

namespace {

/// Codes count for a day, too, so whoever has got the most letters still has one that does.
constexpr int MostInADay = 10;

/// False when the receiver has had the most letters of this kind.
bool Count(const std::string& receiver, const std::string& purpose, Store& store) {
    store.Ask("DELETE FROM club_sent WHERE ends <= ?", Clock::Now());
    const auto counted = store.Ask(
        "INSERT INTO club_sent SELECT ?1, ?2, ?3 WHERE NOT EXISTS"
        " (SELECT 1 FROM club_sent WHERE receiver = ?1 AND purpose = ?2 LIMIT 1 OFFSET ?4) RETURNING ends",
        receiver, purpose, Clock::Now() + Clock::Day, MostInADay - 1);
    return !counted.empty();
}

/// Where the link in a letter leads.
std::string LinkIn(const std::string& receiver, const std::string& purpose, const std::string& code) {
    if (purpose == "panel") return "/club/leavePanel?token=" + code;
    return "/club/confirm/" + code + "?email=" + httplib::detail::encode_query_param(receiver);
}

/// Everything that parents would find in their letter boxes, the latest first.
void List(const Request&, Response& response, const House& house) {
    Json letters = Json::array();
    for (const Store::Row& row :
         house.store.Ask("SELECT receiver, purpose, code FROM club_post ORDER BY rowid DESC"))
        letters.push_back({{"to", row[0]},
                           {"purpose", row[1]},
                           {"code", row[2]},
                           {"link", house.address + LinkIn(row[0], row[1], row[2])}});
    Answer(response, letters);
}

const Offered offered{{
    .tables = "CREATE TABLE IF NOT EXISTS club_post (receiver TEXT, purpose TEXT, code TEXT, ends INTEGER,"
              " tries INTEGER DEFAULT 0, is_open INTEGER DEFAULT 1);"
              "CREATE TABLE IF NOT EXISTS club_sent (receiver TEXT, purpose TEXT, ends INTEGER);"
              "DELETE FROM club_sent WHERE ends <= unixepoch();",
    .routes = {{"GET", "/club/letters", &List}},
}};

}

bool SendLetter(const std::string& receiver, const std::string& purpose, const std::string& code,
                Store& store) {
    if (!Count(receiver, purpose, store)) {
        const auto latest = store.Ask(
            "UPDATE club_post SET tries = 0 WHERE receiver = ? AND purpose = ? AND is_open = 1"
            " RETURNING receiver",
            receiver, purpose);
        return !latest.empty();
    }
    store.Ask("UPDATE club_post SET is_open = 0 WHERE receiver = ? AND purpose = ?", receiver, purpose);
    store.Ask("INSERT INTO club_post (receiver, purpose, code, ends) VALUES (?, ?, ?, ?)", receiver, purpose,
              code, Clock::Now() + Clock::Day);
    return true;
}

}
