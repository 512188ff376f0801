#include "tessary/hexgame/effects/targeting/MagicWandTargetingSfx.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SortingGroup.h"
#include "engine/objects/routines/Tween.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Time.h"
#include "tessary/effects/cells/SortingOrderHelper.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/shared/animation/AnimationEventTrigger.h"

namespace Tessary::HexGame {

using engine::Ease;
using engine::ivec3;
using engine::Tween;

namespace {

const engine::Registered<MagicWandTargetingSfx> registered{"MagicWandTargetingSfx"};

constexpr float WAND_SCALE_TIME = 0.25f;

}

void MagicWandTargetingSfx::Fields(engine::FieldVisitor& field) {
    TargetingVfxBase::Fields(field);
    field("magicWand", magicWand);
    field("magicWandLocalOffset", magicWandLocalOffset);
    field("animator", animator);
    field("spellAnim", spellAnim);
    field("wandStarCenter", wandStarCenter);
    field("electricBoltMaterial", electricBoltMaterial);
    field("electricBoltSprites", electricBoltSprites);
    field("spriteShowTime", spriteShowTime);
    field("boltWidth", boltWidth);
    field("animationEventTrigger", animationEventTrigger);
    field("chargeSfx", chargeSfx);
    field("zapSfx", zapSfx);
}

void MagicWandTargetingSfx::OnWake() {
    initMagicWandScale = magicWand->LocalScale();
    Listen(animationEventTrigger->OnEventTriggered, [this] { isSpellCast = true; });
    Listen(animationEventTrigger->OnEventWithNameTriggered,
           [this](const std::string&) { isSpellCast = true; });
    TargetingVfxBase::OnWake();
}

void MagicWandTargetingSfx::OnUpdate() {
    for (const auto& bolt : bolts) bolt->points.front() = wandStarCenter->Position();
}

void MagicWandTargetingSfx::OnDisable() {
    HideBolts();
}

void MagicWandTargetingSfx::PlayEffect(TargetingMove move) {
    animator->SetEnabled(false);
    magicWand->SetLocalScale(0);
    magicWand->SetLocalPosition(magicWandLocalOffset);
    if (!move.targetCells.empty())
        SetSortingOrder(SortingOrderHelper::GetOrder(move.targetCells.front(), CellSortingOrderType::Vfx));
    Run(CastSpell(std::move(move)));
}

Routine MagicWandTargetingSfx::CastSpell(TargetingMove move) {
    PlaySfx(chargeSfx);
    Tween::Scale(*magicWand, initMagicWandScale, WAND_SCALE_TIME, {.easing = Ease::OutBack});
    co_await Seconds(WAND_SCALE_TIME);

    animator->SetEnabled(true);
    animator->Play(spellAnim);
    isSpellCast = false;
    // An animation without its event still strikes, if late.
    const double end = engine::Time::Now() + animator->Length(spellAnim);
    co_await engine::Until([this, end] { return isSpellCast || engine::Time::HasCome(end); });

    PlaySfx(zapSfx);
    for (const ivec3 cell : move.targetCells) ShowBolt(cell);
    for (std::size_t i = 0; i < electricBoltSprites.size(); ++i) {
        for (const auto& bolt : bolts) bolt->look.sprite = electricBoltSprites[i];
        co_await Seconds(spriteShowTime);
    }
    HideBolts();
    move.TargetAllCells();
    move.onAllCellsTargeted();

    animator->SetEnabled(false);
    Tween::Scale(*magicWand, vec3(0), WAND_SCALE_TIME, {.easing = Ease::InBack});
    co_await Seconds(WAND_SCALE_TIME);
    move.onEffectEnded();
}

void MagicWandTargetingSfx::ShowBolt(ivec3 cell) {
    const std::string name = "MagicWandBolt_(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) +
                             ", " + std::to_string(cell.z) + ")";
    SceneObject& object = SceneObject::Create(name, &Object());
    auto& group = object.Add<engine::SortingGroup>();
    group.order = SortingOrderHelper::GetOrder(cell, CellSortingOrderType::Vfx);
    group.isAtRoot = true;
    auto& bolt = object.Add<engine::LineRenderer>();
    bolt.isInWorld = true;
    bolt.points = {wandStarCenter->Position(), TilemapHelper::GetCellWorldPosition(cell)};
    bolt.material = electricBoltMaterial;
    bolt.look.startWidth = bolt.look.endWidth = boltWidth;
    bolts.emplace_back(bolt);
}

void MagicWandTargetingSfx::HideBolts() {
    for (const auto& bolt : bolts) bolt->Object().Destroy();
    bolts.clear();
}

}
