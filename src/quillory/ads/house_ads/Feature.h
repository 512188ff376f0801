#pragma once
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/sound/Mixer.h"
#include "quillory/ads/house_ads/Catalogue.h"

namespace HouseAds {

/// What an ad shows inside its frame. It moves by itself, as the frames of the game stand still.
class Feature {
public:
    static std::unique_ptr<Feature> Of(const Creative& creative);
    virtual ~Feature() = default;

    /// Fills `place`, which covers the screen.
    virtual void Build(engine::SceneObject& place) = 0;
    virtual void Advance(double /*seconds*/) {}
    virtual void OnTap(engine::SceneObject& /*element*/) {}

    /// What has to be watched or done, and how much of it is left: seconds, or things to find. Nothing is
    /// left when it is over.
    virtual double Total() const = 0;
    virtual double Left() const = 0;

    virtual std::vector<engine::HeardSound> Sound() const { return {}; }
    /// Why it cannot be shown; empty while all is well.
    virtual std::string Failure() const { return {}; }
};

}
