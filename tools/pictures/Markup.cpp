/*
 * Collects the `data-` attributes of an SVG in a single pass of GLib's markup parser, without
 * building a tree. `OnElement` is called at each opening tag and reads the root and, in a set, its
 * direct children; deeper elements are ignored. The root comes first and decides whether this is a
 * set, so what it leaves in `Markup` steers the rest of the pass. Complaints start as exceptions,
 * cross the C parser as a `GError` and are thrown again by `ReadMarkup`.
 */
#include "Markup.h"

#include <glib.h>

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <sstream>
#include <stdexcept>

namespace pictures {
namespace {

// Other elements, such as `defs` or `title`, may lie beside the groups of a set.
const std::set<std::string> drawnElements{"a",       "circle",   "ellipse", "g",   "image",  "line", "path",
                                          "polygon", "polyline", "rect",    "svg", "switch", "text", "use"};

using Attributes = std::map<std::string, std::string>;
/// Takes the value of one attribute.
using Settings = std::map<std::string, std::function<void(const std::string&)>>;

template <std::size_t Count>
std::array<double, Count> Numbers(const std::string& text) {
    std::istringstream stream{text};
    std::array<double, Count> numbers;
    for (double& number : numbers) stream >> number;
    // Blanks at the end are fine, anything else is not: `1 2 3` is refused where two numbers are
    // due.
    if (!stream || !(stream >> std::ws).eof())
        throw std::runtime_error{"\"" + text + "\" should be " + std::to_string(Count) + " number(s)"};
    return numbers;
}

auto Into(std::optional<Point>& point) {
    // Holds a reference, so the target must outlive the setting. It is written only once both
    // numbers are read.
    return [&point](const std::string& text) {
        const auto [x, y] = Numbers<2>(text);
        point = Point{x, y};
    };
}

auto Into(std::optional<Margins>& border) {
    return [&border](const std::string& text) { border = Numbers<4>(text); };
}

void Apply(const Attributes& attributes, const std::string& owner, const Settings& settings) {
    for (const auto& [name, value] : attributes) {
        // Other attributes are left alone, while an unknown `data-` name is refused, so a misspelt
        // one does not get lost.
        if (!name.starts_with("data-")) continue;
        const auto setting = settings.find(name);
        if (setting == settings.end()) throw std::runtime_error{owner + " has no use for " + name};
        try {
            setting->second(value);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error{name + " of " + owner + ": " + error.what()};
        }
    }
}

void ReadPicture(Markup& markup, const Attributes& attributes) {
    // Must be known before the settings are chosen. With a value other than `yes` the picture is
    // single, and `data-parts` itself is refused below.
    const auto parts = attributes.find("data-parts");
    markup.isSet = parts != attributes.end() && parts->second == "yes";

    Settings settings{{"data-density", [&](const std::string& text) {
                           markup.density = Numbers<1>(text)[0];
                           if (markup.density != 1 && markup.density != 2)
                               throw std::runtime_error{"neither 1 nor 2"};
                       }}};
    if (markup.isSet) {
        // Already read above; the entry only makes `Apply` accept it.
        settings["data-parts"] = [](const std::string&) {};
        settings["data-origin"] = Into(markup.origin);
    } else {
        settings["data-pivot"] = Into(markup.pivot);
        settings["data-border"] = Into(markup.border);
    }
    Apply(attributes, markup.isSet ? "a set" : "a single picture", settings);
}

void ReadPart(Markup& markup, const std::string& element, const Attributes& attributes) {
    if (!drawnElements.contains(element)) return;
    const auto id = attributes.find("id");
    if (element != "g" || id == attributes.end())
        throw std::runtime_error{"a <" + element +
                                 "> lies outside the named groups, so no sprite would show it"};
    if (std::ranges::find(markup.parts, id->second, &Part::id) != markup.parts.end())
        throw std::runtime_error{"two groups are called \"" + id->second + "\""};

    Part part{.id = id->second};
    Apply(attributes, "group \"" + part.id + "\"",
          {{"data-pivot", Into(part.pivot)}, {"data-border", Into(part.border)}});
    // Copied in last, since the settings above write to the local `part`.
    markup.parts.push_back(part);
}

void OnElement(GMarkupParseContext* context, const char* element, const char** names, const char** values,
               void* result, GError** error) {
    auto& markup = *static_cast<Markup*>(result);
    Attributes attributes;
    for (; *names; ++names, ++values) attributes[*names] = *values;
    // The stack already holds the element being opened, so the root has depth 1.
    const auto depth = g_slist_length(const_cast<GSList*>(g_markup_parse_context_get_element_stack(context)));
    try {
        if (depth == 1) ReadPicture(markup, attributes);
        if (depth == 2 && markup.isSet) ReadPart(markup, element, attributes);
    } catch (const std::runtime_error& problem) {
        // No exception may pass through GLib's C code. The error makes the parser stop and report
        // failure.
        g_set_error_literal(error, G_MARKUP_ERROR, G_MARKUP_ERROR_INVALID_CONTENT, problem.what());
    }
}

}

Markup ReadMarkup(const std::string& svg) {
    Markup markup;
    const GMarkupParser parser{.start_element = OnElement};
    const std::unique_ptr<GMarkupParseContext, decltype(&g_markup_parse_context_free)> context{
        g_markup_parse_context_new(&parser, {}, &markup, nullptr), g_markup_parse_context_free};
    GError* error = nullptr;
    // The second call finds text that ends too early, as with an unclosed tag.
    if (!g_markup_parse_context_parse(context.get(), svg.data(), static_cast<gssize>(svg.size()), &error) ||
        !g_markup_parse_context_end_parse(context.get(), &error)) {
        const std::string reason = error->message;
        g_error_free(error);
        throw std::runtime_error{reason};
    }
    if (markup.isSet && markup.parts.empty()) throw std::runtime_error{"a set without a single named group"};
    return markup;
}

}
