#include "engine/settings/Settings.h"
#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

std::optional<engine::DateTime> Released(int year, int month, int day) {
    return engine::DateTime::From({year, month, day}, engine::DateTime::Kind::Unspecified);
}

class QuilloryBasePackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const PackageVersion versions[] = {{"Quillory Base", "2.1.32", Released(2025, 4, 29)}};
        DebugConsole::AddSDKVersion(versions);
    }
};

/// The wrapper of the phone's own analytics, and the libraries that the build puts under it.
class FirebaseCorePackageVersions : public IOnPackageVersionAdd {
    void OnPackageVersionAdd() override {
        static const std::vector<PackageVersion> versions = [] {
            std::vector<PackageVersion> all{
                {"Quillory Mobile Analytics Core", "2.2.0", Released(2025, 3, 5)}};
            for (const std::string& library : engine::Settings::Texts("mobile_analytics_libraries")) {
                const std::size_t blank = std::min(library.rfind(' '), library.size());
                all.push_back(
                    {library.substr(0, blank), library.substr(std::min(blank + 1, library.size())), {}});
            }
            return all;
        }();
        DebugConsole::AddSDKVersion(versions);
    }
};

const RegisteredClass<IOnPackageVersionAdd, QuilloryBasePackageVersions> base{
    "Quillory.QuilloryBasePackageVersions"};
const RegisteredClass<IOnPackageVersionAdd, FirebaseCorePackageVersions> analytics{
    "Quillory.FirebaseCorePackageVersions"};

}

}
