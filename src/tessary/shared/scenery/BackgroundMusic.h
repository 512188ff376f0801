#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Shared {

/// Gives its scene music.
class BackgroundMusic : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnStart() override;

private:
    Asset<engine::AudioClip> clip;
};

}
