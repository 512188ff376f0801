#include "quillory/base/devtools/integration_tests/IntegrationTest.h"
#include "tessary/start/BuildScenes.h"

namespace Tessary::Start {

namespace {

/// The publisher's intro has to be the first thing that a player sees.
class QuilloryIntroTest : public Quillory::IntegrationTest {
public:
    QuilloryIntroTest() { name = "Quillory Intro Spine v4.2"; }

protected:
    Result CheckIfPackagesWereAdded() override {
        return BuildScenes[0] == std::string_view("Quillory_Intro") ? Result::Succeeded : Result::Failed;
    }
};

const Quillory::RegisteredClass<Quillory::IntegrationTest, QuilloryIntroTest> registered{
    "Quillory.QuilloryIntroTest"};

}

}
