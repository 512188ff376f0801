#include "engine/ui/letters/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include "engine/files/Content.h"
#include "engine/log/Log.h"
#include "engine/ui/letters/GlyphAtlas.h"

namespace engine {

namespace {

/// The choice of letters. A file is looked for in the game's own content first, then where the system keeps
/// its fonts.
struct Family {
    const char* file;
    const char* systemFolder;
    /// Strengthens thin letters, so that they stand beside bold ones. A share of the size.
    float boldness;
};
constexpr Family families[] = {
    {"Quicksand-Bold.ttf", "/usr/share/fonts/truetype/quicksand", 0},
    {"wqy-microhei.ttc", "/usr/share/fonts/truetype/wqy", 0.035f},
};
constexpr std::size_t FamilyCount = std::size(families);

/// Of 2 MB each. Beyond them, sizes pile up that nobody shows any more.
constexpr std::size_t MaximumPages = 12;

struct Faces {
    FT_Library library = nullptr;
    std::array<FT_Face, FamilyCount> faces{};
};

FT_Face OpenFace(FT_Library library, const Family& family) {
    for (const std::filesystem::path& folder :
         {ContentFolder() / "fonts", std::filesystem::path(family.systemFolder)}) {
        FT_Face face = nullptr;
        if (FT_New_Face(library, (folder / family.file).c_str(), 0, &face) == 0) return face;
    }
    Log::Error("The font " + std::string(family.file) + " is missing; its letters will not show");
    return nullptr;
}

const Faces& AllFaces() {
    static const Faces opened = [] {
        Faces all;
        FT_Init_FreeType(&all.library);
        for (std::size_t i = 0; i < FamilyCount; ++i) all.faces[i] = OpenFace(all.library, families[i]);
        return all;
    }();
    return opened;
}

float ShareOf(FT_Face face, FT_Long fontUnits) {
    return static_cast<float>(fontUnits) / static_cast<float>(face->units_per_EM);
}

Font::Glyph Describe(std::size_t family, FT_UInt index) {
    const FT_Face face = AllFaces().faces[family];
    FT_Fixed advance = 0;
    FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &advance);
    return {ShareOf(face, advance), index, static_cast<std::uint8_t>(family)};
}

Font::Glyph Search(char32_t character) {
    const auto& faces = AllFaces().faces;
    for (std::size_t i = 0; i < FamilyCount; ++i)
        if (faces[i])
            if (const FT_UInt index = FT_Get_Char_Index(faces[i], character)) return Describe(i, index);
    for (std::size_t i = 0; i < FamilyCount; ++i)
        if (faces[i]) return Describe(i, 0);
    return {0.5f, 0, 0};
}

struct Drawings {
    GlyphAtlas atlas;
    std::unordered_map<std::uint64_t, Font::Image> images;
};
Drawings& AllDrawings() {
    static auto* drawings = new Drawings;  // textures outlive the program's end
    return *drawings;
}

Font::Image Render(const Font::Glyph& glyph, int pixelHeight) {
    const FT_Face face = AllFaces().faces[glyph.family];
    if (!face || FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelHeight)) != 0) return {};
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) != 0) return {};
    const float boldness = families[glyph.family].boldness * static_cast<float>(pixelHeight);
    if (boldness > 0) FT_Outline_Embolden(&face->glyph->outline, static_cast<FT_Pos>(boldness * 64));
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0) return {};

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const ivec2 size(bitmap.width, bitmap.rows);
    if (size.x == 0 || size.y == 0) return {};
    const GlyphAtlas::Place place = AllDrawings().atlas.Add(
        size, {bitmap.buffer, static_cast<std::size_t>(bitmap.pitch) * bitmap.rows}, bitmap.pitch);
    const vec2 corner(face->glyph->bitmap_left, face->glyph->bitmap_top - size.y);
    return {place.texture, place.uvMin, place.uvMax, {corner, vec2(size)}};
}

}

const Font::Glyph& Font::Find(char32_t character) {
    static std::unordered_map<char32_t, Glyph> known;
    const auto [entry, isNew] = known.try_emplace(character);
    if (isNew) entry->second = Search(character);
    return entry->second;
}

float Font::Kerning(const Glyph& left, const Glyph& right) {
    const FT_Face face = AllFaces().faces[left.family];
    if (left.family != right.family || !face || !FT_HAS_KERNING(face)) return 0;
    FT_Vector between{};
    FT_Get_Kerning(face, left.index, right.index, FT_KERNING_UNSCALED, &between);
    return ShareOf(face, between.x);
}

float Font::Ascent() {
    const FT_Face face = AllFaces().faces[0];
    return face ? ShareOf(face, face->ascender) : 0.8f;
}

float Font::Descent() {
    const FT_Face face = AllFaces().faces[0];
    return face ? ShareOf(face, -face->descender) : 0.2f;
}

const Font::Image& Font::Draw(const Glyph& glyph, int pixelHeight) {
    if (AllDrawings().atlas.PageCount() > MaximumPages) ForgetImages();
    const std::uint64_t key = std::uint64_t{glyph.index} << 32 | std::uint64_t{glyph.family} << 16 |
                              static_cast<std::uint16_t>(pixelHeight);
    const auto [entry, isNew] = AllDrawings().images.try_emplace(key);
    if (isNew) entry->second = Render(glyph, pixelHeight);
    return entry->second;
}

void Font::ForgetImages() {
    Drawings& drawings = AllDrawings();
    drawings.images.clear();
    drawings.atlas.Clear();
}

}
