#include "engine/native/Native.h"
#include "engine/objects/ClassInfo.h"
#include "quillory/analytics/attribution/AttributionSdk.h"
#include "quillory/analytics/attribution/SingularWrapper.h"
#include "quillory/analytics/mobile/FirebaseWrapper.h"
#include "quillory/analytics/service/QuilPulseWrapper.h"
#include "quillory/base/ad_quality/ISAdsQualitySdkWrapper.h"
#include "quillory/base/config/AppConfig.h"
#include "quillory/base/devtools/integration_tests/IntegrationTest.h"

namespace Quillory {

namespace {

/// A package with one build symbol, which is defined wherever the package is.
class PackageTest : public IntegrationTest {
protected:
    PackageTest(const char* title, const char* symbol) {
        name = title;
        needed_scripting_symbols = {symbol};
    }
    Result CheckIfScriptingSymbolsWereAdded() override {
        scripting_define_symbols = needed_scripting_symbols;
        return Result::Succeeded;
    }
    static Result SucceededIf(bool isSo) { return isSo ? Result::Succeeded : Result::Failed; }
    /// A component of ours and the class of the SDK below it.
    static Result SucceededIfPresent(std::string_view component, std::string_view sdk) {
        return SucceededIf(engine::ClassInfo::Find(component) && engine::Native::Has(sdk));
    }
};

class QuilPulseTest : public PackageTest {
public:
    QuilPulseTest() : PackageTest("QuilPulse", "GEN_QUIL_PULSE") {}
    Result CheckIfPackagesInitialised() override {
        return SucceededIf(QuilPulsePackage::QuilPulseWrapper::IsInitialized());
    }
};

class FirebaseAnalyticsTest : public PackageTest {
public:
    FirebaseAnalyticsTest() : PackageTest("Mobile Analytics", "GEN_FIREBASE_ANALYTICS") {}
    Result CheckIfPackagesWereAdded() override {
        return SucceededIfPresent("FirebaseWrapper", "MobileAnalytics");
    }
    Result CheckIfPackagesInitialised() override { return SucceededIf(FirebaseWrapper::is_initialized()); }
};

class ISAdsQualitySdkTest : public PackageTest {
public:
    ISAdsQualitySdkTest() : PackageTest("Ad Quality", "GEN_IS_ADS_QUALITY_SDK") {}
    Result CheckIfPackagesWereAdded() override {
        return SucceededIf(engine::Native::Has("com.adquality.sdk.Configuration"));
    }
    Result CheckIfConfigsWereLoaded() override {
        const std::string key = AppConfig::settings ? AppConfig::settings->soomla_app_key : "";
        if (!key.empty()) network_ids.push_back(key);
        return SucceededIf(!key.empty());
    }
    Result CheckIfPackagesInitialised() override {
        return SucceededIf(ISAdsQualitySdkWrapper::is_initialized());
    }
};

class SingularTest : public PackageTest {
public:
    SingularTest() : PackageTest("Attribution", "GEN_SINGULAR") {}
    Result CheckIfPackagesWereAdded() override {
        return SucceededIfPresent("SingularWrapper", "com.attribution.Sdk");
    }
    /// The key may be seen, the secret only has to be there.
    Result CheckIfConfigsWereLoaded() override {
        const Ref<AttributionSdk> sdk = AttributionSdk::instance;
        if (!sdk || !sdk->HasKeys()) return Result::Failed;
        network_ids.push_back(sdk->ApiKey());
        return Result::Succeeded;
    }
    Result CheckIfPackagesInitialised() override { return SucceededIf(SingularWrapper::is_initialized()); }

    Report TestIntegration() override {
        Report report = PackageTest::TestIntegration();
        const Result account = SucceededIf(AppConfig::account >= AppConfig::ACCOUNT_QUILLORY &&
                                           AppConfig::account <= AppConfig::ACCOUNT_CORVALLO);
        report.push_back({"Package added to " + AccountName() + " game", account});
        const bool isWell = report.front().result == Result::Succeeded && account == Result::Succeeded;
        report.front().result = SucceededIf(isWell);
        return report;
    }

private:
    static std::string AccountName() {
        switch (AppConfig::account) {
            case AppConfig::ACCOUNT_BRAMBLEKIN:
                return "Bramblekin";
            case AppConfig::ACCOUNT_CORVALLO:
                return "Corvallo";
            case AppConfig::ACCOUNT_MARROWIND:
                return "Marrowind";
            default:
                return "Quillory";
        }
    }
};

const RegisteredClass<IntegrationTest, QuilPulseTest> quilPulse{"Quillory.QuilPulseTest"};
const RegisteredClass<IntegrationTest, FirebaseAnalyticsTest> mobileAnalytics{
    "Quillory.FirebaseAnalyticsTest"};
const RegisteredClass<IntegrationTest, SingularTest> attribution{"Quillory.SingularTest"};
const RegisteredClass<IntegrationTest, ISAdsQualitySdkTest> adQuality{"Quillory.ISAdsQualitySdkTest"};

}

}
