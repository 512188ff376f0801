#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory::Ads {

namespace {

class QuilAdsPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory QuilAds", "2.1.6",
             engine::DateTime::From({2025, 4, 8}, engine::DateTime::Kind::Unspecified)},
            {"Google Exoplayer SDK", "2.12.1", {}},
            {"Android GIF Drawable", "1.2.24", {}},
        };
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, QuilAdsPackageVersions> registered{
    "Quillory.Ads.QuilAdsPackageVersions"};

}

}
