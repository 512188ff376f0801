#pragma once
#include "quillory/Quillory.h"

namespace Quillory {

/// Carries the console's field for one line.
class Input : public engine::Component {
public:
    void SetActive(bool active) { Object().SetActive(active); }
};

}
