#pragma once
#include "tessary/Tessary.h"

namespace engine {
class AudioClip;
}

namespace Tessary::Start {

/// The name of the game, which falls into place letter by letter.
class TitleLogo : public Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    Routine DropLetters();

    std::vector<Ref<SceneObject>> letters;
    /// One for each letter.
    std::vector<Asset<engine::AudioClip>> landings;
};

}
