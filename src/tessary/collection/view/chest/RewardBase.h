#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// Something that leaps out of the reward chest and flies to its place in an arc.
class RewardBase : public Component {
public:
    /// To a point in the world, after `delay` seconds. Calls back when it has arrived.
    void FlyToPosition(vec3 target, float delay, Action onComplete);
    /// So many times as fast, also while it waits.
    void SetPace(float newPace) { pace = newPace; }

    /// Whether it has a back, which it shows first, and a front.
    virtual bool CanBeFlipped() const = 0;
    virtual void Enable() { Object().SetActive(true); }
    virtual void Disable() { Object().SetActive(false); }
    /// As it was before its first flight.
    virtual void Reset();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override;
    virtual void OnStartFlight() {}
    virtual void OnStopFlight() {}
    /// `t` is the share of the way.
    virtual void SetPosition(vec3 start, vec3 target, float height, float arcAngle, float t);
    virtual void SetScale(float scale, float t);
    virtual void SwapToFrontSprite() = 0;
    virtual void SwapToBackSprite() = 0;

private:
    Routine Fly(vec3 target, float delay, Action onComplete);
    Routine Flip();

    float targetScale = 1;
    /// Shares of the way in a second.
    float flightSpeed = 1;
    float flightParabolaHeight = 0;
    /// The share of the way after which it turns over.
    float flipProgressRequired = 0.3f;
    float flipDuration = 0.2f;
    /// The arc leans to one side or, where a number between these two is negative, to the other.
    vec2 angleMultiplierMinMax{-1, 1};
    float angle = 90;

    float pace = 1;
    bool isFlipped = false;
};

}
