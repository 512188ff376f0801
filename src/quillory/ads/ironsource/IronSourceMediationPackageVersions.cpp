#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

class IronSourceMediationPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory IronSourceMediation", "2.1.1",
             engine::DateTime::From({2025, 3, 26}, engine::DateTime::Kind::Unspecified)},
            {"Mediation SDK", "8.7.0", {}},
            {"First mediated network", "23.6.0", {}},
            {"Second mediated network", "4.14.1", {}},
            {"Third mediated network", "7.4.3", {}},
            {"Adapter of the first network", "4.3.49", {}},
            {"Adapter of the second network", "4.3.52", {}},
            {"Adapter of the third network", "4.3.29", {}},
        };
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, IronSourceMediationPackageVersions> registered{
    "Quillory.IronSourceMediationPackageVersions"};

}

}
