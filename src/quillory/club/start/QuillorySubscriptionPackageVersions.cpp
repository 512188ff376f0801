#include "quillory/club/start/QuillorySubscriptionPackageVersions.h"

#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"
#include "quillory/club/config/ClubVersion.h"

namespace Quillory::Subscription {

namespace {
const RegisteredClass<IOnPackageVersionAdd, QuillorySubscriptionPackageVersions> registered{
    "Quillory.Subscription.QuillorySubscriptionPackageVersions"};
}

std::span<const PackageVersion> QuillorySubscriptionPackageVersions::packageVersions() {
    static const PackageVersion versions[] = {
        {"Quillory Subscription", CLUB_VERSION,
         engine::DateTime::From({2025, 5, 7}, engine::DateTime::Kind::Unspecified)},
        {"Google Play Services", "18.0.0", {}}};
    return versions;
}

void QuillorySubscriptionPackageVersions::OnPackageVersionAdd() {
    DebugConsole::AddSDKVersion(packageVersions());
}

const std::string& QuillorySubscriptionPackageVersions::GetPackageVersion() {
    return packageVersions().front().version;
}

}
