#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

class SuperAwesomePackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory SuperAwesome", "2.1.0",
             engine::DateTime::From({2025, 3, 5}, engine::DateTime::Kind::Unspecified)},
            {"SuperAwesome SDK for the engine", "9.3.5", {}},
            {"SuperAwesome SDK for Android", "9.3.2", {}},
        };
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, SuperAwesomePackageVersions> registered{
    "Quillory.SuperAwesomePackageVersions"};

}

}
