#include "engine/physics/FallingBody.h"

#include <algorithm>
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

/// Those that are switched on.
struct FallingBodies {
    static std::vector<FallingBody*>& All() {
        static auto* all = new std::vector<FallingBody*>;  // components may go after static objects
        return *all;
    }

    static void MoveAll() {
        const float time = Time::Delta();
        for (FallingBody* body : All()) {
            if (body->isKinematic) continue;
            body->velocity += vec2(Physics::Gravity()) * (body->gravityScale * time);
            SceneObject& object = body->Object();
            object.SetPosition(object.Position() + vec3(body->velocity * time, 0));
        }
    }

    static inline const AtStep registered{Step::Motion, &MoveAll};
};

namespace {
const Registered<FallingBody> registered{"FallingBody"};
}

void FallingBody::SetKinematic(bool kinematic) {
    isKinematic = kinematic;
    if (kinematic) velocity = vec2(0);
}

void FallingBody::Push(vec2 impulse) {
    if (!isKinematic && mass > 0) velocity += impulse / mass;
}

void FallingBody::Fields(FieldVisitor& field) {
    Component::Fields(field);
    field("velocity", velocity);
    field("gravityScale", gravityScale);
    field("mass", mass);
    field("isKinematic", isKinematic);
}

void FallingBody::OnEnable() {
    FallingBodies::All().push_back(this);
}

void FallingBody::OnDisable() {
    std::erase(FallingBodies::All(), this);
}

}
