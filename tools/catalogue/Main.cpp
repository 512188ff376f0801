// Paints the games of the club's catalogue with the game's own art and packs the archives that the
// publisher's server sends: catalogue CONFIG BANNERS ART OUT
#include <cairo.h>
#include <librsvg/rsvg.h>
#include <unistd.h>
#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <vector>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

struct Size {
    int width, height;
};
constexpr Size Icon{256, 256}, Wide{640, 360}, Screenshot{960, 540};

/// A part of the drawing of all banners, from the upper left corner on. Phones decode it while somebody
/// waits, so it is no wider than they show it.
struct Banner {
    const char* name;
    Size part;
    int width;
};
constexpr Banner Banners[] = {{"mid_wide", {1600, 640}, 1200},
                              {"mid_tall", {1000, 500}, 1000},
                              {"benefits_wide", {1060, 720}, 742},
                              {"benefits_tall", {800, 800}, 600}};

struct File {
    std::string name;
    std::string contents;
};

/// Another build may be reading or writing the same file.
void WriteWhole(const fs::path& path, const std::string& contents) {
    const fs::path part = fs::path(path) += "." + std::to_string(getpid());
    std::ofstream file(part, std::ios::binary);
    file << contents;
    file.close();
    if (!file) throw std::runtime_error("cannot write " + part.string());
    fs::rename(part, path);
}

// --- painting ----------------------------------------------------------------------------------------------

class Drawing {
public:
    explicit Drawing(const fs::path& svg)
        : handle(rsvg_handle_new_from_file(svg.c_str(), nullptr), &g_object_unref) {
        gboolean hasWidth, hasHeight, hasArea = false;
        RsvgLength width, height;
        if (handle)
            rsvg_handle_get_intrinsic_dimensions(handle.get(), &hasWidth, &width, &hasHeight, &height,
                                                 &hasArea, &area);
        if (!hasArea) throw std::runtime_error(svg.string() + " is missing or has no viewBox");
    }

    /// Keeps its proportions; `centreX` and `centreY` are the place of its centre.
    void Draw(cairo_t* canvas, double centreX, double centreY, double scale) const {
        const RsvgRectangle place{centreX - area.width * scale / 2, centreY - area.height * scale / 2,
                                  area.width * scale, area.height * scale};
        if (!rsvg_handle_render_document(handle.get(), canvas, &place, nullptr))
            throw std::runtime_error("a drawing cannot be drawn");
    }
    /// One of its groups alone, where it lies.
    void DrawPart(cairo_t* canvas, const std::string& name) const {
        if (!rsvg_handle_render_layer(handle.get(), canvas, ("#" + name).c_str(), &area, nullptr))
            throw std::runtime_error("there is no drawing of " + name);
    }
    double ScaleToCover(Size size) const {
        return std::max(size.width / area.width, size.height / area.height);
    }
    double ScaleToFit(Size size) const {
        return std::min(size.width / area.width, size.height / area.height);
    }

private:
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle;
    RsvgRectangle area{};
};

/// Gives the PNG of what `draw` puts on the canvas.
template <class F>
std::string Paint(Size size, F draw) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_RGB24, size.width, size.height);
    cairo_t* canvas = cairo_create(surface);
    draw(canvas);
    std::string png;
    cairo_surface_write_to_png_stream(
        surface,
        [](void* to, const unsigned char* data, unsigned length) {
            static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(data), length);
            return CAIRO_STATUS_SUCCESS;
        },
        &png);
    cairo_destroy(canvas);
    cairo_surface_destroy(surface);
    return png;
}

