#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Shared {

/// A place that lives without the child, such as the dollhouse. What sounds below it is softer than anything
/// else, unless a finger caused it, and only some of it is heard at all: the child hears its own touch above
/// everything.
class LivelyPlace : public Component {
public:
    /// The factor for a sound that begins there now.
    static float VolumeOf(const SceneObject& source, bool isLoop);

    void Fields(engine::FieldVisitor& field) override;

private:
    bool IsCrowded();

    // Of what nobody touched: how loud it is, and how many short sounds may begin in a second.
    float volume = 0.32f;
    int perSecond = 1;

    std::vector<double> begun;
};

}
