/*
 * Renders an SVG text with librsvg and cairo and turns the pixels into sprites. `Draw` reads the
 * markup, opens the text as a `Picture` and then goes one of two ways: a single picture is
 * rendered whole, a set once for each named group. Renderings are trimmed to what is drawn, unless
 * margins need the whole picture. Their positions are turned from pixels counted downwards into
 * picture units counted upwards. Size limits are checked last, on the finished sprites.
 */
#include "Drawing.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <stdexcept>

namespace pictures {
namespace {

/// Pixels and where they begin, from the picture's upper left corner.
struct Rendering {
    int left = 0, top = 0;
    Pixels pixels;
};

// Turns a failed GLib call into an exception. `error` must be set when `succeeded` is false; its
// text is copied first, since freeing the error frees the text too.
void Check(bool succeeded, GError* error) {
    if (succeeded) return;
    const std::string reason = error->message;
    g_error_free(error);
    throw std::runtime_error{reason};
}

class Picture {
public:
    Picture(const std::string& svg, double density) {
        GError* error = nullptr;
        handle.reset(
            rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
        Check(handle != nullptr, error);

        gboolean hasWidth, hasHeight, hasArea;
        RsvgLength width, height;
        rsvg_handle_get_intrinsic_dimensions(handle.get(), &hasWidth, &width, &hasHeight, &height, &hasArea,
                                             &area);
        if (!hasArea) throw std::runtime_error{"the <svg> has no viewBox"};
        const auto differs = [](const RsvgLength& length, double expected) {
            return length.unit == RSVG_UNIT_PX && length.length != expected;
        };
        if (differs(width, area.width) || differs(height, area.height))
            throw std::runtime_error{"width and height of the <svg> differ from its viewBox"};
        // The drawing's area in output pixels: a viewBox of 32 by 20 at density 2 gives 64 by 40.
        viewport = {0, 0, area.width * density, area.height * density};
    }

    Point Size() const { return {area.width, area.height}; }
    Point Centre() const { return {area.width / 2, area.height / 2}; }
    /// A point of the drawing, from the picture's upper left corner.
    Point FromCorner(Point point) const { return {point.x - area.x, point.y - area.y}; }

    Rendering Render() const {
        return Render(viewport, [this](cairo_t* canvas, GError** error) {
            return rsvg_handle_render_document(handle.get(), canvas, &viewport, error);
        });
    }

    /// The part alone, also what of it lies beyond the picture's edge.
    Rendering Render(const Part& part) const {
        const std::string id = "#" + part.id;
        GError* error = nullptr;
        RsvgRectangle ink;
        Check(rsvg_handle_get_geometry_for_layer(handle.get(), id.c_str(), &viewport, &ink, nullptr, &error),
              error);
        // Filters draw outside the ink: the picture's own area is always looked at.
        const double left = std::min(0.0, std::floor(ink.x)) - 1, top = std::min(0.0, std::floor(ink.y)) - 1;
        // The edges go a pixel beyond both the picture and the ink. Ink from -5.5 to 20 in a
        // viewport 64 wide gives left -7 and right 65, so 72 columns are rendered.
        const double right = std::max(viewport.width, ink.x + ink.width) + 1;
        const double bottom = std::max(viewport.height, ink.y + ink.height) + 1;
        return Render({left, top, right - left, bottom - top}, [&](cairo_t* canvas, GError** error) {
            return rsvg_handle_render_layer(handle.get(), canvas, id.c_str(), &viewport, error);
        });
    }

private:
    // `seen` must begin at whole pixels: its corner is cut to int for the result but used
    // unchanged for the offset. Both callers pass 0 or a value rounded down.
    static Rendering Render(const RsvgRectangle& seen, const std::function<bool(cairo_t*, GError**)>& draw) {
        Rendering result{static_cast<int>(seen.x), static_cast<int>(seen.y)};
        auto& [width, height, colors] = result.pixels;
        width = static_cast<int>(std::ceil(seen.width));
        height = static_cast<int>(std::ceil(seen.height));
        // New elements are 0, so the canvas starts clear. Cairo draws straight into this vector,
        // which must keep its size until the surface is gone.
        colors.resize(static_cast<std::size_t>(width) * height);

        cairo_surface_t* surface = cairo_image_surface_create_for_data(
            reinterpret_cast<unsigned char*>(colors.data()), CAIRO_FORMAT_ARGB32, width, height, width * 4);
        cairo_surface_set_device_offset(surface, -seen.x, -seen.y);
        cairo_t* canvas = cairo_create(surface);
        GError* error = nullptr;
        const bool isDrawn = draw(canvas, &error);
        // Both are released before `Check` can throw, and before the colours are read, so that
        // cairo has finished with the memory.
        cairo_destroy(canvas);
        cairo_surface_destroy(surface);
        Check(isDrawn, error);

        // Cairo's bytes are BGRA.
        for (std::uint32_t& color : colors)
            color = (color & 0xff00ff00) | (color >> 16 & 0xff) | (color & 0xff) << 16;
        return result;
    }

    struct Release {
        void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    };
    std::unique_ptr<RsvgHandle, Release> handle;
    RsvgRectangle area{};
    RsvgRectangle viewport{};
};

/// The drawn area with one clear pixel around it, as far as the rendering reaches: so edges stay soft when
/// the sprite is turned. Nothing if nothing is drawn.
Rendering Trim(const Rendering& rendering) {
    const auto& [width, height, colors] = rendering.pixels;
    // The box starts inside out, so the first pixel that is not clear sets all four edges. `right`
    // and `bottom` lie one past the last such pixel.
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (colors[static_cast<std::size_t>(y) * width + x] == 0) continue;
            left = std::min(left, x);
            top = std::min(top, y);
            right = std::max(right, x + 1);
            bottom = y + 1;
        }
    }
    if (bottom == 0) return {};
    // Drawn columns 3 to 9 of 12 give left 3 and right 10, widened here to 2 and 11: nine columns.
    left = std::max(left - 1, 0);
    top = std::max(top - 1, 0);
    right = std::min(right + 1, width);
    bottom = std::min(bottom + 1, height);

