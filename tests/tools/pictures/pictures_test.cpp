#include <gtest/gtest.h>
#include <zstd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "Quoted.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;

namespace {

/// A folder of SVGs and what the tool makes of it.
class Pictures : public testing::Test {
protected:
    void SetUp() override {
        std::string name = (fs::temp_directory_path() / "pictures-XXXXXX").string();
        root = mkdtemp(name.data());
    }

    void TearDown() override { fs::remove_all(root); }

    void Write(const std::string& name, const std::string& svg) const {
        const fs::path file = root / "art" / (name + ".svg");
        fs::create_directories(file.parent_path());
        std::ofstream{file} << svg;
    }

    /// Returns what the tool complained about; nothing if it succeeded.
    std::string Run() const {
        const std::string command =
            "cd " + Quoted(root) + " && " + Quoted(PICTURES_TOOL) + " art packed >out 2>errors";
        const int status = std::system(command.c_str());
        const std::string errors = Read("errors");
        EXPECT_EQ(status != 0, !errors.empty());
        return errors;
    }

    std::string Read(const std::string& file) const {
        std::ostringstream content;
        content << std::ifstream{root / file, std::ios::binary}.rdbuf();
        return content.str();
    }

    Json Index() const { return Json::parse(Read("packed/index.json")); }

    /// The pixels of all sizes of a texture, one after the other.
    std::string Unpack(const Json& texture) const {
        const std::string packed = Read("packed/" + texture["file"].get<std::string>());
        std::string pixels, piece;
        for (std::size_t at = 0; at < packed.size();) {
            const std::size_t length = ZSTD_findFrameCompressedSize(&packed[at], packed.size() - at);
            piece.resize(ZSTD_getFrameContentSize(&packed[at], length));
            EXPECT_EQ(ZSTD_decompress(piece.data(), piece.size(), &packed[at], length), piece.size());
            pixels += piece;
            at += length;
        }
        return pixels;
    }

    /// RGBA as hexadecimal digits, at a place counted from the sprite's upper left corner. That of a halved
    /// texture is the mean of four.
    std::string Color(const std::string& sprite, int x, int y, bool isHalved = false) const {
        const Json index = Index();
        const Json& rect = index["sprites"][sprite]["rect"];
        const Json& texture = index["textures"][index["sprites"][sprite]["texture"].get<int>()];
        const int width = texture["size"][0], height = texture["size"][1];
        const std::string pixels = Unpack(texture);
        const int column = rect[0].get<int>() + x, row = rect[1].get<int>() + y;
        const std::size_t start =
            4 * (isHalved ? width * height + row / 2 * (width / 2) + column / 2 : row * width + column);
        char text[9];
        std::snprintf(text, sizeof text, "%02x%02x%02x%02x", pixels.at(start) & 255,
                      pixels.at(start + 1) & 255, pixels.at(start + 2) & 255, pixels.at(start + 3) & 255);
        return text;
    }

