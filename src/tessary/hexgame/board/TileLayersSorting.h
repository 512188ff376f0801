#pragma once
#include <vector>

#include "tessary/Tessary.h"

namespace engine {
class SortingGroup;
class SpriteRenderer;
}

namespace Tessary::HexGame::Tiles {

/// Several renderers that are one layer of a tile.
class TileLayerObjectBase : public Component {
public:
    virtual int RenderersCount() const = 0;
    /// The first gets `order`, each other one more than the one before it.
    virtual void SetLayerOrder(int order) = 0;
};

class TileLayerSpriteObject : public TileLayerObjectBase {
public:
    void SetRenderers(std::vector<Ref<engine::SpriteRenderer>> newRenderers) {
        renderers = std::move(newRenderers);
    }
    int RenderersCount() const override { return static_cast<int>(renderers.size()); }
    void SetLayerOrder(int order) override;
    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Ref<engine::SpriteRenderer>> renderers;
};

class TileLayerSortingGroupObject : public TileLayerObjectBase {
public:
    int RenderersCount() const override { return static_cast<int>(sortingGroups.size()); }
    void SetLayerOrder(int order) override;
    void Fields(engine::FieldVisitor& field) override;

private:
    std::vector<Ref<engine::SortingGroup>> sortingGroups;
};

/// One layer: a renderer, or an object with several.
struct TileLayer {
    Ref<engine::SpriteRenderer> renderer;
    Ref<TileLayerObjectBase> layerObject;
    /// The front part of the tile begins with the first of these.
    bool isFrontLayer = false;

    int RenderersCount() const;
    void SetOrder(int order) const;
    void Fields(engine::FieldVisitor& field);
};

/// Keeps everything that a tile consists of in its order, inside the band of the tile's row.
class TileLayersSorting : public Component {
public:
    /// The row's order, to which the authored offsets are added.
    void SetLayerOrderOffset(int offset);

    /// In front: right under the layers that stay on top. Behind: right behind the front part.
    void AddLayerObject(engine::SpriteRenderer& renderer, bool inFront);
    void AddLayerObject(TileLayerObjectBase& layerObject, bool inFront);
    void RemoveLayerObject(engine::SpriteRenderer& renderer);
    void RemoveLayerObject(TileLayerObjectBase& layerObject);
    /// Gives every renderer its order again.
    void FixSorting();

    void Fields(engine::FieldVisitor& field) override;

private:
    void Insert(TileLayer layer, bool inFront);
    void Remove(const TileLayer& layer);
    std::size_t GetFrontLayerIndex() const;

    /// From back to front.
    std::vector<TileLayer> tileLayers;
    /// The last ones, which stay on top of what is added in front.
    int topLayerCount = 0;
    int backLayerOrderOffset = 0;
    int frontLayerOrderOffset = 0;
    int rowOrder = 0;
};

}
