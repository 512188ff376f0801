// Pictures of the club's other games, banners and films. Whatever version is asked for, the present one is
// sent.
#include <fstream>
#include <sstream>

#include "Service.h"

namespace publisher {

namespace {

void SendFile(Response& response, const std::string& path, const char* type) {
    std::ifstream file(CONTENT "/" + path, std::ios::binary);
    if (!file) {
        response.status = 404;
        return;
    }
    std::ostringstream contents;
    contents << file.rdbuf();
    response.set_content(contents.str(), type);
}

void SendConfiguration(const Request&, Response& response, const House& house) {
    response.set_content(house.Document("catalogue.json"), "application/json");
}

void SendGames(const Request&, Response& response, const House&) {
    SendFile(response, "catalogue/games_media.zip", "application/zip");
}

void SendScreenshots(const Request& request, Response& response, const House&) {
    SendFile(response, "catalogue/screenshots/" + request.matches[1].str() + ".zip", "application/zip");
}

void SendBanner(const Request& request, Response& response, const House&) {
    SendFile(response, "catalogue/banners/" + request.matches[1].str() + ".png", "image/png");
}

void SendFilm(const Request& request, Response& response, const House&) {
    SendFile(response, "films/" + request.matches[1].str() + ".mp4", "video/mp4");
}

/// Where a game's screenshots lie in these minutes.
void SendLink(const Request& request, Response& response, const House& house) {
    const std::string url =
        house.address + "/catalogue/screenshots/" + request.get_param_value("file") + ".zip";
    Answer(response, {{"success", true}, {"url", url}, {"duration", 600}});
}

const Offered offered{{
    .routes = {{"GET", "/catalogue/configuration", &SendConfiguration},
               {"GET", "/catalogue/games_media_[0-9]+\\.zip", &SendGames},
               {"GET", "/catalogue/links", &SendLink},
               {"GET", "/catalogue/screenshots/([0-9]+)_[0-9]+\\.zip", &SendScreenshots},
               {"GET", "/catalogue/banners/([a-z_]+)_[0-9]+\\.png", &SendBanner},
               {"GET", "/catalogue/films/([a-z-]+)_[0-9]+\\.mp4", &SendFilm}},
}};

}

}
