#include "quillory/base/devtools/DebugConsole.h"
#include "quillory/base/versions/ClassRegistry.h"

namespace Tessary::Start {

namespace {

/// The intro comes from the publisher as a package of its own.
class QuilloryIntroSpineV42PackageVersions : public Quillory::IOnPackageVersionAdd {
public:
    void OnPackageVersionAdd() override {
        static const std::vector<Quillory::PackageVersion> versions = {
            {"Quillory Intro Spine V4.2", "1.1.2",
             engine::DateTime::From({.year = 2025, .month = 3, .day = 12},
                                    engine::DateTime::Kind::Unspecified)}};
        Quillory::DebugConsole::AddSDKVersion(versions);
    }
};

const Quillory::RegisteredClass<Quillory::IOnPackageVersionAdd, QuilloryIntroSpineV42PackageVersions>
    registered{"Quillory.QuilloryIntroSpineV42PackageVersions"};

}

}
