#include "tessary/dollhouse/animals/states/AnimatedState.h"

#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "tessary/dollhouse/animals/OtherAnimals.h"
#include "tessary/dollhouse/House.h"

namespace Tessary::Dollhouse {

void AnimatedState::Enter() {
    Animations().ResetTrack(Shared::AnimationTrack::Direction);
    Animations().PlayAnimation(animBundle, true);
    if (engine::Random::Chance(0.5f)) LookAtNeighbour();
    SetTimer();
}

void AnimatedState::LookAtNeighbour() {
    using Shared::AnimalAnim;
    const DollhouseAnimal* neighbour = animal.Others().TryGetNeighbour(animal);
    if (!neighbour) return;
    const bool isRight = neighbour->Position().x > animal.Position().x;
    Animations().PlayAnimation(isRight ? AnimalAnim::Right : AnimalAnim::Left, false);
}

void AnimatedState::Execute() {
    timer -= engine::Time::Delta();
    if (timer > 0) return;
    // Who has just hatched waits for the others.
    if (animal.OldState() == AnimalState::Spawn && animal.House().IsHatchingEggs()) return;
    if (!animal.TrySetRandomState(nextStates)) SetTimer();
}

void AnimatedState::SetTimer() {
    timer = engine::Random::Float(timeMinMax);
}

}
