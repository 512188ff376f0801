#include "tessary/avatar/AvatarPortrait.h"

#include "engine/ui/Image.h"
#include "tessary/avatar/AvatarData.h"

namespace Tessary::Avatar {

namespace {
const engine::Registered<AvatarPortrait> registered{"AvatarPortrait"};
}

void AvatarPortrait::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("image", image);
    field("boy", boy);
    field("girl", girl);
}

void AvatarPortrait::OnEnable() {
    AvatarType chosen{};
    AvatarData::TryGetAvatarType(chosen);
    image->SetSprite(chosen == AvatarType::Boy ? boy : girl);
}

}