/// The subject alone, before a glow on "#rrggbb".
std::string PaintIcon(const Drawing& subject, const std::string& color) {
    return Paint(Icon, [&](cairo_t* canvas) {
        const unsigned long rgb = std::stoul(color.substr(1), nullptr, 16);
        cairo_set_source_rgb(canvas, (rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0,
                             (rgb & 255) / 255.0);
        cairo_paint(canvas);
        const double x = Icon.width / 2.0, y = Icon.height / 2.0;
        cairo_pattern_t* glow = cairo_pattern_create_radial(x, y, 0, x, y, x * 1.2);
        cairo_pattern_add_color_stop_rgba(glow, 0, 1, 1, 1, 0.5);
        cairo_pattern_add_color_stop_rgba(glow, 1, 1, 1, 1, 0);
        cairo_set_source(canvas, glow);
        cairo_paint(canvas);
        cairo_pattern_destroy(glow);
        subject.Draw(canvas, x, y, subject.ScaleToFit({Icon.width * 3 / 4, Icon.height * 3 / 4}));
    });
}

/// A scene with the subject at its side. `view` goes from 0 to 1 and moves the eye through the scene.
std::string PaintScene(const Drawing& scene, const Drawing& subject, Size size, double view) {
    return Paint(size, [&](cairo_t* canvas) {
        // No further than to the white frame around the scenes.
        const double freedom = size.width * 0.04;
        scene.Draw(canvas, size.width / 2.0 + freedom * (1 - 2 * view), size.height / 2.0,
                   scene.ScaleToCover(size) * 1.15);
        const int side = size.height * 2 / 5;
        subject.Draw(canvas, size.width * (view < 0.5 ? 0.14 : 0.86), size.height * 0.72,
                     subject.ScaleToFit({side, side}));
    });
}

// --- packing -----------------------------------------------------------------------------------------------

void Pack(const std::vector<File>& files, const fs::path& path) {
    const fs::path part = fs::path(path) += "." + std::to_string(getpid());
    int error = 0;
    zip_t* archive = zip_open(part.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
    if (!archive) throw std::runtime_error("cannot write " + part.string());
    for (const File& file : files) {
        zip_source_t* source = zip_source_buffer(archive, file.contents.data(), file.contents.size(), 0);
        if (zip_file_add(archive, file.name.c_str(), source, ZIP_FL_ENC_UTF_8) < 0)
            throw std::runtime_error("cannot pack " + file.name);
    }
    if (zip_close(archive) != 0) throw std::runtime_error("cannot write " + part.string());
    fs::rename(part, path);
}

void MakeBanners(const Drawing& all, const fs::path& folder) {
    fs::create_directories(folder);
    for (const Banner& banner : Banners) {
        const Size size{banner.width, banner.width * banner.part.height / banner.part.width};
        const std::string png = Paint(size, [&](cairo_t* canvas) {
            const double scale = static_cast<double>(banner.width) / banner.part.width;
            cairo_scale(canvas, scale, scale);
            all.DrawPart(canvas, banner.name);
        });
        WriteWhole(folder / (std::string(banner.name) + ".png"), png);
    }
}

void MakeCatalogue(const fs::path& config, const fs::path& art, const fs::path& out) {
    const Json catalogue = Json::parse(std::ifstream(config));
    fs::create_directories(out / "screenshots");

    std::vector<File> media{{"config.json", catalogue.dump()}};
    for (const Json& game : catalogue.at("apps")) {
        const Json& look = game.at("art");
        const Drawing scene(art / (look.at("scene").get<std::string>() + ".svg"));
        const Drawing subject(art / (look.at("subject").get<std::string>() + ".svg"));
        const double view = game.at("id").get<int>() % 5 / 4.0;

        media.push_back({game.at("large_icon"), PaintIcon(subject, look.at("color"))});
        for (const char* key : {"top_games_image", "new_games_image", "new_content_image"})
            if (game.contains(key)) media.push_back({game.at(key), PaintScene(scene, subject, Wide, view)});

        std::vector<File> screenshots;
        const int count = look.at("screenshots");
        for (int i = 0; i < count; ++i)
            screenshots.push_back(
                {std::to_string(i + 1) + ".png",
                 PaintScene(scene, subject, Screenshot, static_cast<double>(i) / (count - 1))});
        if (count > 0)
            Pack(screenshots, out / "screenshots" / (std::to_string(game.at("id").get<int>()) + ".zip"));
    }
    Pack(media, out / "games_media.zip");
}

}

int main(int argc, char** argv) {
    if (argc != 5) {
        std::cerr << "catalogue CONFIG BANNERS ART OUT\n";
        return 2;
    }
    try {
        MakeBanners(Drawing(argv[2]), fs::path(argv[4]) / "banners");
        MakeCatalogue(argv[1], argv[3], argv[4]);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "catalogue: " << error.what() << "\n";
        return 1;
    }
}
