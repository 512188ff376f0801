#include "tessary/collection/KapVisualsController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<KapVisualsController> registered{"KapVisualsController"};
}

}
