#pragma once
#include "quillory/base/versions/PackageVersion.h"

namespace Quillory {

class QuilPulsePackageVersions : public IOnPackageVersionAdd {
public:
    void OnPackageVersionAdd() override;

    // The first two numbers of the package's version, for every event.
    static int GetMajorVersion();
    static int GetMinorVersion();
};

}
