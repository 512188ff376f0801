#pragma once
#include <span>
#include <unordered_map>
#include <vector>

#include "tessary/collection/kaps/KapIcons.h"
#include "tessary/shared/objects/KeyList.h"
#include "tessary/shared/objects/Singleton.h"

namespace engine {
class Material;
}

namespace Tessary::Collection {

/// A row of the colour table.
struct KapColors {
    TileColorType colorType = TileColorType::Blue;
    engine::Color color;
    engine::Color shadowColor;

    void Fields(engine::FieldVisitor& field);
};

/// What all kaps share: the colours of their frames and the icons for them.
class KapVisualsController : public Shared::Singleton<KapVisualsController> {
public:
    /// White for a colour that the table lacks.
    engine::Color GetColor(TileColorType colorType) const;
    /// Nothing for a room or a colour without one.
    Asset<engine::Sprite> TryGetIcon(DollhouseRoomType roomType, TileColorType colorType) const;

    /// The first colour below, the second above; one colour fills both halves. All kaps of the same colours
    /// share it.
    Asset<engine::Material> GetKapFrameMaterial(std::span<const TileColorType> colorTypes);
    Asset<engine::Material> GetKapFrameMaterial(TileColorType colorType) {
        return GetKapFrameMaterial({&colorType, 1});
    }

    const Asset<engine::Sprite>& CenterSlotDefaultSprite() const { return centerSlotDefaultSprite; }
    const Asset<engine::Sprite>& CenterSlotRainbowSprite() const { return centerSlotRainbowSprite; }

    void Fields(engine::FieldVisitor& field) override;

private:
    const KapColors* FindColors(TileColorType colorType) const;

    std::vector<KapColors> kapColors;
    Asset<AllKapIconDataList> allKapIconDataList;
    Asset<engine::Sprite> centerSlotDefaultSprite;
    Asset<engine::Sprite> centerSlotRainbowSprite;
    Asset<engine::Material> kapFrameMaterial;

    std::unordered_map<Shared::KeyList<TileColorType>, Asset<engine::Material>> kapFrameMaterialDictionary;
};

}
