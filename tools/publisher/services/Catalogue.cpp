// Pictures of the club's other games, banners and films. Whatever version is asked for, the present one is
// sent.
#include <zip.h>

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

/// The archive with another file in place of its own one of that name.
std::string WithFile(const std::string& archive, const char* name, const std::string& contents) {
    zip_source_t* bytes = zip_source_buffer_create(archive.data(), archive.size(), 0, nullptr);
    zip_source_keep(bytes);
    zip_t* zip = zip_open_from_source(bytes, 0, nullptr);
    if (!zip) throw std::runtime_error("the catalogue's archive is damaged");
    zip_file_add(zip, name, zip_source_buffer(zip, contents.data(), contents.size(), 0), ZIP_FL_OVERWRITE);
    zip_close(zip);

    zip_stat_t stat;
    zip_source_stat(bytes, &stat);
    std::string changed(stat.size, '\0');
    zip_source_open(bytes);
    zip_source_read(bytes, changed.data(), changed.size());
    zip_source_close(bytes);
    zip_source_free(bytes);
    return changed;
}

void SendConfiguration(const Request&, Response& response, const House& house) {
    response.set_content(house.Document("catalogue.json"), "application/json");
}

/// The games' store pages are here, too.
void SendGames(const Request&, Response& response, const House& house) {
    SendFile(response, "catalogue/games_media.zip", "application/zip");
    if (response.status == 404) return;
    response.body = WithFile(response.body, "config.json", house.Document("catalogue/config.json"));
}

void SendStorePage(const Request&, Response& response, const House& house) {
    response.set_content(house.Document("pages/store.html"), "text/html; charset=utf-8");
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
               {"GET", "/store/[a-z]+", &SendStorePage},
               {"GET", "/catalogue/links", &SendLink},
               {"GET", "/catalogue/screenshots/([0-9]+)_[0-9]+\\.zip", &SendScreenshots},
               {"GET", "/catalogue/banners/([a-z_]+)_[0-9]+\\.png", &SendBanner},
               {"GET", "/catalogue/films/([a-z-]+)_[0-9]+\\.mp4", &SendFilm}},
}};

}

}
