#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// A part of the screen, invisible and open to touches, that counts the taps on it. One that goes elsewhere
/// begins the count anew.
class ActionButton : public engine::Component {
public:
    static inline int actions_couted = 0;
    static void Reset() { actions_couted = 0; }

protected:
    void OnStart() override { Reset(); }
    void OnUpdate() override;
};

}
