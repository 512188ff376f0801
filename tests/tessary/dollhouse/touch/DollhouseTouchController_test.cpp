#include "tessary/dollhouse/touch/DollhouseTouchController.h"

#include "engine/input/Touch.h"
#include "engine/physics/Collider2D.h"
#include "quillory/base/touch/IClickable.h"
#include "tessary/dollhouse/camera/DollhouseCameraController.h"
#include "tessary/dollhouse/eggs/DollhouseEgg.h"
#include "tessary/dollhouse/HouseStage.h"
#include "tessary/dollhouse/items/props/ClickableBackgroundItemBase.h"
#include "tessary/dollhouse/items/props/HorizontalyDraggableItem.h"
#include "tessary/dollhouse/items/seats/DollhouseSittingItem.h"
#include "tessary/dollhouse/rooms/DollhouseRoom.h"
#include "tessary/dollhouse/stars/RewardStarManager.h"
#include "tessary/dollhouse/stars/RoomRewardStar.h"

using engine::Touches;
using Quillory::TouchControls;

namespace Tessary::Dollhouse {

class FingersInTheHouse : public HouseStage {
protected:
    /// Brings the place into the middle of the screen, from near by.
    void LookAt(vec3 place) const {
        Camera().SetOrthoSizeFraction(0.3f);
        Camera().MoveToPosition(place, 0);
    }
    /// What takes a finger there; nothing when that is the camera.
    SceneObject* TakerAt(vec3 place) const {
        Touches::Press(1, vec2(ToScreen(place)));
        RunFrames(1);
        const auto touch = TouchControls::Instance->ActiveTouches.at(1);
        SceneObject* taker = nullptr;
        if (touch->DragObject) taker = &touch->DragObject->GetTransform();
        if (touch->ClickObject) taker = &touch->ClickObject->GetTransform();
        TouchControls::Instance->CancelActiveTouches();
        Touches::Release(1);
        RunFrames(3);
        return taker;
    }
    DollhouseCameraController& Camera() const { return house->CameraController(); }
    DollhouseRoom& Room(DollhouseRoomType type) const {
        return static_cast<DollhouseRoom&>(*house->TryGetRoom(type));
    }
};

TEST_F(FingersInTheHouse, GetTheFrontMostThingThatWantsThem) {
    Quillory::SavedData::SetInt(Debugging::TessaryDebugTab::ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY, 0);
    Debugging::TessaryDebugTab::OnAllRoomsUnlocked(false);
    Enter(1);
    DollhouseAnimal& animal = *Animals().front();
    DollhouseRoom& home = Room(DollhouseRoomType::ColorRoom);
    SceneObject& seat = home.Object().FindInChildren<DollhouseSittingItem>()->Object();
    const vec3 place = seat.Get<engine::Collider2D>().WorldBounds().Centre();
    LookAt(place);

    animal.PickUp();
    animal.Object().SetPosition(place - vec3(0, 0.5f, 0));
    auto& star = engine::Instantiate(engine::Templates::Load("dollhouse/star")).Get<RoomRewardStar>();
    star.Object().SetPosition(place);
    star.AppearOnTheGround(*RewardStarManager::Instance, place);
    RunFor(0.3);
    EXPECT_EQ(TakerAt(place), &star.Object());
    star.Object().DestroyNow();
    EXPECT_EQ(TakerAt(place), &animal.Object());
    animal.Object().SetActive(false);
    EXPECT_EQ(TakerAt(place), &seat);
    constexpr vec3 LAWN{-2, -6.2f, 0};
    LookAt(LAWN);
    EXPECT_EQ(TakerAt(LAWN), nullptr);

    DollhouseRoom& locked = Room(DollhouseRoomType::Kitchen);
    const vec3 corner = locked.Object().ToWorld({-1.6f, 0.6f, 0});
    LookAt(corner);
    auto& egg = engine::Instantiate(engine::Templates::Load("dollhouse/egg")).Get<DollhouseEgg>();
    egg.Object().SetPosition(corner - vec3(0, 0.5f, 0));
    egg.EnableInteraction(true);
    EXPECT_EQ(TakerAt(corner), &egg.Object());
    egg.Object().DestroyNow();
    EXPECT_EQ(TakerAt(corner), &locked.Object());
}

TEST_F(FingersInTheHouse, MoveTheCameraOnceATapSlidesAway) {
    Enter(1);
    Animals().front()->Object().SetActive(false);
    const SceneObject& seat = engine::Scenes::Find<DollhouseSittingItem>()->Object();
    const vec3 place = seat.Get<engine::Collider2D>().WorldBounds().Centre();
    LookAt(place);
    const vec2 pixel(ToScreen(place));
    Touches::Press(1, pixel);
    RunFrames(1);
    const auto touch = TouchControls::Instance->ActiveTouches.at(1);
    for (const float way : {25, 26}) {
        Touches::Move(1, pixel + vec2(way, 0));
        RunFrames(1);
        EXPECT_EQ(touch->Type, way > 25 ? Quillory::TouchInput::TOUCH_TYPE::SCROLL
                                        : Quillory::TouchInput::TOUCH_TYPE::CLICK);
    }
    const float before = Camera().GetCamera().Object().Position().x;
    Touches::Move(1, pixel + vec2(200, 0));
    RunFor(0.3);
    EXPECT_LT(Camera().GetCamera().Object().Position().x, before);
}

TEST_F(FingersInTheHouse, FindSomethingThatAnswersInEveryRoom) {
    Enter(1);
    Animals().front()->Object().SetActive(false);
    for (const RoomModel* model : house->UnlockedRooms()) {
        const auto& room = static_cast<const DollhouseRoom&>(*model);
        int props = 0;
        for (const auto* area : room.Object().FindAllInChildren<engine::Collider2D>()) {
            SceneObject& thing = area->Object();
            if (!thing.Find<ClickableBackgroundItemBase>() && !thing.Find<DraggableBackgroundItemBase>())
                continue;
            LookAt(area->WorldBounds().Centre());
            const SceneObject* taker = TakerAt(area->WorldBounds().Centre());
            EXPECT_TRUE(taker == &thing || (taker && taker->IsBelow(thing))) << thing.Path();
            ++props;
        }
        EXPECT_GE(props, 2) << room.Object().name;
    }
}

TEST_F(FingersInTheHouse, LeaveTheCameraAloneWhileOneOfThemHoldsAnAnimal) {
    Enter(1);
    constexpr vec3 SKY{-10, 6, 0};
    LookAt(SKY);
    const vec3 before = Camera().GetCamera().Object().Position();
    const vec2 middle = vec2(engine::Screen::Size()) / 2.0f;
    const auto pinch = [&] {
        for (int i = 0; i < 30; ++i) {
            Touches::Move(1, middle + vec2(50 + 5 * i, 0));
            Touches::Move(2, middle - vec2(50 + 5 * i, 0));
            RunFrames(1);
        }
        Touches::Release(1);
        Touches::Release(2);
        RunFrames(3);
    };
    DollhouseAnimal& animal = *Animals().front();
    animal.PickUp();
    animal.Object().SetPosition(Camera().ScreenToWorldPoint(vec3(middle + vec2(50, -20), 0)));
    Touches::Press(1, middle + vec2(50, 0));
    RunFrames(1);
    ASSERT_EQ(animal.CurrentState(), AnimalState::Drag);
    Touches::Press(2, middle - vec2(50, 0));
    pinch();
    EXPECT_EQ(Camera().GetCamera().Object().Position(), before);

    animal.Object().SetActive(false);
    Touches::Press(1, middle + vec2(50, 0));
    Touches::Press(2, middle - vec2(50, 0));
    RunFrames(1);
    pinch();
    EXPECT_LT(Camera().ZoomFraction(), 0.25f) << "both are free";
}

}
