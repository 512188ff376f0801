// The publisher's package that checks assets while an app is built. In the app it only tells that it was
// there.
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

namespace Quillory {

namespace {

class assetvalidationTest : public IntegrationTest {
public:
    assetvalidationTest() { name = "assetvalidation"; }
};

class assetvalidationPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory AssetValidation", "0.0.45",
             engine::DateTime::From({.year = 2025, .month = 4, .day = 23},
                                    engine::DateTime::Kind::Unspecified)}};
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IntegrationTest, assetvalidationTest> test{"Quillory.assetvalidationTest"};
const RegisteredClass<IOnPackageVersionAdd, assetvalidationPackageVersions> versions{
    "Quillory.assetvalidationPackageVersions"};

}

}
