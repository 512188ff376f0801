// The parents' club's configuration.
#include "Service.h"

namespace publisher {

namespace {

/// What is packed with the app, with what only a server knows laid over it.
void SendConfiguration(const Request&, Response& response, const House& house) {
    Json document = ReadAsset("subscription_games_data.json");
    for (const char* part : {"club.json", "catalogue.json"}) document.merge_patch(Read(house.Document(part)));
    Answer(response, document);
}

const Offered offered{{
    .settings = R"({
        "club_config_url": "{address}/club/api/v2/get_data",
        "club_test_config_url": "{address}/club/api/v2/get_data_test"
    })",
    .routes = {{"GET", "/club/api/v2/(get_data|get_data_test)", &SendConfiguration}},
}};

}

}
