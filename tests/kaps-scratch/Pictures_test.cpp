#include "engine/ui/SafeArea.h"
#include "tessary/collection/kaps/DollhouseRoomTypeHelper.h"
#include "tessary/hexgame/board/EmptyTileBase.h"
#include "tessary/hexgame/play/kaps/TrayStage.h"
#include "tessary/hexgame/play/rooms/Background.h"
#include "tessary/hexgame/presentation/HexGameCameraController.h"
namespace Tessary::HexGame {
class KapPictures : public TrayStage {
protected:
    void SetUp() override {
        std::string error;
        ASSERT_TRUE(engine::Window::Open({.size = {1280, 720}, .isOffscreen = true}, error)) << error;
        uiCamera.order = 1;
        uiCamera.clearMode = engine::ClearMode::Depth;
        uiCamera.layers = SceneObject::LayerBit("UI");
        canvas.Object().SetLayer("UI");
        sceneCamera.layers &= ~SceneObject::LayerBit("UI");
        sceneCamera.Object().tag = "MainCamera";
        board.Object().Parent()->SetPosition({0, -0.35f, 0});
        const char* room = getenv("ROOM") ? getenv("ROOM") : "color-room";
        Collection::DollhouseRoomTypeHelper::SetRoomType(Dollhouse::Rooms::DollhouseRoomType::ColorRoom);
        auto& background = engine::Instantiate(engine::Templates::Load(std::string("hexgame/rooms/") + room));
        (void)background;
    }
    void Shot(const std::string& name) { RunFrames(1); ASSERT_TRUE(engine::Window::Capture("/tmp/kaps-" + name + ".png")); }
};
TEST_F(KapPictures, Shapes) {
    StartLevel(8);
    const char* room = getenv("ROOM") ? getenv("ROOM") : "color-room";
    for (const engine::ivec2 size : {engine::ivec2(1280, 720), {1024, 768}, {1600, 720}}) {
        engine::Window::Resize(size);
        const float aspect = float(size.x) / size.y;
        sceneCamera.fieldOfView = aspect < 1.7 ? 33 : 25;
        engine::Window::SetNotch(size.x == 1600 ? engine::vec4(0, 0, 70, 0) : engine::vec4(0));
        RunFor(0.5);
        Shot(std::string(room) + std::to_string(size.x));
    }
}
TEST_F(KapPictures, Drag) {
    if (getenv("NARROW")) { engine::Window::Resize({1024, 768}); sceneCamera.fieldOfView = 33; RunFrames(3); }
    StartLevel(8);
    Shot("0");
    Press(OnScreen(tray->SpawnedKaps()[0]->Object()));
    Shot("1press");
    RunFrames(4);
    Shot("2grab");
    Ref<Tiles::EmptyTileBase> best = board.GetAvailableEmptyTiles().front();
    std::size_t most = 0;
    for (const auto& cell : board.GetAvailableEmptyTiles())
        if (auto n = board.GetAnimalTargetTiles(*cell, level[0]->ColorTypes).size(); n > most) { most = n; best = cell; }
    const vec2 from = OnScreen(tray->SpawnedKaps()[0]->Object());
    for (int i = 1; i <= 10; ++i) MoveTo(engine::Mix(from, FingerOver(*best), i / 10.f));
    Shot("3over");
    RunFor(0.3);
    Shot("4over");
    Release();
    Shot("5used");
}
}
