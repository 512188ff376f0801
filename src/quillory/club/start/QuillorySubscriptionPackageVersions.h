#pragma once
#include <span>
#include <string>

#include "quillory/base/versions/PackageVersion.h"

namespace Quillory::Subscription {

/// What the club is made of, for the developers' console and the club's server.
class QuillorySubscriptionPackageVersions : public IOnPackageVersionAdd {
public:
    void OnPackageVersionAdd() override;
    /// The club's own, such as "3.1.39".
    static const std::string& GetPackageVersion();

private:
    static std::span<const PackageVersion> packageVersions();
};

}
