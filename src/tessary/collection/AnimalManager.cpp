#include "tessary/collection/AnimalManager.h"

namespace Tessary::Collection {

namespace {
const engine::Registered<AnimalManager> registered{"AnimalManager"};
}

}
