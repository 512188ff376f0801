#include "quillory/club/texts/ShowBeginning.h"

#include "engine/text/Utf8.h"
#include "engine/ui/Label.h"

namespace Quillory::Subscription {

void ShowBeginning(engine::Label& label, const std::string& text) {
    label.SetText(text);
    const float room = label.Object().LocalRect().size.x;
    for (std::size_t length = engine::Utf16Length(text); length > 0 && label.PreferredLength(0) > room;)
        label.SetText(std::string(engine::CutUtf16(text, --length)) + "…");
}

}
