#include "engine/drawing/Material.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/drawing/Pixels.h"
#include "engine/files/Content.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

class MaterialTest : public PixelStage {
protected:
    MaterialTest() {
        Log::OnMessage.Add(Forever, [this](const LogMessage& message) { log += message.text; });
    }
    ~MaterialTest() override { Log::OnMessage.Clear(); }
    std::string log;
};

TEST_F(MaterialTest, EveryShaderCompiles) {
    int count = 0;
    const auto folder = AssetsFolder() / "shaders";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".glsl") continue;
        const auto name = std::filesystem::relative(file, folder).replace_extension().string();
        AddSquare({0, 0, 0}, 1, {}).material = Material::WithShader(name);
        ++count;
    }
    RunFrames(1);
    EXPECT_GT(count, 0);
    EXPECT_EQ(log, "");
}

TEST_F(MaterialTest, AShadeCoversWhatIsDrawnByAnyShaderAndNothingElse) {
    auto& plain = AddSquare({-3, 0, 0}, 1, {1, 0, 0, 1});
    auto& special = AddSquare({0, 0, 0}, 1, {1, 0, 0, 1});
    special.material = Material::WithShader("Darkened");
    auto& transparent = AddSquare({3, 0, 0}, 1, {1, 0, 0, 0});
    for (auto* square : {&plain, &special, &transparent}) square->SetShade({0, 0, 1, 1});
    RunFrames(1);
    EXPECT_EQ(ColorAt({-3, 0}), "b");
    EXPECT_EQ(ColorAt({0, 0}), "b");
    EXPECT_EQ(ColorAt({3, 0}), "");
}

TEST_F(MaterialTest, AMisspeltPropertyIsNamedWithItsLine) {
    const auto file = std::filesystem::temp_directory_path() / "misspelt.json";
    std::ofstream(file) << "{ \"shader\": \"Cutoff\",\n  \"_Cutof\": 1 }";
    const std::string path =
        std::filesystem::relative(file, AssetsFolder() / "materials").replace_extension();
    std::string fault;
    EXPECT_FALSE(Assets::TryLoad(TypeName<Material>(), path, fault));
    EXPECT_THAT(fault, testing::EndsWith("misspelt.json:2: the shader Cutoff has no \"_Cutof\""));
    std::filesystem::remove(file);
}

TEST_F(MaterialTest, EveryAuthoredMaterialLoads) {
    const auto folder = AssetsFolder() / "materials";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file())
            EXPECT_TRUE(Asset<Material>::Load(std::filesystem::relative(file, folder).replace_extension()))
                << file.path();
    EXPECT_EQ(log, "");
}

TEST_F(MaterialTest, ARendererOverridesItsSharedMaterial) {
    const PropertyId color("_Color");
    const auto shared = Material::WithShader("Overlay");
    shared->properties.Set(color, Color{1, 0, 0, 1});
    AddSquare({-1, 0, 0}, 1, {}).material = shared;
    SpriteRenderer& other = AddSquare({1, 0, 0}, 1, {});
    other.material = shared;
    other.properties.Set(color, Color{0, 1, 0, 1});
    RunFrames(1);
    EXPECT_EQ(ColorAt({-1, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "g");

    const auto copy = shared.Get()->Copy();
    copy->properties.Set(color, Color{0, 0, 1, 1});
    other.properties.Clear();
    other.material = copy;
    RunFrames(1);
    EXPECT_EQ(ColorAt({-1, 0}), "r");
    EXPECT_EQ(ColorAt({1, 0}), "b");
}

TEST_F(MaterialTest, AnUnknownShaderGivesNothing) {
    EXPECT_FALSE(Material::WithShader("Custom/NoSuchShader"));
    EXPECT_TRUE(Material::WithShader("Custom/WallpaperWithGradient"));
}

TEST_F(MaterialTest, AMissingSpriteIsLoggedOnceAndSeen) {
    auto& renderer = SceneObject::Create("Lost").Add<SpriteRenderer>();
    renderer.sprite = Asset<Sprite>::Load("no/such");
    RunFrames(2);
    EXPECT_THAT(log, testing::HasSubstr("no/such"));
    EXPECT_EQ(log.find("no/such"), log.rfind("no/such"));
    EXPECT_NE(ColorAt({0.1f, 0.1f}), "");
}

}
}
