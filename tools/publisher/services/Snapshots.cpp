// Keeps developers' snapshots of saved data. The first login of a name makes its account.
#include "Secrets.h"
#include "Service.h"

namespace publisher {

namespace {

/// Names and passwords arrive without their escapes.
void Login(const Request& request, Response& response, const House& house) {
    const std::string name = request.get_header_value("login-username");
    const std::string password = request.get_header_value("login-password");
    if (name.empty() || password.empty()) return Answer(response, {{"status", "failed"}});

    const auto known = house.store.Ask("SELECT password FROM developers WHERE name = ?", name);
    if (known.empty()) {
        house.store.Ask("INSERT INTO developers VALUES (?, ?)", name, Sealed(password));
    } else if (!Opens(password, known[0][0])) {
        return Answer(response, {{"status", "failed"}});
    }
    const std::string token = RandomToken();
    house.store.Ask("INSERT INTO developer_sessions VALUES (?, ?)", token, name);
    Answer(response, {{"status", "success"}, {"SID", token}});
}

/// The session's token is the first element of the query, without a name.
std::string DeveloperOf(const Request& request, const House& house) {
    const std::size_t begin = std::min(request.target.find('?'), request.target.size() - 1) + 1;
    const std::string token = request.target.substr(begin, request.target.find('&', begin) - begin);
    const auto found = house.store.Ask("SELECT name FROM developer_sessions WHERE token = ?", token);
    return found.empty() ? "" : found[0][0];
}

using Work = void (*)(const Request&, Response&, const House&, const std::string& developer);

/// Answers strangers itself.
template <Work work>
void WithDeveloper(const Request& request, Response& response, const House& house) {
    const std::string developer = DeveloperOf(request, house);
    if (developer.empty()) return Answer(response, {{"status", "unauthenticated"}});
    work(request, response, house, developer);
}

void List(const Request& request, Response& response, const House& house, const std::string& developer) {
    const std::size_t begin = request.target.find('?') + 1;
    const std::string token = request.target.substr(begin, request.target.find('&', begin) - begin);
    Json files = Json::array();
    for (const Store::Row& row :
         house.store.Ask("SELECT rowid, name, time FROM snapshots WHERE developer = ? AND bundle_id = ?",
                         developer, request.get_param_value("bundle_id")))
        files.push_back({{"creation_date", row[2]},
                         {"name", row[1]},
                         {"url", house.address + "/snapshots/archive/" + row[0] + "?" + token}});
    Answer(response, {{"status", "success"}, {"files", files}});
}

void Upload(const Request& request, Response& response, const House& house, const std::string& developer) {
    if (request.files.empty()) return Answer(response, {{"status", "failed"}});
    const auto& [name, file] = *request.files.begin();
    const std::string bundle_id = request.get_param_value("bundle_id");
    house.store.Ask("DELETE FROM snapshots WHERE developer = ? AND bundle_id = ? AND name = ?", developer,
                    bundle_id, name);
    house.store.Ask("INSERT INTO snapshots (developer, bundle_id, name, archive) VALUES (?, ?, ?, ?)",
                    developer, bundle_id, name, file.content);
    Answer(response, {{"status", "success"}});
}

void Download(const Request& request, Response& response, const House& house, const std::string& developer) {
    const auto found = house.store.Ask("SELECT archive FROM snapshots WHERE rowid = ? AND developer = ?",
                                       request.matches[1].str(), developer);
    if (found.empty()) return Answer(response, {{"status", "failed"}});
    response.set_content(found[0][0], "application/zip");
}

void Delete(const Request& request, Response& response, const House& house, const std::string& developer) {
    const auto deleted = house.store.Ask(
        "DELETE FROM snapshots WHERE developer = ? AND bundle_id = ? AND name = ? RETURNING name", developer,
        request.get_param_value("bundle_id"), request.get_param_value("file"));
    Answer(response, {{"status", deleted.empty() ? "failed" : "success"}});
}

const Offered offered{{
    .settings = R"({"snapshot_server_url": "{address}/snapshots"})",
    .tables = "CREATE TABLE IF NOT EXISTS developers (name TEXT PRIMARY KEY, password TEXT);"
              "CREATE TABLE IF NOT EXISTS developer_sessions (token TEXT PRIMARY KEY, name TEXT);"
              "CREATE TABLE IF NOT EXISTS snapshots (developer TEXT, bundle_id TEXT, name TEXT, archive BLOB,"
              " time TEXT DEFAULT CURRENT_TIMESTAMP);",
    .routes = {{"GET", "/snapshots/saved_data_manager/login", &Login, true},
               {"GET", "/snapshots/saved_data_manager/get", &WithDeveloper<&List>, true},
               {"POST", "/snapshots/saved_data_manager/upload", &WithDeveloper<&Upload>, true},
               {"GET", "/snapshots/saved_data_manager/delete", &WithDeveloper<&Delete>, true},
               {"GET", "/snapshots/archive/([0-9]+)", &WithDeveloper<&Download>, true}},
}};

}

}
