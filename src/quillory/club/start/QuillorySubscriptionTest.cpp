#include "quillory/base/devtools/integration_tests/IntegrationTest.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

namespace {

/// Whether the club is part of the app and has its configuration.
class QuillorySubscriptionTest : public IntegrationTest {
public:
    QuillorySubscriptionTest() {
        name = "Subscription";
        needed_scripting_symbols = {"GEN_SUBSCRIPTION"};
    }

protected:
    Result CheckIfScriptingSymbolsWereAdded() override {
        scripting_define_symbols = {"GEN_SUBSCRIPTION"};
        return Result::Succeeded;
    }
    Result CheckIfConfigsWereLoaded() override {
        return SubscriptionDataConfig::isLoaded ? Result::Succeeded : Result::Failed;
    }
};

const RegisteredClass<IntegrationTest, QuillorySubscriptionTest> registered{
    "Quillory.Subscription.QuillorySubscriptionTest"};

}

}
