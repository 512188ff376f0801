#pragma once
#include <memory>
#include <vector>

#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

namespace Quillory {

/// The base library's own tests, which run whenever there is a list of tests at all: whether the packages
/// suit the publishing account, the ads and their places, the advertising id, and the version of the system.
std::vector<std::unique_ptr<IntegrationTest>> BaseIntegrationTests();

}
