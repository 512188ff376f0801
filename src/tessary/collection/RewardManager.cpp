#include "tessary/collection/RewardManager.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<RewardManager> registered{"RewardManager"};
}

}
