#include "engine/text/Numbers.h"
#include "engine/text/Split.h"
#include "quillory/analytics/versions/QuilPulsePackageVersions.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

std::optional<engine::DateTime> Released(int year, int month, int day) {
    return engine::DateTime::From({year, month, day}, engine::DateTime::Kind::Unspecified);
}

const PackageVersion& QuilPulseVersion() {
    static const PackageVersion version{"Quillory QuilPulse", "2.1.5", Released(2025, 4, 4)};
    return version;
}

int VersionPart(std::size_t index) {
    return engine::ReadInteger<int>(engine::Split(QuilPulseVersion().version, '.')[index]).value_or(0);
}

class FirebaseAnalyticsPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {
            {"Quillory Mobile Analytics", "2.2.0", Released(2025, 3, 5)},
            {"Mobile Analytics SDK", "12.5.0", {}}};
        DebugConsole::AddSDKVersion(versions);
    }
};

class SingularPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {{"Quillory Attribution", "2.1.4", Released(2025, 3, 31)},
                                                  {"Attribution Engine Plug-in", "5.3.0-KIDS", {}},
                                                  {"Attribution SDK", "12.6.1", {}}};
        DebugConsole::AddSDKVersion(versions);
    }
};

class ISAdsQualitySdkPackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {{"Quillory Ad Quality", "2.1.0", Released(2025, 3, 5)},
                                                  {"Ad Quality SDK", "7.22.1", {}},
                                                  {"Ad Quality Engine Plug-in", "7.22.0", {}}};
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, QuilPulsePackageVersions> quilPulse{
    "Quillory.QuilPulsePackageVersions"};
const RegisteredClass<IOnPackageVersionAdd, FirebaseAnalyticsPackageVersions> mobileAnalytics{
    "Quillory.FirebaseAnalyticsPackageVersions"};
const RegisteredClass<IOnPackageVersionAdd, SingularPackageVersions> attribution{
    "Quillory.SingularPackageVersions"};
const RegisteredClass<IOnPackageVersionAdd, ISAdsQualitySdkPackageVersions> adQuality{
    "Quillory.ISAdsQualitySdkPackageVersions"};

}

void QuilPulsePackageVersions::OnPackageVersionAdd() {
    DebugConsole::AddSDKVersion({&QuilPulseVersion(), 1});
}

int QuilPulsePackageVersions::GetMajorVersion() {
    return VersionPart(0);
}

int QuilPulsePackageVersions::GetMinorVersion() {
    return VersionPart(1);
}

}
