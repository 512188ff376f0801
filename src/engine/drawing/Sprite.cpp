#include "engine/drawing/Sprite.h"

#include <fstream>
#include <unordered_map>

#include "engine/files/Content.h"
#include "engine/files/Json.h"
#include "engine/log/Log.h"

namespace engine {

/// All packed sprites, read from `art/index.json` when the first one is asked for.
class SpriteLibrary {
public:
    static std::shared_ptr<AssetBase> Load(const std::string& name, std::string& error) {
        static SpriteLibrary library;
        const auto found = library.sprites.find(name);
        if (found != library.sprites.end()) return found->second;
        error = library.fault.empty() ? "there is no such picture" : library.fault;
        return nullptr;
    }

private:
    SpriteLibrary() {
        const auto folder = ContentFolder() / "art";
        std::ifstream stream(folder / "index.json", std::ios::binary);
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        try {
            Read(Json::Parse(text), folder);
        } catch (const JsonError& error) {
            fault = (folder / "index.json").string() + " cannot be read: " + error.reason;
        }
    }

    static const Json& Member(const Json& json, std::string_view key) {
        if (const Json* value = json.Find(key)) return *value;
        throw JsonError("\"" + std::string(key) + "\" is missing", json.line);
    }

    template <int count>
    static glm::vec<count, float> Numbers(const Json& json, std::string_view key) {
        const auto& list = Member(json, key).AsList();
        if (list.size() != count)
            throw JsonError("\"" + std::string(key) + "\" has another length", json.line);
        glm::vec<count, float> numbers;
        for (int i = 0; i < count; ++i)
            numbers[i] = static_cast<float>(list[static_cast<std::size_t>(i)].AsNumber());
        return numbers;
    }

    void Read(const Json& index, const std::filesystem::path& folder) {
        const Json& usualDensity = Member(index, "density");
        std::vector<Texture*> textures;
        for (const Json& texture : Member(index, "textures").AsList()) {
            PackedPicture picture{
                folder / Member(texture, "file").AsText(), ivec2(Numbers<2>(texture, "size")), {}};
            for (const Json& bytes : Member(texture, "packed").AsList())
                picture.packed.push_back(static_cast<std::size_t>(bytes.AsInteger()));
            const int shortSide = std::min(picture.size.x, picture.size.y);
            if (shortSide <= 0 || picture.packed.empty() ||
                picture.packed.size() >
                    static_cast<std::size_t>(std::bit_width(static_cast<unsigned>(shortSide))))
                throw JsonError("there cannot be so many sizes", texture.line);
            textures.push_back(&Texture::FromFile(std::move(picture)));
        }

        for (const auto& [name, json] : Member(index, "sprites").AsObject()) {
            const auto number = static_cast<std::size_t>(Member(json, "texture").AsInteger());
            if (number >= textures.size()) throw JsonError("there is no such texture", json.line);
            const auto area = Numbers<4>(json, "rect");
            const Json* ownDensity = json.Find("density");
            const auto density = static_cast<float>((ownDensity ? *ownDensity : usualDensity).AsNumber());

            auto sprite = std::make_shared<Sprite>();
            sprite->size = Numbers<2>(json, "size");
            sprite->pivot = Numbers<2>(json, "pivot");
            sprite->place = Numbers<2>(json, "place");
            sprite->border = Numbers<4>(json, "border");
            sprite->drawn = {Numbers<2>(json, "offset"), vec2(area.z, area.w) / density};
            sprite->texture = textures[number];
            const vec2 whole(textures[number]->Size());
            sprite->uvMin = vec2(area.x, area.y + area.w) / whole;
            sprite->uvMax = vec2(area.x + area.z, area.y) / whole;
            sprites.emplace(name, std::move(sprite));
        }
    }

    std::unordered_map<std::string, std::shared_ptr<Sprite>> sprites;
    std::string fault;
};

namespace {

std::shared_ptr<AssetBase> StandIn() {
    static const auto sprite = [] {
        auto made = Sprite::FromTexture(Texture::Missing()).Shared();
        made->size = made->drawn.size = vec2(Sprite::PixelsPerUnit);
        made->pivot = made->size * 0.5f;
        return made;
    }();
    return sprite;
}

const RegisteredAsset<Sprite> registered{&SpriteLibrary::Load, &StandIn};

}

Asset<Sprite> Sprite::FromTexture(Texture& texture) {
    auto sprite = std::make_shared<Sprite>();
    sprite->size = sprite->drawn.size = vec2(texture.Size());
    sprite->pivot = sprite->size * 0.5f;
    sprite->uvMin = {0, 1};
    sprite->uvMax = {1, 0};
    sprite->texture = texture;
    return sprite;
}

}
