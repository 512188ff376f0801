// Tells the game which events are wanted, and keeps those that come.
#include <chrono>

#include "Service.h"

namespace publisher {

namespace {

void SendConfiguration(const Request&, Response& response, const House& house) {
    using namespace std::chrono;
    Json document = Read(house.Document("analytics.json"));
    document["timestamp"] = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    Answer(response, document);
}

/// All or nothing: one record that is no event refuses the body.
void Keep(const Request& request, Response& response, const House& house) {
    const Json body = Read(request.body);
    for (const Json& record : body.at("records")) record.at("value").at("ev").get<std::string>();
    for (const Json& record : body.at("records")) {
        const Json& event = record["value"];
        const Json parameters = event.value("ep", Json::object());
        house.store.Ask("INSERT INTO events (name, parameters, event) VALUES (?, ?, ?)",
                        event["ev"].get<std::string>(), Write(parameters), Write(event));
    }
    Answer(response, {{"status", "success"}, {"records", body["records"].size()}});
}

const Offered offered{{
    .settings = R"({"analytics_url": "{address}/analytics", "app_id": "4711"})",
    .tables = "CREATE TABLE IF NOT EXISTS events"
              " (time TEXT DEFAULT CURRENT_TIMESTAMP, name TEXT, parameters TEXT, event TEXT);",
    .routes = {{"GET", "/analytics/api/v1/config", &SendConfiguration}, {"POST", "/analytics/events", &Keep}},
}};

}

}
