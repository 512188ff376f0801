#include "engine/objects/authored/Preparation.h"

#include <fstream>

#include "engine/files/Content.h"
#include "engine/Stage.h"

namespace engine {
namespace {

class Guide : public Component {
public:
    Ref<SceneObject> next;
    std::vector<Ref<SceneObject>> others;
    void Fields(FieldVisitor& field) override {
        field("next", next);
        field("others", others);
    }
};
const Registered<Guide> registered{"Guide"};

class PreparationTest : public Stage {
protected:
    PreparationTest() { std::filesystem::create_directories(folder); }
    ~PreparationTest() override { std::filesystem::remove_all(folder); }

    /// Of a template outside the game's own content, seen from there.
    std::string NameOf(const std::string& file) const {
        return std::filesystem::relative(folder / file, AssetsFolder() / "templates");
    }
    std::string Write(const std::string& file, const std::string& text) const {
        std::ofstream(folder / (file + ".json")) << text;
        return NameOf(file);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("preparation-" + std::to_string(getpid()));
};

TEST_F(PreparationTest, EachStepLoadsOneTemplateAndWhatItNeedsComesFirst) {
    const std::string leaf = Write("leaf", R"({ "name": "Leaf" })");
    const std::string fruit = Write("fruit", R"({ "name": "Fruit" })");
    const std::string twig = Write("twig", R"({ "children": [{ "template": ")" + leaf + R"(" }],
                                                "Guide": { "others": [")" +
                                               fruit + R"("] } })");
    const std::string tree = Write("tree", R"({ "Guide": { "next": ")" + twig + R"(" } })");
    const std::string endless =
        Write("endless", R"({ "children": [{ "template": ")" + NameOf("endless") + R"(" }] })");

    const std::vector<std::string> all{leaf, fruit, twig, tree};
    const auto countLoaded = [&] { return std::ranges::count_if(all, &Templates::IsLoaded); };
    Preparation preparation;
    preparation.AddNeeds(Json::Parse(R"({ "children": [{ "template": ")" + tree + R"(" },
                                          { "template": "no such template" }] })"));
    for (auto before = countLoaded(); preparation.LoadNext(); before = countLoaded()) {
        EXPECT_LE(countLoaded(), before + 1) << "one at a time";
        if (Templates::IsLoaded(twig)) EXPECT_TRUE(Templates::IsLoaded(leaf) && Templates::IsLoaded(fruit));
    }
    EXPECT_EQ(countLoaded(), 4);
    EXPECT_FALSE(Templates::IsLoaded("no such template")) << "who asks for it reports it";

    preparation.AddNeeds(Json::Parse(R"({ "template": ")" + endless + R"(" })"));
    int steps = 0;
    while (preparation.LoadNext() && steps < 10) ++steps;
    EXPECT_LT(steps, 10) << "a template that contains itself comes to an end";
}

}
}