    fs::path root;
};

const std::string dot =
    R"(<svg viewBox="0 0 20 20" xmlns="http://www.w3.org/2000/svg"><circle cx="10" cy="10" r="5"/></svg>)";

TEST_F(Pictures, PackOnlyTheDrawnAreaAndKeepTheSizeOfThePicture) {
    Write("ui/flag", R"(<svg viewBox="0 0 100 50" data-pivot="10 50" xmlns="http://www.w3.org/2000/svg">
        <rect x="10" y="5" width="20" height="10" fill="#ff0000" fill-opacity="0.2"/></svg>)");
    ASSERT_EQ(Run(), "");

    const Json flag = Index()["sprites"]["ui/flag"];
    EXPECT_EQ(flag["size"], Json({100, 50}));
    EXPECT_EQ(flag["pivot"], Json({10, 0}));
    // A clear pixel, half an art pixel wide, surrounds the drawing.
    EXPECT_EQ(flag["offset"], Json({9.5, 34.5}));
    EXPECT_EQ(flag["rect"][2], 42);
    EXPECT_EQ(flag["rect"][3], 22);
    EXPECT_EQ(Color("ui/flag", 0, 0), "00000000");
    EXPECT_EQ(Color("ui/flag", 1, 1), "33000033");
}

TEST_F(Pictures, EachSizeIsHalfAsLargeAsTheOneBefore) {
    Write("ui/stripes", R"(<svg viewBox="0 0 16 16" data-density="1" xmlns="http://www.w3.org/2000/svg">
        <path d="M0 0h16v1H0zm0 2h16v1H0zm0 2h16v1H0zM0 15h16v1H0z" fill="#fff"/></svg>)");
    ASSERT_EQ(Run(), "");
    const Json texture = Index()["textures"][0];
    const std::size_t width = texture["size"][0], height = texture["size"][1];
    EXPECT_EQ(texture["packed"].size(), 4);
    EXPECT_EQ(Unpack(texture).size(), 4 * (width * height + (width / 2) * (height / 2) +
                                           (width / 4) * (height / 4) + (width / 8) * (height / 8)));
    EXPECT_EQ(Color("ui/stripes", 4, 2), "ffffffff");
    EXPECT_EQ(Color("ui/stripes", 4, 2, true), "80808080");
}

TEST_F(Pictures, PartsKnowTheirPlaceInTheSet) {
    Write("animals/one", R"(<svg viewBox="-50 -50 100 100" data-parts="yes" data-origin="0 40"
            xmlns="http://www.w3.org/2000/svg">
        <defs><rect id="box" width="20" height="20"/></defs>
        <g id="foot" data-pivot="5 20"><use href="#box" y="20"/></g>
        <g id="tail"><use href="#box" x="40"/></g></svg>)");
    ASSERT_EQ(Run(), "");

    const Json sprites = Index()["sprites"];
    EXPECT_EQ(sprites.size(), 2);
    EXPECT_EQ(sprites["animals/one/foot"]["size"], Json({21, 21}));
    EXPECT_EQ(sprites["animals/one/foot"]["pivot"], Json({5.5, 20.5}));
    EXPECT_EQ(sprites["animals/one/foot"]["place"], Json({5, 20}));
    // Whole, though half of it lies beyond the picture's edge.
    EXPECT_EQ(sprites["animals/one/tail"]["size"], Json({21, 21}));
    EXPECT_EQ(sprites["animals/one/tail"]["place"], Json({50, 30}));
}

TEST_F(Pictures, EdgesAreRepeatedAroundASprite) {
    Write("rooms/left", R"(<svg viewBox="0 0 8 8" xmlns="http://www.w3.org/2000/svg">
        <rect width="8" height="8" fill="#ff0000"/></svg>)");
    Write("rooms/right", R"(<svg viewBox="0 0 8 8" xmlns="http://www.w3.org/2000/svg">
        <rect width="8" height="8" fill="#0000ff"/></svg>)");
    ASSERT_EQ(Run(), "");
    for (const int outside : {-2, -1, 16, 17}) {
        EXPECT_EQ(Color("rooms/left", outside, outside), "ff0000ff");
        EXPECT_EQ(Color("rooms/right", outside, outside), "0000ffff");
    }
}

TEST_F(Pictures, MarginsOfAStretchablePictureStartAtItsEdge) {
    Write("ui/panel",
          R"(<svg viewBox="0 0 60 60" data-border="10 12 14 16" xmlns="http://www.w3.org/2000/svg">
        <rect x="5" y="5" width="50" height="50"/></svg>)");
    ASSERT_EQ(Run(), "");
    const Json panel = Index()["sprites"]["ui/panel"];
    EXPECT_EQ(panel["border"], Json({10, 12, 14, 16}));
    EXPECT_EQ(panel["offset"], Json({0, 0}));
    EXPECT_EQ(panel["rect"][2], 120);
}

TEST_F(Pictures, OnlyAChangedFolderIsDrawnAgain) {
    Write("animals/dot", dot);
    Write("ui/dot", dot);
    Write("ui/gone", dot);
    ASSERT_EQ(Run(), "");
    const std::string before = Read("packed/index.json");
    const auto age = [&](const std::string& file) { return fs::last_write_time(root / "packed" / file); };
    const auto animals = age("animals-0.rgba.zst"), ui = age("ui-0.rgba.zst"), index = age("index.json");

    ASSERT_EQ(Run(), "");
    EXPECT_EQ(age("index.json"), index);

    fs::remove(root / "art/ui/gone.svg");
    ASSERT_EQ(Run(), "");
    EXPECT_EQ(age("animals-0.rgba.zst"), animals);
    EXPECT_NE(age("ui-0.rgba.zst"), ui);
    EXPECT_EQ(Index()["sprites"].size(), 2);
    EXPECT_EQ(Index()["sprites"]["ui/dot"]["texture"], 1);

    Write("ui/gone", dot);
    fs::remove(root / "packed/animals-0.rgba.zst");
    ASSERT_EQ(Run(), "");
    EXPECT_EQ(Read("packed/index.json"), before);

    fs::remove_all(root / "art/ui");
    ASSERT_EQ(Run(), "");
    EXPECT_FALSE(fs::exists(root / "packed/ui-0.rgba.zst"));
    EXPECT_EQ(Index()["sprites"].size(), 1);
}

TEST_F(Pictures, AFaultIsNamedAndChangesNothing) {
    Write("ui/dot", dot);
    ASSERT_EQ(Run(), "");
    const std::string before = Read("packed/index.json");

    const struct {
        std::string attributes, content, complaint;
    } cases[]{
        {R"(data-parts="yes")", R"(<g id="ear"/>)", "group \"ear\" draws nothing"},
        {R"(data-parts="yes")", R"(<g id="ear"><path d="M0 0h9v9z"/></g><path d="M0 0h9v9z"/>)",
         "<path> lies outside"},
        {R"(data-parts="yes")", R"(<g id="a"/><g id="a"/>)", "two groups are called \"a\""},
        {"", "", "the picture draws nothing"},
        {R"(data-pivot="10")", "", "data-pivot"},
        {R"(data-pviot="10 10")", "", "data-pviot"},
        {R"(data-border="8 0 8 0")", R"(<path d="M0 0h9v9z"/>)", "margins"},
        {R"(width="20")", "", "viewBox"},
        {"", "<g>", "svg"},
    };
    for (const auto& [attributes, content, complaint] : cases) {
        Write("ui/wrong", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 10 10\" " + attributes +
                              ">" + content + "</svg>");
        const std::string errors = Run();
        EXPECT_TRUE(errors.starts_with("art/ui/wrong.svg: ")) << errors;
        EXPECT_NE(errors.find(complaint), std::string::npos) << errors;
        EXPECT_EQ(Read("packed/index.json"), before);
    }
}

}
