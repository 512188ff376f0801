#include "quillory/ads/house_ads/AdPanel.h"

#include "engine/animation/SkeletonGraphic.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Button.h"

using engine::Ease;
using engine::SceneObject;
using engine::vec2;
using engine::vec3;

namespace HouseAds {

namespace {
const engine::Registered<AdPanel> registered{"HouseAdPanel"};
constexpr float MovingTime = 0.35f;
}

void AdPanel::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("card", card);
    field("face", face);
    field("cross", cross);
}

engine::Ref<AdPanel> AdPanel::Open(const std::string& path, vec2 offset, bool isAnimated) {
    SceneObject& object = Instantiate(engine::Templates::Load(path));
    object.SetPersistent();
    auto& panel = object.Get<AdPanel>();
    SceneObject& card = *panel.card;
    const float pixelsPerUnit = object.Get<engine::Canvas>().ScaleFactor();
    card.SetAnchoredPosition(card.Placement().anchoredPosition - offset / pixelsPerUnit);
    if (isAnimated) {
        card.SetLocalScale(0);
        engine::Tween::Scale(card, vec3(1), MovingTime, {.easing = Ease::OutBack});
    }
    return panel;
}

void AdPanel::OnWake() {
    Listen(face->OnClick, &AdPanel::Greet);
    Listen(cross->OnClick, [this] { OnClose(); });
}

void AdPanel::Greet() {
    if (auto* animal = card->FindInChildren<engine::SkeletonGraphic>()) {
        animal->Animations().Play("Happy_02", 0, false);
        animal->Animations().Queue(animal->initialAnimation, 0, true);
    }
    OnClick();
}

void AdPanel::Close(bool isAnimated) {
    if (!isAnimated) return Object().Destroy();
    engine::Tween::Scale(*card, vec3(0), MovingTime,
                         {.easing = Ease::InBack, .onEnd = {this, [this] { Object().Destroy(); }}});
}

}
