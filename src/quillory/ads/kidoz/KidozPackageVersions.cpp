#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

class KidozPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory Kidoz", "2.1.0",
             engine::DateTime::From({2025, 3, 5}, engine::DateTime::Kind::Unspecified)},
            {"Children's network SDK", "9.1.2", {}},
            {"Event bus", "3.3.1", {}},
        };
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, KidozPackageVersions> registered{"Quillory.KidozPackageVersions"};

}

}
