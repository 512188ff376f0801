#include <stdexcept>

#include "engine/time/Time.h"
#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

namespace Quillory {

namespace {

/// Shows all that the framework can tell: first it throws, then it fails, at last it passes.
class DummyTest : public IntegrationTest {
public:
    DummyTest() {
        name = "Dummy Test";
        needed_scripting_symbols = scripting_define_symbols = {"GEN_DEBUG"};
    }

protected:
    Result CheckIfPackagesWereAdded() override {
        if (engine::Time::Now() < 10) throw std::runtime_error("Test exception");
        return Result::Succeeded;
    }
    Result CheckIfConfigsWereLoaded() override {
        network_ids = {"WUVEZ AAH!"};
        return Result::Succeeded;
    }
    Result CheckIfPackagesInitialised() override {
        return engine::Time::Now() > 25 ? Result::Succeeded : Result::Failed;
    }
};

const RegisteredClass<IntegrationTest, DummyTest> registered{"Quillory.DummyTest"};

}

}
