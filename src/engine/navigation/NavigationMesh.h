#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/authored/Asset.h"
#include "engine/maths/Maths.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace engine {

/// The ground that animals walk on, as `tools/navigation` bakes it from `assets/navigation/<name>.json`.
class NavigationMesh final : public AssetBase {
public:
    /// The nearest point of the ground, nothing if there is none within the distance.
    std::optional<vec3> Nearest(vec3 point, float distance) const;
    /// Where the shortest way over the ground turns, up to and with its end. Empty when there is none. Both
    /// ends may lie a little beside the ground.
    std::vector<vec3> FindPath(vec3 from, vec3 to) const;

    /// Nothing and a reason when the file is missing or damaged.
    static std::shared_ptr<NavigationMesh> Read(const std::string& name, std::string& error);

private:
    std::shared_ptr<dtNavMesh> mesh;
    std::shared_ptr<dtNavMeshQuery> query;
};

}
