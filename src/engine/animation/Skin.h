#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/maths/Maths.h"

namespace engine {

class Material;
class Sprite;

/// A picture that a slot can show: where the point by which the sprite is held lies from the slot's bone.
struct Attachment {
    Asset<Sprite> sprite;
    /// Nothing for the skeleton's own.
    Asset<Material> material;
    /// In world units.
    vec2 position{0};
    float degrees = 0;
    vec2 scale{1};

    /// The same place with another picture.
    Attachment Showing(Asset<Sprite> picture, Asset<Material> ownMaterial = {}) const;
};

/// What a skeleton wears: which picture is meant by an attachment's name on a slot, and the colours of the
/// slots. What a skin doesn't say is looked up in the default skin. A skin in use is not changed: make a new
/// one and set it.
class Skin {
public:
    struct Entry {
        int slot;
        std::string name;
        Attachment attachment;
    };
    /// Multiplies what the slot shows, blending from its lower to its upper edge.
    struct Dye {
        int slot;
        Color top;
        Color bottom;
    };

    Skin() = default;
    explicit Skin(std::string name) : name(std::move(name)) {}

    std::string name;

    /// Lays another skin over this one.
    void Add(const Skin& other);
    /// In place of the entry of that slot and name, if there is one.
    void Set(int slot, std::string_view name, Attachment attachment);
    void SetDye(const Dye& dye);

    /// The first entry of that name, nothing if there is none.
    const Entry* Find(std::string_view name) const;
    const Attachment* Find(int slot, std::string_view name) const;
    const Dye* FindDye(int slot) const;

private:
    std::vector<Entry> entries;
    std::vector<Dye> dyes;
};

}
