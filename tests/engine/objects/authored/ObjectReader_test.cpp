#include "engine/objects/authored/ObjectReader.h"

#include "engine/Stage.h"

namespace engine {
namespace {

enum class Taste { None = -1, Sweet, Sour };

class Slot {
public:
    virtual ~Slot() = default;
};

class Treat : public Component {
public:
    virtual void Share() = 0;
};
const auto registeredBase = Registered<Treat>("Treat").Calls("Share", &Treat::Share);

class Sweet : public Treat, public Slot {
public:
    struct Part {
        int count = 1;
        Ref<Sweet> next;
        void Fields(FieldVisitor& field) {
            field("count", count);
            field("next", next);
        }
    };
    float size = 1;
    Taste taste = Taste::None;
    Color color;
    vec2 offset{0};
    std::vector<Part> parts;
    Ref<Slot> slot;
    Ref<SceneObject> holder;
    Curve curve;

    void Fields(FieldVisitor& field) override {
        field("size", size);
        field("taste", taste);
        field("color", color);
        field("offset", offset);
        field("parts", parts);
        field("slot", slot);
        field("holder", holder);
        field("curve", curve);
    }
    void Share() override { size /= 2; }
    void Bite(int teeth) { size -= static_cast<float>(teeth); }
    void Mix(Taste with) { taste = with; }
};
const auto registered = Registered<Sweet>("Sweet").Calls("Bite", &Sweet::Bite).Calls("Mix", &Sweet::Mix);

class ObjectReaderTest : public Stage {
protected:
    SceneObject& Read(const char* text) {
        ObjectReader reader("templates/sweet.json", errors);
        SceneObject* object = &reader.Build(Json::Parse(text, {.allowComments = true}));
        reader.PointReferences({&object, 1});
        object->SetParent(&root, Keep::LocalValues);
        return *object;
    }
    AuthoringErrors errors;
};

TEST_F(ObjectReaderTest, ReadsPropertiesFieldsAndReferencesBothWays) {
    SceneObject& box = Read(R"({
        "name": "Box", "tag": "Candy", "position": [1, 2], "rotation": 90, "scale": 2,
        "Sweet": { "size": 3, "taste": "Sour", "color": "#ff0000", "offset": [4, 5], "holder": "#Inner",
                   "parts": [{ "count": 7 }, { "next": "#Inner/Core" }], "curve": [[0, 0], [1, 2]] },
        "children": [
            { "name": "Inner", "rect": { "anchor": "top right", "position": [-80, -80], "size": [120, 60] },
              "Sweet": { "slot": "#Inner/Core:Sweet" },
              "children": [{ "name": "Core", "Sweet": [{ "size": 5 }, { "size": 6, "enabled": false }] }] }
        ]
    })");
    EXPECT_EQ(errors, AuthoringErrors());
    EXPECT_EQ(box.LocalPosition(), vec3(1, 2, 0));
    auto& sweet = box.Get<Sweet>();
    SceneObject& core = *box.Child("Inner/Core");
    EXPECT_EQ(sweet.taste, Taste::Sour);
    EXPECT_EQ(sweet.parts.at(0).count, 7);
    EXPECT_EQ(sweet.parts.at(1).next, &core.Get<Sweet>());
    EXPECT_EQ(sweet.holder, box.Child("Inner"));
    EXPECT_FLOAT_EQ(sweet.curve.At(0.5f), 1);
    EXPECT_EQ(box.Child("Inner")->Get<Sweet>().slot, &core.Get<Sweet>());
    EXPECT_EQ(box.Child("Inner")->Placement().anchorMin, vec2(1, 1));
    EXPECT_EQ(core.Components().size(), 2u);
    EXPECT_FALSE(core.Components()[1]->IsEnabled());

    SceneObject& copy = Instantiate(box, &root);
    EXPECT_EQ(copy.Get<Sweet>().parts.at(1).next, &copy.Child("Inner/Core")->Get<Sweet>());
}

TEST_F(ObjectReaderTest, NamesFileLineAndKeyOfEachFaultAndGoesOn) {
    SceneObject& box = Read(R"({
        "colour": 1,
        "Sweat": {},
        "Sweet": {
            "taste": "Bitter",
            "sise": 3,
            "slot": "#Nowhere",
            "size": 4
        }
    })");
    EXPECT_EQ(errors,
              (AuthoringErrors{
                  "assets/templates/sweet.json:2: objects have no property \"colour\"",
                  "assets/templates/sweet.json:3: there is no component class \"Sweat\"",
                  "assets/templates/sweet.json:5: \"Bitter\" is no engine::(anonymous namespace)::Taste",
                  "assets/templates/sweet.json:6: there is no field \"sise\"",
                  "assets/templates/sweet.json:7: there is no object \"#Nowhere\" in this file",
              }));
    EXPECT_EQ(box.Get<Sweet>().size, 4);
}

TEST_F(ObjectReaderTest, OperationsAreCalledByNameWithReadArguments) {
    SceneObject& box = Read(R"({ "Sweet": { "size": 3 } })");
    EXPECT_TRUE(box.Call("Bite", "2"));
    EXPECT_TRUE(box.Call("Mix", "Sweet"));
    EXPECT_FALSE(box.Call("Swallow"));
    EXPECT_TRUE(box.Call("Share")) << "its base class has registered that";
    EXPECT_TRUE(box.Call("Bite", "much")) << "a wrong argument is logged";
    EXPECT_EQ(box.Get<Sweet>().size, 0.5f);
    EXPECT_EQ(box.Get<Sweet>().taste, Taste::Sweet);
}

}
}
