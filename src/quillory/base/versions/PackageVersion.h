#pragma once
#include <optional>
#include <string>

#include "engine/text/DateTime.h"

namespace Quillory {

/// One package or outside SDK that was built into the app. Outside SDKs have no date.
struct PackageVersion {
    std::string name;
    std::string version;
    std::optional<engine::DateTime> date;

    /// "Quillory Base: 2.1.32 April 29, 2025".
    std::string ToString() const;
    /// "April 29, 2025", empty without a date.
    std::string GetFormattedDate() const;
    /// "QuilloryAds" is "Quillory Ads Package".
    std::string GetFormattedName() const;
};

/// Reports the versions of one package. A concrete one registers itself:
/// `const RegisteredClass<IOnPackageVersionAdd, QuilAdsPackageVersions>
/// registered{"Quillory.QuilAdsPackageVersions"};`
class IOnPackageVersionAdd {
public:
    virtual ~IOnPackageVersionAdd() = default;
    /// Hands the package's records to `DebugConsole::AddSDKVersion`.
    virtual void OnPackageVersionAdd() = 0;
};

class PackageVersions {
public:
    /// Lets every package of the program report its versions, once each.
    static void Init();
};

}
