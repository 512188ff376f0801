#pragma once
#include <string>

#include "tessary/collection/view/chest/RewardBase.h"

namespace engine {
class AudioClip;
class Image;
class Sprite;
}

namespace Tessary::Collection {

class KapVisualsUI;

/// A piece of an animal. On the way it turns over and shows whose it is.
class RewardKap : public RewardBase {
public:
    void Initialize(const std::string& animalKey);
    /// The animal's full key.
    const std::string& RewardKey() const { return rewardKey; }

    bool CanBeFlipped() const override { return true; }

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStartFlight() override;
    /// Grows from nothing.
    void SetScale(float scale, float t) override;
    void SwapToFrontSprite() override { ShowFront(true); }
    void SwapToBackSprite() override { ShowFront(false); }

private:
    void ShowFront(bool isFront);

    Ref<engine::Image> renderer;
    Asset<engine::Sprite> backSprite;
    Ref<KapVisualsUI> frontSide;
    float frontSideScale = 1;
    Asset<engine::AudioClip> leapSfx;

    std::string rewardKey;
};

}
