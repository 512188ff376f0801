#include "engine/animation/ClipTarget.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/routines/Tween.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Image.h"

namespace engine {

namespace {

vec3 PlaceOf(const SceneObject& object) {
    return object.HasRect() ? vec3(object.Placement().anchoredPosition, 0) : object.LocalPosition();
}

void SetPlace(SceneObject& object, vec3 place) {
    if (object.HasRect()) {
        object.SetAnchoredPosition(vec2(place));
    } else {
        object.SetLocalPosition(place);
    }
}

Asset<Sprite> PictureOf(const SceneObject& object) {
    if (const auto* renderer = object.Find<SpriteRenderer>()) return renderer->sprite;
    if (const auto* image = object.Find<Image>()) return image->GetSprite();
    return {};
}

void SetPicture(const SceneObject& object, const Asset<Sprite>& sprite) {
    if (auto* renderer = object.Find<SpriteRenderer>()) renderer->sprite = sprite;
    if (auto* image = object.Find<Image>()) image->SetSprite(sprite);
}

}

void ClipPose::Add(const ClipPart& part, float time) {
    if (!part.move.IsEmpty()) {
        move = part.move.At(time);
        animated |= Moved;
    }
    if (!part.degrees.IsEmpty()) {
        degrees = part.degrees.At(time);
        animated |= Turned;
    }
    if (!part.scale.IsEmpty()) {
        scale = part.scale.At(time);
        animated |= Scaled;
    }
    if (!part.tint.IsEmpty()) {
        tint = part.tint.At(time);
        animated |= Tinted;
    }
    if (const bool* switched = part.active.At(time)) {
        isActive = switched;
        animated |= Switched;
    }
    if (const auto* picture = part.sprite.At(time)) {
        sprite = picture;
        animated |= Pictured;
    }
}

void ClipPose::BlendFrom(const ClipPose& before, float share) {
    move = Mix(before.move, move, share);
    degrees = Mix(before.degrees, degrees, share);
    scale = Mix(before.scale, scale, share);
    tint = Mix(before.tint, tint, share);
    animated |= before.animated & (Moved | Turned | Scaled | Tinted);
}

ClipTarget::ClipTarget(SceneObject* animatedObject) : object(animatedObject) {
    if (!animatedObject) return;
    position = PlaceOf(*animatedObject);
    rotation = animatedObject->LocalRotation();
    scale = animatedObject->LocalScale();
    if (const auto* tintable = animatedObject->Find<Tintable>()) color = tintable->GetColor();
    isActive = animatedObject->IsActive();
    sprite = PictureOf(*animatedObject);
}

void ClipTarget::Apply(const ClipPose& pose) {
    const int touched = pose.animated | animated;
    animated = pose.animated;
    SceneObject* target = object.Get();
    if (!target || !touched) return;
    if (touched & ClipPose::Moved) SetPlace(*target, position + vec3(pose.move, 0));
    if (touched & ClipPose::Turned) target->SetLocalRotation(rotation * FromAngles({0, 0, pose.degrees}));
    if (touched & ClipPose::Scaled) target->SetLocalScale(scale * vec3(pose.scale, 1));
    if (touched & ClipPose::Pictured) SetPicture(*target, pose.sprite ? *pose.sprite : sprite);
    if (touched & ClipPose::Tinted)
        if (auto* tintable = target->Find<Tintable>()) tintable->SetColor(color * pose.tint);
    if (touched & ClipPose::Switched) target->SetActive(pose.isActive ? *pose.isActive : isActive);
}

}
