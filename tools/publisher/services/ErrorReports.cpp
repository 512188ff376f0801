// Hears of saved data that could not be read or written.
#include "Service.h"

namespace publisher {

namespace {

void Keep(const Request& request, Response& response, const House& house) {
    house.store.Ask("INSERT INTO error_reports (bundle_id, message) VALUES (?, ?)",
                    request.get_param_value("bundle_id"), request.get_param_value("event_data"));
    Answer(response, {{"status", "success"}});
}

const Offered offered{{
    .settings = R"({"error_report_url": "{address}/errors"})",
    .tables = "CREATE TABLE IF NOT EXISTS error_reports"
              " (time TEXT DEFAULT CURRENT_TIMESTAMP, bundle_id TEXT, message TEXT);",
    .routes = {{"GET", "/errors/v3/insert/temp_event", &Keep}},
}};

}

}
