// The app's configuration, the same from each of its mirrors.
#include <fstream>

#include "Service.h"

namespace publisher {

namespace {

/// What is packed with the app, with what only a server knows laid over it.
void SendConfiguration(const Request&, Response& response, const House& house) {
    std::ifstream packed(ASSETS "/app_config.android");
    Json document = Json::parse(packed);
    document.merge_patch(Json::parse(house.Document("app_config.json")));
    Answer(response, document);
}

const Offered offered{{
    .settings = R"({"config_urls": ["{address}/config/", "{address}/config-mirror/"]})",
    .routes = {{"GET", R"(/(config|config-mirror)/com\.quillory\.app\.quilspark\.android\.json)",
                &SendConfiguration}},
}};

}

}
