#pragma once

namespace Tessary {

/// Whom the child plays. Saved by its number.
enum class AvatarType { Undefined, Boy, Girl };

}
