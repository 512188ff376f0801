// What the developers' console tells of the ad networks' packages.
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

std::optional<engine::DateTime> Released(int year, int month, int day) {
    return engine::DateTime::From({year, month, day}, engine::DateTime::Kind::Unspecified);
}

class AdNetworkVersions : public IOnPackageVersionAdd {
public:
    explicit AdNetworkVersions(std::vector<PackageVersion> versions) : versions(std::move(versions)) {}
    void OnPackageVersionAdd() override { DebugConsole::AddSDKVersion(versions); }

private:
    std::vector<PackageVersion> versions;
};

struct QuilAdsPackageVersions : AdNetworkVersions {
    QuilAdsPackageVersions()
        : AdNetworkVersions({{"Quillory QuilAds", "2.1.6", Released(2025, 4, 8)},
                             {"Google Exoplayer SDK", "2.12.1", {}},
                             {"Android GIF Drawable", "1.2.24", {}}}) {}
};
struct KidozPackageVersions : AdNetworkVersions {
    KidozPackageVersions()
        : AdNetworkVersions({{"Quillory Kidoz", "2.1.0", Released(2025, 3, 5)},
                             {"Children's network SDK", "9.1.2", {}},
                             {"Event bus", "3.3.1", {}}}) {}
};
struct SuperAwesomePackageVersions : AdNetworkVersions {
    SuperAwesomePackageVersions()
        : AdNetworkVersions({{"Quillory SuperAwesome", "2.1.0", Released(2025, 3, 5)},
                             {"SuperAwesome SDK for the engine", "9.3.5", {}},
                             {"SuperAwesome SDK for Android", "9.3.2", {}}}) {}
};
struct IronSourceMediationPackageVersions : AdNetworkVersions {
    IronSourceMediationPackageVersions()
        : AdNetworkVersions({{"Quillory IronSourceMediation", "2.1.1", Released(2025, 3, 26)},
                             {"Mediation SDK", "8.7.0", {}},
                             {"First mediated network", "23.6.0", {}},
                             {"Second mediated network", "4.14.1", {}},
                             {"Third mediated network", "7.4.3", {}},
                             {"Adapter of the first network", "4.3.49", {}},
                             {"Adapter of the second network", "4.3.52", {}},
                             {"Adapter of the third network", "4.3.29", {}}}) {}
};

template <class T>
using Registered = RegisteredClass<IOnPackageVersionAdd, T>;
const Registered<QuilAdsPackageVersions> quilAds{"Quillory.Ads.QuilAdsPackageVersions"};
const Registered<KidozPackageVersions> kidoz{"Quillory.KidozPackageVersions"};
const Registered<SuperAwesomePackageVersions> superAwesome{"Quillory.SuperAwesomePackageVersions"};
const Registered<IronSourceMediationPackageVersions> mediation{"Quillory.IronSourceMediationPackageVersions"};

}

}
