#include "tessary/shared/ui/scenery/CustomMeshFilter.h"

#include "engine/drawing/Mesh.h"
#include "engine/physics/Collider3D.h"

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<CustomMeshFilter> registered{"CustomMeshFilter"};
}

void CustomMeshFilter::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("meshFilter", meshFilter);
    field("meshCollider", meshCollider);
    field("verts", verts);
    field("uvs", uvs);
    field("tris", tris);
}

void CustomMeshFilter::ShowMesh() {
    if (!meshFilter) meshFilter = Object().Get<engine::MeshRenderer>();
    meshFilter->mesh = {verts, uvs, tris};
}

void CustomMeshFilter::UpdateMesh() {
    ShowMesh();
    if (!meshCollider) meshCollider = Object().Find<engine::MeshCollider3D>();
    if (meshCollider) meshCollider->SetMesh(verts, tris);
}

}
