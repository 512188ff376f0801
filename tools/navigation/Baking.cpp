#include "Baking.h"

#include <recastnavigation/DetourAlloc.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>

namespace navigation {

namespace {

void Must(bool worked, const char* step) {
    if (!worked) throw std::runtime_error(std::string("the ground cannot be baked: ") + step);
}

/// Three corners each, seen from above in the order in which their normals point up.
std::vector<float> TrianglesOf(const Ground& ground) {
    std::vector<float> corners;
    const auto add = [&](const Point& point) { corners.insert(corners.end(), point.begin(), point.end()); };
    for (const auto& area : ground.areas) {
        for (std::size_t i = 2; i < area.size(); ++i) {
            const Point &a = area[0], &b = area[i - 1], &c = area[i];
            const float up = (b[2] - a[2]) * (c[0] - a[0]) - (b[0] - a[0]) * (c[2] - a[2]);
            add(a);
            add(up > 0 ? b : c);
            add(up > 0 ? c : b);
        }
    }
    return corners;
}

rcConfig Configure(const Ground& ground, const std::vector<float>& corners) {
    rcConfig config{};
    config.cs = ground.detail;
    config.ch = ground.detail * 0.5f;
    config.walkableSlopeAngle = ground.walker.slope;
    config.walkableHeight = static_cast<int>(std::ceil(ground.walker.height / config.ch));
    // What is steep rises by more than a step from one cell to the next.
    const float rise = config.cs * std::tan(ground.walker.slope * RC_PI / 180);
    config.walkableClimb = static_cast<int>(std::ceil(std::max(ground.walker.step, rise) / config.ch));
    config.walkableRadius = static_cast<int>(std::ceil(ground.walker.radius / config.cs));
    config.maxEdgeLen = 0;
    config.maxSimplificationError = 1.3f;
    config.minRegionArea = 8;
    config.mergeRegionArea = 20;
    config.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    config.detailSampleDist = config.cs * 6;
    config.detailSampleMaxError = config.ch;
    rcCalcBounds(corners.data(), static_cast<int>(corners.size() / 3), config.bmin, config.bmax);
    config.bmin[1] -= config.ch;
    config.bmax[1] += ground.walker.height;
    rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
    return config;
}

template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

}

std::string Bake(const Ground& ground) {
    rcContext context(false);
    const std::vector<float> corners = TrianglesOf(ground);
    const int cornerCount = static_cast<int>(corners.size() / 3), triangleCount = cornerCount / 3;
    const rcConfig config = Configure(ground, corners);

    std::vector<int> triangles(static_cast<std::size_t>(cornerCount));
    for (int i = 0; i < cornerCount; ++i) triangles[static_cast<std::size_t>(i)] = i;
    std::vector<unsigned char> kinds(static_cast<std::size_t>(triangleCount), 0);
    rcMarkWalkableTriangles(&context, config.walkableSlopeAngle, corners.data(), cornerCount,
                            triangles.data(), triangleCount, kinds.data());

    const Owned<rcHeightfield> solid(rcAllocHeightfield(), rcFreeHeightField);
    Must(rcCreateHeightfield(&context, *solid, config.width, config.height, config.bmin, config.bmax,
                             config.cs, config.ch),
         "it is too large for its detail");
    Must(rcRasterizeTriangles(&context, corners.data(), cornerCount, triangles.data(), kinds.data(),
                              triangleCount, *solid, config.walkableClimb),
         "its areas");

    const Owned<rcCompactHeightfield> open(rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
    Must(rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *solid, *open),
         "its heights");
    Must(rcErodeWalkableArea(&context, config.walkableRadius, *open), "its edges");
    for (const auto& hole : ground.holes) {
        std::vector<float> outline;
        for (const auto& corner : hole) outline.insert(outline.end(), {corner[0], 0, corner[1]});
        rcMarkConvexPolyArea(&context, outline.data(), static_cast<int>(hole.size()), config.bmin[1],
                             config.bmax[1], RC_NULL_AREA, *open);
    }
    Must(rcBuildDistanceField(&context, *open), "its distances");
    Must(rcBuildRegions(&context, *open, 0, config.minRegionArea, config.mergeRegionArea), "its regions");

    const Owned<rcContourSet> contours(rcAllocContourSet(), rcFreeContourSet);
    Must(rcBuildContours(&context, *open, config.maxSimplificationError, config.maxEdgeLen, *contours),
         "its outlines");
    const Owned<rcPolyMesh> mesh(rcAllocPolyMesh(), rcFreePolyMesh);
    Must(rcBuildPolyMesh(&context, *contours, config.maxVertsPerPoly, *mesh), "its polygons");
    const Owned<rcPolyMeshDetail> detail(rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
    Must(rcBuildPolyMeshDetail(&context, *mesh, *open, config.detailSampleDist, config.detailSampleMaxError,
                               *detail),
         "its slopes");
    Must(mesh->npolys > 0, "nothing of it is wide and flat enough to walk on");
    std::fill_n(mesh->flags, mesh->npolys, static_cast<unsigned short>(1));

    dtNavMeshCreateParams result{};
    result.verts = mesh->verts;
    result.vertCount = mesh->nverts;
    result.polys = mesh->polys;
    result.polyAreas = mesh->areas;
    result.polyFlags = mesh->flags;
    result.polyCount = mesh->npolys;
    result.nvp = mesh->nvp;
    result.detailMeshes = detail->meshes;
    result.detailVerts = detail->verts;
    result.detailVertsCount = detail->nverts;
    result.detailTris = detail->tris;
    result.detailTriCount = detail->ntris;
    result.walkableHeight = ground.walker.height;
    result.walkableRadius = ground.walker.radius;
    result.walkableClimb = ground.walker.step;
    std::copy_n(mesh->bmin, 3, result.bmin);
    std::copy_n(mesh->bmax, 3, result.bmax);
    result.cs = config.cs;
    result.ch = config.ch;
    result.buildBvTree = true;

    unsigned char* data = nullptr;
    int size = 0;
    Must(dtCreateNavMeshData(&result, &data, &size), "its mesh");
    std::string baked(reinterpret_cast<const char*>(data), static_cast<std::size_t>(size));
    dtFree(data);
    return baked;
}

}
