#include "tessary/collection/coins/CoinsController.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<CoinsController> registered{"CoinsController"};
}

}
