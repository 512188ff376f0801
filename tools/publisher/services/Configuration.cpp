// The app's configuration, the same from each of its mirrors.
#include <ctime>

#include "Service.h"

namespace publisher {

namespace {

std::string Now() {
    const std::time_t now = std::time(nullptr);
    std::tm parts{};
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", gmtime_r(&now, &parts));
    return text;
}

/// What is packed with the app, with what only a server knows laid over it.
void SendConfiguration(const Request&, Response& response, const House& house) {
    Json document = ReadAsset("app_config.android");
    document.merge_patch(Read(house.Document("app_config.json")));
    document["info"]["updated_readable"] = Now();  // the club asks it for the year
    Answer(response, document);
}

const Offered offered{{
    .settings = R"({"config_urls": ["{address}/config/", "{address}/config-mirror/"]})",
    .routes = {{"GET", R"(/(config|config-mirror)/com\.quillory\.app\.quilspark\.android\.json)",
                &SendConfiguration}},
}};

}

}
