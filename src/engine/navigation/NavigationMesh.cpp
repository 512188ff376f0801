#include "engine/navigation/NavigationMesh.h"

#include <DetourAlloc.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <array>
#include <cstring>
#include <glm/geometric.hpp>

#include "engine/files/Content.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

constexpr std::string_view Signature = "GROUND01";
/// After it comes the number by which the tool knows whether a file is up to date.
constexpr std::size_t HeadSize = 16;
constexpr int MostPolygons = 512;
/// How far the ends of a path may lie beside the ground.
constexpr float Reach = 1;

const RegisteredAsset<NavigationMesh> registered{&NavigationMesh::Read};

struct Place {
    dtPolyRef polygon = 0;
    vec3 point{0};
};

/// The nearest place within a box around the point.
Place FindPlace(const dtNavMeshQuery& query, vec3 point, float distance) {
    const vec3 extent(distance);
    const dtQueryFilter everywhere;
    Place place;
    query.findNearestPoly(&point.x, &extent.x, &everywhere, &place.polygon, &place.point.x);
    return place;
}

}

std::shared_ptr<NavigationMesh> NavigationMesh::Read(const std::string& name, std::string& error) {
    const auto file = Files::Read(ContentFolder() / "navigation" / (name + ".ground"));
    if (!file) {
        error = "there is no ground \"" + name + "\"";
        return nullptr;
    }
    auto read = std::make_shared<NavigationMesh>();
    if (file->starts_with(Signature) && file->size() > HeadSize) {
        const std::size_t size = file->size() - HeadSize;
        auto* data = static_cast<unsigned char*>(dtAlloc(size, DT_ALLOC_PERM));
        std::memcpy(data, file->data() + HeadSize, size);
        read->mesh = {dtAllocNavMesh(), dtFreeNavMesh};
        read->query = {dtAllocNavMeshQuery(), dtFreeNavMeshQuery};
        if (dtStatusSucceed(read->mesh->init(data, static_cast<int>(size), DT_TILE_FREE_DATA))) {
            if (dtStatusSucceed(read->query->init(read->mesh.get(), MostPolygons))) return read;
        } else {
            dtFree(data);
        }
    }
    error = "the ground \"" + name + "\" is damaged; build the content again";
    return nullptr;
}

std::optional<vec3> NavigationMesh::Nearest(vec3 point, float distance) const {
    const Place place = FindPlace(*query, point, distance);
    if (!place.polygon || glm::distance(place.point, point) > distance) return {};
    return place.point;
}

std::vector<vec3> NavigationMesh::FindPath(vec3 from, vec3 to) const {
    const Place start = FindPlace(*query, from, Reach), end = FindPlace(*query, to, Reach);
    if (!start.polygon || !end.polygon) return {};

    const dtQueryFilter everywhere;
    std::array<dtPolyRef, MostPolygons> polygons{};
    int polygonCount = 0;
    const dtStatus status = query->findPath(start.polygon, end.polygon, &start.point.x, &end.point.x,
                                            &everywhere, polygons.data(), &polygonCount, MostPolygons);
    if (dtStatusFailed(status) || dtStatusDetail(status, DT_PARTIAL_RESULT) || polygonCount == 0) return {};

    std::array<vec3, MostPolygons> corners;
    int cornerCount = 0;
    query->findStraightPath(&start.point.x, &end.point.x, polygons.data(), polygonCount, &corners[0].x,
                            nullptr, nullptr, &cornerCount, MostPolygons);
    // The first one is the start.
    const int first = cornerCount > 1 ? 1 : 0;
    return {corners.begin() + first, corners.begin() + cornerCount};
}

}
