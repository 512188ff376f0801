#include "engine/drawing/ParticleSystem.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/drawing/SpriteShape.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Random.h"
#include "engine/time/Steps.h"
#include "engine/time/Time.h"

namespace engine {

namespace {

std::vector<ParticleSystem*> systems;

const Registered<ParticleSystem> registered{Registered<ParticleSystem>("ParticleSystem")
                                                .Calls("Play", &ParticleSystem::Play)
                                                .Calls("StopEmitting", &ParticleSystem::StopEmitting)
                                                .Calls("StopAndClear", &ParticleSystem::StopAndClear)};

struct Birth {
    vec2 position;
    vec2 direction;
};

Birth PickBirth(const ParticleSettings& settings) {
    const vec2 half = settings.shapeSize / 2.0f;
    switch (settings.shape) {
        case ParticleShape::Circle: {
            const float angle = Random::Float(0, glm::two_pi<float>());
            const vec2 direction(std::cos(angle), std::sin(angle));
            return {direction * settings.shapeSize.x * std::sqrt(Random::Share()), direction};
        }
        case ParticleShape::Box:
            return {{Random::Float(-half.x, half.x), Random::Float(-half.y, half.y)}, {0, 1}};
        case ParticleShape::Cone: {
            const float angle = glm::radians(Random::Float(-settings.spread, settings.spread));
            return {{Random::Float(-half.x, half.x), 0}, {std::sin(angle), std::cos(angle)}};
        }
    }
    return {};
}

}

struct ParticleSteps {
    static void AdvanceAll() {
        // Systems that start others, or that end and destroy their objects, do so at the end of the frame.
        const float seconds = Time::Delta();
        for (std::size_t i = 0; i < systems.size(); ++i) systems[i]->Advance(seconds);
    }
    static inline const AtStep registered{Step::Particles, &AdvanceAll};
};

float ValueRange::Pick() const {
    return min == max ? min : Random::Float(min, max);
}

void ValueRange::Fields(FieldVisitor& field) {
    field("min", min);
    field("max", max);
}

void ParticleBurst::Fields(FieldVisitor& field) {
    field("time", time);
    field("minCount", minCount);
    field("maxCount", maxCount);
}

void ParticleSettings::Fields(FieldVisitor& field) {
    field("sprite", sprite);
    field("duration", duration);
    field("isLooping", isLooping);
    field("delay", delay);
    field("perSecond", perSecond);
    field("bursts", bursts);
    field("maximumCount", maximumCount);
    field("shape", shape);
    field("shapeSize", shapeSize);
    field("spread", spread);
    field("lifetime", lifetime);
    field("speed", speed);
    field("size", size);
    field("rotation", rotation);
    field("spin", spin);
    field("colors", colors);
    field("tilt", tilt);
    field("gravity", gravity);
    field("drag", drag);
    field("sizeOverLife", sizeOverLife);
    field("colorOverLife", colorOverLife);
    field("isInWorld", isInWorld);
    field("playsWhenEnabled", playsWhenEnabled);
    field("destroysWhenFinished", destroysWhenFinished);
}

void ParticleSystem::Fields(FieldVisitor& field) {
    Renderer::Fields(field);
    settings.Fields(field);
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    systems.push_back(this);
    if (settings.playsWhenEnabled && !isEmitting) Start();
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    std::erase(systems, this);
    isEmitting = false;
    particles.clear();
}

template <class F>
void ParticleSystem::ForEachBelow(F&& call) const {
    for (ParticleSystem* system : Object().FindAllInChildren<ParticleSystem>()) call(*system);
}

void ParticleSystem::Start() {
    // A system that does not run would never end either.
    if (!IsRunning()) return;
    isEmitting = true;
    hasPlayed = true;
    time = -settings.delay;
    due = 0;
}

void ParticleSystem::Play() {
    ForEachBelow([](ParticleSystem& system) { system.Start(); });
}

void ParticleSystem::StopEmitting() {
    ForEachBelow([](ParticleSystem& system) { system.isEmitting = false; });
}

void ParticleSystem::StopAndClear() {
    ForEachBelow([](ParticleSystem& system) {
        system.isEmitting = system.hasPlayed = false;
        system.particles.clear();
    });
}

bool ParticleSystem::IsPlaying() const {
    bool isAny = false;
    ForEachBelow(
        [&](const ParticleSystem& system) { isAny |= system.isEmitting || !system.particles.empty(); });
    return isAny;
}

std::optional<vec3> ParticleSystem::FirstParticlePosition() const {
    if (particles.empty()) return {};
    return vec3(ToWorld() * vec4(particles.front().position, 1));
}

mat4 ParticleSystem::ToWorld() const {
    return settings.isInWorld ? mat4(1) : Object().World();
}

void ParticleSystem::Advance(float seconds) {
    Move(seconds);
    if (isEmitting) Emit(seconds);
    const bool hasEnded = hasPlayed && !isEmitting && particles.empty();
    if (hasEnded && settings.destroysWhenFinished && !IsPlaying()) Object().Destroy();
}

void ParticleSystem::Move(float seconds) {
    const vec3 down(0, -settings.gravity, 0);
    const vec3 pull =
        settings.isInWorld ? down * Object().WorldScale() : glm::conjugate(Object().Rotation()) * down;
    const float kept = std::pow(1 - std::clamp(settings.drag, 0.0f, 1.0f), seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity = particle.velocity * kept + pull * seconds;
        particle.position += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void ParticleSystem::Emit(float seconds) {
    constexpr float ShortestRound = 0.01f;
    float from = time;
    time += seconds;
    while (isEmitting && time > 0) {
        for (const ParticleBurst& burst : settings.bursts)
            if (burst.time >= from && burst.time < time && burst.time <= settings.duration)
                Add(Random::Int(burst.minCount, burst.maxCount + 1));
        due += settings.perSecond * std::max(std::min(time, settings.duration) - std::max(from, 0.0f), 0.0f);
        if (time < settings.duration) break;

        isEmitting = settings.isLooping;
        time -= std::max(settings.duration, ShortestRound);
        from = 0;
    }
    Add(static_cast<int>(due));
    due -= std::floor(due);
}

void ParticleSystem::Add(int count) {
    const SceneObject& object = Object();
    const float scale = settings.isInWorld ? std::abs(object.WorldScale().x) : 1;
    const quat turn = settings.isInWorld ? object.Rotation() : quat(1, 0, 0, 0);
    count = std::min(count, settings.maximumCount - LiveCount());
    for (; count > 0; --count) {
        const Birth birth = PickBirth(settings);
        const vec3 position(birth.position, 0);
        particles.push_back(
            {.position = settings.isInWorld ? object.ToWorld(position) : position,
             .velocity = turn * vec3(birth.direction * settings.speed.Pick() * scale, 0),
             .age = 0,
             .lifetime = settings.lifetime.Pick(),
             .size = settings.size.Pick() * scale,
             .angle = settings.rotation.Pick(),
             .spin = settings.spin.Pick(),
             .color = settings.colors.keys.empty() ? Color() : settings.colors.At(Random::Share())});
    }
}

Rectangle ParticleSystem::Picture() const {
    const Sprite* sprite = settings.sprite.Get();
    if (!sprite) return {vec2(-0.5f), vec2(1)};
    const float longer = std::max(sprite->size.x, sprite->size.y);
    return {(sprite->drawn.min - sprite->pivot) / longer, sprite->drawn.size / longer};
}

float ParticleSystem::Scale() const {
    return settings.isInWorld ? 1 : std::abs(Object().WorldScale().x);
}

float ParticleSystem::SizeOf(const Particle& particle) const {
    const Curve& curve = settings.sizeOverLife;
    return particle.size * (curve.keys.empty() ? 1 : curve.At(particle.age / particle.lifetime));
}

bool ParticleSystem::ReachesInto(const Frustum& picture) {
    const Rectangle area = Picture();
    const float reach = glm::length(glm::max(glm::abs(area.min), glm::abs(area.Max()))) * Scale();
    const mat4 toWorld = ToWorld();
    return std::any_of(particles.begin(), particles.end(), [&](const Particle& particle) {
        const float radius = SizeOf(particle) * reach;
        return picture.Reaches(vec3(toWorld * vec4(particle.position, 1)), radius * radius);
    });
}

void ParticleSystem::Draw(DrawList& list, DrawState state) {
    if (particles.empty() || color.a <= 0) return;
    const Sprite* sprite = settings.sprite.Get();
    state.texture = sprite ? sprite->GetTexture() : nullptr;

    const Rectangle picture = Picture();
    const mat4 toWorld = ToWorld();
    const float scale = Scale();
    const glm::mat3 tilt = glm::mat3_cast(FromAngles(settings.tilt));
    for (const Particle& particle : particles) {
        const float life = particle.age / particle.lifetime;
        const float size = SizeOf(particle) * scale;
        const float angle = glm::radians(particle.angle);
        const vec3 right = tilt[0] * std::cos(angle) + tilt[1] * std::sin(angle);
        const vec3 up = tilt[1] * std::cos(angle) - tilt[0] * std::sin(angle);
        const mat4 place(vec4(right * size, 0), vec4(up * size, 0), vec4(0),
                         toWorld * vec4(particle.position, 1));
        list.AddQuad(state, Corners(place, picture), sprite ? sprite->uvMin : vec2(0),
                     sprite ? sprite->uvMax : vec2(1),
                     Packed(particle.color * settings.colorOverLife.At(life) * color));
    }
}

Bounds ParticleSystem::WorldBounds() const {
    std::vector<vec3> places;
    float largest = 0;
    for (const Particle& particle : particles) {
        places.push_back(vec3(ToWorld() * vec4(particle.position, 1)));
        largest = std::max(largest, particle.size);
    }
    return BoundsAround(places, largest / 2, Object().Position());
}

}
