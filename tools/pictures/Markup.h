#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

namespace pictures {

/// In the picture's own pixels, y down, as everything an SVG says.
struct Point {
    double x = 0, y = 0;
};

/// Left, bottom, right, top.
using Margins = std::array<double, 4>;

/// A named group of a set.
struct Part {
    std::string id;
    std::optional<Point> pivot;
    std::optional<Margins> border;
};

/// What an SVG tells the game besides its shapes: the `data-` attributes of the picture and its parts.
struct Markup {
    bool isSet = false;
    std::vector<Part> parts;
    std::optional<Point> pivot;
    std::optional<Point> origin;
    std::optional<Margins> border;
    double density = 2;
};

/// Throws a std::runtime_error for a text that is no SVG, and for attributes that the game would not heed.
Markup ReadMarkup(const std::string& svg);

}
