#pragma once

namespace Tessary::Avatar {

/// Whom the child plays. Saved by name.
enum class AvatarType { Undefined, Boy, Girl };

}
