#include "quillory/base/versions/PackageVersion.h"

#include <gmock/gmock.h>

#include "quillory/base/versions/ClassRegistry.h"

using namespace Quillory;

namespace {

int reports = 0;

class TestPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override { ++reports; }
};
const RegisteredClass<IOnPackageVersionAdd, TestPackageVersions> registered{"Test.TestPackageVersions"};

}

TEST(PackageVersions, PrintTheirNameVersionAndDate) {
    const PackageVersion package{"QuilloryAdsPackage", "2.1.32",
                                 engine::DateTime::From({2025, 5, 5}, engine::DateTime::Kind::Unspecified)};
    EXPECT_EQ(package.ToString(), "QuilloryAdsPackage: 2.1.32 May 05, 2025");
    EXPECT_EQ(package.GetFormattedName(), "Quillory Ads  Package");
    EXPECT_EQ((PackageVersion{"SDK", "12"}).ToString(), "SDK: 12 ");
}

TEST(PackageVersions, EveryPackageReportsOnce) {
    PackageVersions::Init();
    EXPECT_EQ(reports, 1);
    EXPECT_TRUE(ClassRegistry<IOnPackageVersionAdd>::Create("Test.TestPackageVersions"));
    EXPECT_FALSE(ClassRegistry<IOnPackageVersionAdd>::Create("Test.Unknown"));
}
