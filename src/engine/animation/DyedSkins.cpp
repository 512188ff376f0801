#include "engine/animation/DyedSkins.h"

namespace engine {

namespace {

/// How much white "light" colours hold.
constexpr float Paleness = 0.7f;

struct NamedColor {
    std::string name;
    Color color;
};

std::vector<NamedColor> ReadPalette(const Json& dyes) {
    const Json* colors = dyes.Find("colors");
    if (!colors) throw JsonError("the dyes need \"colors\"", dyes.line);
    std::vector<NamedColor> palette;
    for (const auto& [name, text] : colors->AsObject()) {
        Color color;
        if (!Color::FromHex(text.AsText(), color))
            throw JsonError("\"" + text.AsText() + "\" is no colour", text.line);
        palette.push_back({name, color});
    }
    return palette;
}

/// "2" is the second of the colours, "2 light" a pale one of its kind.
Color Mixed(const Json& dye, const std::vector<Color>& colors) {
    const std::string& text = dye.AsText();
    const auto number = static_cast<std::size_t>(text.empty() ? 0 : text.front() - '0');
    if (number < 1 || number > colors.size())
        throw JsonError("\"" + text + "\" is none of the skin's colours", dye.line);
    const Color& color = colors[number - 1];
    if (text.size() == 1) return color;
    if (text.substr(1) != " light") throw JsonError("\"" + text + "\" is no dye", dye.line);
    return Mix(color, Color{}, Paleness);
}

void AddSkin(SkeletonData& rig, const std::string& name, const Json& slots,
             const std::vector<Color>& colors) {
    auto skin = std::make_shared<Skin>(name);
    for (const auto& [slotName, dye] : slots.AsObject()) {
        const int slot = rig.FindSlot(slotName);
        // Rigs share their dyes, and not every one has every slot.
        if (slot < 0) continue;
        const bool blends = dye.IsList() && dye.AsList().size() == 2;
        skin->SetDye({slot, Mixed(blends ? dye.AsList()[0] : dye, colors),
                      Mixed(blends ? dye.AsList()[1] : dye, colors)});
    }
    rig.skins.push_back(std::move(skin));
}

std::string Named(std::string pattern, std::string_view placeholder, const std::string& color) {
    return pattern.replace(pattern.find(placeholder), placeholder.size(), color);
}

}

void AddDyedSkins(SkeletonData& rig, const Json& dyes) {
    const std::vector<NamedColor> palette = ReadPalette(dyes);
    for (const auto& [pattern, slots] : dyes.AsObject()) {
        if (pattern == "colors") continue;
        if (pattern.find("{1}") == pattern.npos) {
            std::vector<Color> all;
            for (const NamedColor& each : palette) all.push_back(each.color);
            AddSkin(rig, pattern, slots, all);
            continue;
        }
        for (std::size_t i = 0; i < palette.size(); ++i) {
            const std::string first = Named(pattern, "{1}", palette[i].name);
            if (first.find("{2}") == first.npos) {
                AddSkin(rig, first, slots, {palette[i].color});
                continue;
            }
            for (std::size_t k = i + 1; k < palette.size(); ++k)
                AddSkin(rig, Named(first, "{2}", palette[k].name), slots,
                        {palette[i].color, palette[k].color});
        }
    }
}

}
