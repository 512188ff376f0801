#pragma once
#include "tessary/Tessary.h"

namespace Tessary::Collection {

/// How kaps look.
class KapVisualsController : public Component {};

}
