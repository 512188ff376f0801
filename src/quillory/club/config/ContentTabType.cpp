#include "quillory/club/config/ContentTabType.h"

#include "engine/text/EnumNames.h"

namespace Quillory::Subscription {

std::string_view NameOf(ContentTabType tab) {
    return tab == ContentTabType::None ? "None" : engine::NameOf(tab);
}

}
