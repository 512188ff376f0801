#include "tessary/hexgame/goals/RequirementsCharacterBase.h"

#include <algorithm>
#include <utility>

#include "engine/animation/SkeletonRenderer.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/time/Random.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/hexgame/board/tiles/TileBase.h"
#include "tessary/hexgame/board/tiles/TileLook.h"
#include "tessary/hexgame/effects/HitParticle.h"
#include "tessary/hexgame/goals/RequirementsThoughtBubble.h"

namespace Tessary::HexGame {

namespace {

/// Flights rise by this share of the height between their ends.
constexpr float ARC = 0.25f;

}

void RequirementsCharacterBase::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("sortingGroup", sortingGroup);
    field("hitParticlePrefab", hitParticlePrefab);
    field("particleMoveTimeMin", particleMoveTimeMin);
    field("particleMoveTimeMax", particleMoveTimeMax);
    field("particleMoveTimeMinMax", particleMoveTimeMinMax);
    field("particleHideTime", particleHideTime);
    field("hitLocalPos", hitLocalPos);
    field("hitRadius", hitRadius);
    field("requirementsThoughtBubble", requirementsThoughtBubble);
    field("thoughtBubbleTarget", thoughtBubbleTarget);
    field("targetFollowMultiplierX", targetFollowMultiplierX);
    field("targetFollowMultiplierY", targetFollowMultiplierY);
}

void RequirementsCharacterBase::OnWake() {
    if (!thoughtBubbleTarget) return;
    initThoughtBubbleTargetPos = thoughtBubbleTarget->LocalPosition();
    initThoughtBubbleLocalPos = requirementsThoughtBubble->Object().LocalPosition();
}

void RequirementsCharacterBase::Init() {
    for (const Flight& flight : std::exchange(hitParticles, {}))
        if (flight.particle) flight.particle->Object().Destroy();
    sortingGroup->order = SortingOrderHelper::GetRequirementsOrder();
}

void RequirementsCharacterBase::OnUpdate() {
    CatchLostParticles();
    MoveThoughtBubble();
}

void RequirementsCharacterBase::MoveThoughtBubble() {
    if (!thoughtBubbleTarget) return;
    const vec3 moved = thoughtBubbleTarget->LocalPosition() - initThoughtBubbleTargetPos;
    requirementsThoughtBubble->Object().SetLocalPosition(
        initThoughtBubbleLocalPos +
        vec3(moved.x * targetFollowMultiplierX, moved.y * targetFollowMultiplierY, 0));
}

RequirementsControllerBase& RequirementsCharacterBase::Requirements() const {
    return *requirementsThoughtBubble;
}

// --- catching ----------------------------------------------------------------------------------------------

void RequirementsCharacterBase::SpawnHitParticle(const Tiles::TileBase& tile, Action onParticleHit) {
    const vec3 endPos = GetRandomHitPos();
    HitParticle& particle = engine::Instantiate(*hitParticlePrefab, tile.Object().Parent(),
                                                {.position = tile.Object().Position()});
    const vec3 startPos = Tiles::Dress(particle, tile);
    const HitParticle::Orders orders{
        .start = SortingOrderHelper::GetOrder(tile.Cell(), CellSortingOrderType::Tile),
        .end = SortingOrderHelper::GetRequirementsOrder() + 1};
    particle.Init(Expect(particle, std::move(onParticleHit)), orders,
                  {.start = startPos, .end = endPos, .yOffset = std::abs(endPos.y - startPos.y) * ARC},
                  {.move = engine::Random::Float(particleMoveTimeMinMax), .hide = particleHideTime});
}

void RequirementsCharacterBase::AddHitParticle(HitParticle& hitParticle, Action onParticleHit) {
    const vec3 startPos = hitParticle.Object().Position();
    const vec3 endPos = GetRandomHitPos();
    hitParticle.Move(endPos, std::abs(endPos.y - startPos.y) * ARC,
                     {.move = GetMoveTime(startPos, endPos), .hide = particleHideTime},
                     {.end = SortingOrderHelper::GetRequirementsOrder() + 1},
                     Expect(hitParticle, std::move(onParticleHit)));
}

Action RequirementsCharacterBase::Expect(HitParticle& particle, Action onParticleHit) {
    hitParticles.push_back({particle, std::move(onParticleHit)});
    if (hitParticles.size() == 1) OnFirstParticleSpawned();
    return {this, [this, life = particle.Life()] { OnParticleHit(life); }};
}

void RequirementsCharacterBase::OnParticleHit(engine::LifeNumber particle) {
    const auto isMeant = [particle](const Flight& flight) { return flight.particle.Life() == particle; };
    const auto found = std::ranges::find_if(hitParticles, isMeant);
    if (found == hitParticles.end()) return;

    // Until the caller knows, it counts as on its way.
    const Action onParticleHit = std::exchange(found->onParticleHit, {});
    onParticleHit();
    if (std::erase_if(hitParticles, isMeant) > 0 && hitParticles.empty()) OnLastParticleDestroyed();
}

/// A level must not wait for what was destroyed or switched off on its way.
void RequirementsCharacterBase::CatchLostParticles() {
    std::vector<engine::LifeNumber> lost;
    for (const Flight& flight : hitParticles)
        if (!flight.particle || !flight.particle->Object().IsActiveInHierarchy())
            lost.push_back(flight.particle.Life());
    for (const engine::LifeNumber particle : lost) OnParticleHit(particle);
}

vec3 RequirementsCharacterBase::HitPos() const {
    return Object().ToWorld(hitLocalPos);
}

vec3 RequirementsCharacterBase::GetRandomHitPos() const {
    const vec3 offset = engine::Random::InSphere() * hitRadius;
    return HitPos() + vec3(offset.x, offset.y, 0);
}

float RequirementsCharacterBase::GetMoveTime(vec3 start, vec3 end) const {
    const float share = std::min(glm::distance(start, end) / MAX_PARTICLE_MOVE_DISTANCE, 1.0f);
    return glm::mix(engine::Random::Float(particleMoveTimeMin), engine::Random::Float(particleMoveTimeMax),
                    share);
}

// --- animations --------------------------------------------------------------------------------------------

engine::TrackEntryRef RequirementsCharacterBase::PlayAnimation(const std::string& anim, bool loop) {
    return SkeletonAnimation().Animations().Play(anim, 0, loop);
}

engine::TrackEntryRef RequirementsCharacterBase::AddAnimation(const std::string& anim, bool loop,
                                                              float delay) {
    return SkeletonAnimation().Animations().Queue(anim, 0, loop, delay);
}

void RequirementsCharacterBase::ResetAnimation() {
    SkeletonAnimation().Animations().ClearAll();
    SkeletonAnimation().SetToSetupPose();
}

}
