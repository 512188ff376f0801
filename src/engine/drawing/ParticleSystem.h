#pragma once
#include <optional>
#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/Sprite.h"
#include "engine/maths/Curve.h"

namespace engine {

/// Each particle gets a value between the two.
struct ValueRange {
    float min = 0;
    float max = 0;

    float Pick() const;
    void Fields(FieldVisitor& field);
};

/// Where particles begin, around the object in its x-y plane, and where they fly.
enum class ParticleShape {
    Circle,  ///< anywhere within `shapeSize.x`, away from the centre
    Box,     ///< anywhere within `shapeSize`, upwards
    Cone     ///< on a line `shapeSize.x` wide, upwards and up to `spread` degrees to either side
};

struct ParticleBurst {
    /// Seconds after the start of each round.
    float time = 0;
    int minCount = 10;
    int maxCount = 10;

    void Fields(FieldVisitor& field);
};

/// What one effect of particles is made of. Lengths are in the units of the object and grow with its scale.
struct ParticleSettings {
    /// Nothing for plain squares.
    Asset<Sprite> sprite;
    /// Seconds of emitting, after which a looping one begins a new round.
    float duration = 1;
    bool isLooping = false;
    float delay = 0;

    float perSecond = 0;
    std::vector<ParticleBurst> bursts;
    int maximumCount = 1000;

    ParticleShape shape = ParticleShape::Circle;
    vec2 shapeSize{0};
    float spread = 0;

    ValueRange lifetime{1, 1};
    ValueRange speed{1, 1};
    /// Of the longer side of the sprite.
    ValueRange size{0.2f, 0.2f};
    /// Degrees, against the clock.
    ValueRange rotation;
    /// Degrees a second.
    ValueRange spin;
    /// Each particle gets a colour from anywhere in it.
    Gradient colors;
    /// Turns the particles out of the picture's plane, as for those that lie on a tilted board.
    vec3 tilt{0};

    /// Downwards in the world, in units a second squared.
    float gravity = 0;
    /// The share of its speed that a particle loses in a second.
    float drag = 0;
    /// Multiply size and colour over the particle's life, 0 to 1; nothing leaves them as they are.
    Curve sizeOverLife;
    Gradient colorOverLife;

    /// Particles stay where they are when the object moves.
    bool isInWorld = false;
    bool playsWhenEnabled = true;
    /// Destroys the object when the effect has ended by itself or after `StopEmitting`.
    bool destroysWhenFinished = false;

    void Fields(FieldVisitor& field);
};

/// A puff, a shower of stars, a cloud of dust. It acts together with the particle systems below its object.
class ParticleSystem : public Renderer {
public:
    ParticleSettings settings;

    /// Begins from the start; particles that still live go on.
    void Play();
    /// Emits no more; living particles finish.
    void StopEmitting();
    void StopAndClear();
    /// From `Play` until it has stopped emitting and its last particle has gone, with all systems below it.
    bool IsPlaying() const;
    /// Of this system alone.
    int LiveCount() const { return static_cast<int>(particles.size()); }
    /// In the world; nothing without a living one.
    std::optional<vec3> FirstParticlePosition() const;

    void Draw(DrawList& list, DrawState state) override;
    Bounds WorldBounds() const override;
    bool ReachesInto(const Frustum& picture) override;

    void Fields(FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct ParticleSteps;

    struct Particle {
        vec3 position;
        vec3 velocity;
        float age;
        float lifetime;
        float size;
        float angle;
        float spin;
        Color color;
    };

    template <class F>
    void ForEachBelow(F&& call) const;
    void Start();
    void Advance(float seconds);
    void Move(float seconds);
    void Emit(float seconds);
    void Add(int count);
    /// From where particles are kept to the world.
    mat4 ToWorld() const;
    /// The picture of a particle of size 1 around its place.
    Rectangle Picture() const;
    /// What their sizes are multiplied by to be those of the world.
    float Scale() const;
    /// As of now.
    float SizeOf(const Particle& particle) const;

    std::vector<Particle> particles;
    bool isEmitting = false;
    bool hasPlayed = false;
    /// Since `Play`, less the delay.
    float time = 0;
    /// Particles that are due, with the fraction of the next one.
    float due = 0;
};

}
