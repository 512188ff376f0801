#pragma once
#include <string>

namespace engine {
class Label;
}

namespace Quillory::Subscription {

/// As much of a text as has room in the label's line, with "…" where something is left out.
void ShowBeginning(engine::Label& label, const std::string& text);

}
