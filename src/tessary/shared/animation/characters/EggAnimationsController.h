#pragma once
#include <memory>
#include <optional>

#include "tessary/shared/animation/SpineAnimationsController.h"
#include "tessary/shared/world/AnimalSpeciesType.h"

namespace engine {
class Skin;
}

namespace Tessary::Shared {

/// An egg that looks like the animal in it and cracks a little more with each tap.
class EggAnimationsController : public Component {
public:
    void Init(AnimalSpeciesType species, const Asset<engine::Sprite>& eggSprite);
    /// Without a crack, until the next `Init`.
    void Reset();

    /// The next crack, and after the last one the moment when the animal comes out. False once that has been.
    bool TryHatch();
    bool IsFirstHatchingStep() const { return currentHatchingStep == 0; }
    bool IsHatchingComplete() const {
        return static_cast<int>(crackAttachments.size()) < currentHatchingStep;
    }

    void PlayIdleAnimation();
    void PlayCrackAnimation(Action callback);
    /// An empty name shows no crack.
    void SetEggCrack(const std::string& attachmentName);

    const std::string& GetEggSkinName(AnimalSpeciesType species) const;
    /// The skin with another picture in the place of the egg's. Nothing, and no change, when the rig lacks
    /// either.
    std::shared_ptr<const engine::Skin> SetEggSkin(const std::string& skinName,
                                                   const std::string& attachmentName,
                                                   const Asset<engine::Sprite>& sprite);
    /// The same for any egg.
    static std::shared_ptr<const engine::Skin> MakeEggSkin(const engine::SkeletonData& rig,
                                                           const std::string& skinName,
                                                           const std::string& attachmentName,
                                                           const Asset<engine::Sprite>& sprite,
                                                           const Asset<engine::Material>& material);

    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SkeletonRenderer> skeletonAnimation;
    Asset<engine::Material> sourceMaterial;
    std::string idleAnim;
    std::string crackAnim;
    std::string defaultEggSkinName;
    std::string roundEggSkinName;
    /// The attachment that is the egg's picture.
    std::string eggSlotName;
    std::string crackSlotName;
    /// From the first crack to the last.
    std::vector<std::string> crackAttachments;

    std::optional<SpineAnimationsController> animController;
    int currentHatchingStep = 0;
};

}
