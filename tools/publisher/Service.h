#pragma once
#include <httplib.h>

#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "Store.h"

namespace publisher {

using Json = nlohmann::ordered_json;
using Request = httplib::Request;
using Response = httplib::Response;

/// What every answer can lean on.
struct House {
    Store& store;
    /// This server's own, such as "http://127.0.0.1:40123".
    std::string address;

    /// A file of the folder `documents`, with this server's address in place of each "{address}". Throws
    /// `std::runtime_error`.
    std::string Document(const std::string& path) const;
};

struct Route {
    /// "GET" or "POST".
    std::string method;
    /// A regular expression that fits the whole path; its groups are `request.matches`.
    std::string path;
    /// What it throws becomes an answer with status 500.
    std::function<void(const Request&, Response&, const House&)> answer;
    /// What it receives, such as a password, is no one else's business: only its path is listed.
    bool isSecret = false;
};

/// One thing that the publisher does for its games. Each lives in a file of the folder `services`, starts its
/// paths with its own name, and offers itself there:
///
///     const Offered snapshots{{
///         .settings = R"({"snapshot_server_url": "{address}/snapshots"})",
///         .tables = "CREATE TABLE IF NOT EXISTS snapshots (name TEXT, archive BLOB);",
///         .routes = {{"GET", "/snapshots/saved_data_manager/login", &Login}},
///     }};
struct Service {
    /// What it lays over the game's settings, as JSON.
    std::string settings = "{}";
    std::string tables;
    std::vector<Route> routes;
};

struct Offered {
    explicit Offered(Service service) { All().push_back(std::move(service)); }
    static std::vector<Service>& All() {
        static std::vector<Service> services;
        return services;
    }
};

// JSON is read and written here alone: each file that did it by itself would take a second longer to compile.

/// What is nested deeper than anybody needs would overflow the stack later; it throws, as what is no JSON
/// does.
Json Read(const std::string& text);
/// A file that the game is packed with, below `assets`.
Json ReadAsset(const std::string& path);
/// Compact without an indent. What is not UTF-8 is replaced.
std::string Write(const Json& json, int indent = -1);

void Answer(Response& response, const Json& json);

}