    Rendering result{rendering.left + left, rendering.top + top, {right - left, bottom - top}};
    for (int y = top; y < bottom; ++y) {
        const auto row = colors.begin() + static_cast<std::ptrdiff_t>(y) * width;
        result.pixels.colors.insert(result.pixels.colors.end(), row + left, row + right);
    }
    return result;
}

Sprite DrawWhole(const std::string& name, const Picture& picture, const Markup& markup) {
    const Rendering whole = picture.Render();
    Rendering drawn = Trim(whole);
    if (drawn.pixels.colors.empty()) throw std::runtime_error{"the picture draws nothing"};
    // Margins are measured from the edges of the picture, so a stretchable one is packed whole.
    if (markup.border) drawn = whole;

    const Point size = picture.Size();
    const Point pivot = markup.pivot ? picture.FromCorner(*markup.pivot) : picture.Centre();
    // Rows count down and sprites count up. In a picture 20 high at density 2, drawn rows 4 to 29
    // end at 30 / 2 = 15, so the offset from below is 5.
    const double bottom = (drawn.top + drawn.pixels.height) / markup.density;
    return {.name = name,
            .size = size,
            .offset = {drawn.left / markup.density, size.y - bottom},
            .pivot = {pivot.x, size.y - pivot.y},
            .border = markup.border.value_or(Margins{}),
            .density = markup.density,
            .pixels = std::move(drawn.pixels)};
}

Sprite DrawPart(const std::string& name, const Picture& picture, const Markup& markup, const Part& part) {
    Rendering drawn = Trim(picture.Render(part));
    if (drawn.pixels.colors.empty()) throw std::runtime_error{"group \"" + part.id + "\" draws nothing"};

    const Point size{drawn.pixels.width / markup.density, drawn.pixels.height / markup.density};
    // Both are distances from the picture's upper left corner. At density 2, a drawn area of 20 by
    // 12 pixels at column 10 and row 6 has size 10 by 6, left 5 and bottom 9. Its pivot falls back
    // to the middle, 10 and 6, which is 5 and 3 from the lower left corner; an origin at 16 and 10
    // gives the place -6 and 4.
    const double left = drawn.left / markup.density, bottom = drawn.top / markup.density + size.y;
    const Point pivot =
        part.pivot ? picture.FromCorner(*part.pivot) : Point{left + size.x / 2, bottom - size.y / 2};
    // One origin serves the whole set, so the places put its parts together again as they were
    // drawn.
    const Point origin = markup.origin ? picture.FromCorner(*markup.origin) : picture.Centre();
    return {.name = name + "/" + part.id,
            .size = size,
            .pivot = {pivot.x - left, bottom - pivot.y},
            .place = {pivot.x - origin.x, origin.y - pivot.y},
            .border = part.border.value_or(Margins{}),
            .density = markup.density,
            .pixels = std::move(drawn.pixels)};
}

void CheckSizes(const Sprite& sprite) {
    const auto& [width, height, colors] = sprite.pixels;
    if (std::max(width, height) > LongestSide)
        throw std::runtime_error{sprite.name + " has " + std::to_string(width) + " x " +
                                 std::to_string(height) + " pixels, and a texture takes " +
                                 std::to_string(LongestSide) + "; data-density=\"1\" halves them"};
    // Margins are in picture units like `size`, not in pixels. They may meet but not overlap.
    const auto [left, bottom, right, top] = sprite.border;
    if (left + right > sprite.size.x || bottom + top > sprite.size.y)
        throw std::runtime_error{"the margins of " + sprite.name + " are wider than the sprite"};
}

}

std::vector<Sprite> Draw(const std::string& name, const std::string& svg) {
    const Markup markup = ReadMarkup(svg);
    const Picture picture{svg, markup.density};

    std::vector<Sprite> sprites;
    // `ReadMarkup` collects parts only for a set, so just one of these two steps adds sprites.
    if (!markup.isSet) sprites.push_back(DrawWhole(name, picture, markup));
    for (const Part& part : markup.parts) sprites.push_back(DrawPart(name, picture, markup, part));
    std::ranges::for_each(sprites, CheckSizes);
    return sprites;
}

}
