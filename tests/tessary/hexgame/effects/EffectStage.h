#pragma once
#include <filesystem>

#include "engine/Authored.h"
#include "engine/drawing/Tilemap.h"
#include "engine/files/Content.h"
#include "engine/Stage.h"
#include "engine/time/Time.h"
#include "quillory/base/saved_data/SavedData.h"
#include "tessary/effects/cells/TilemapHelper.h"
#include "tessary/effects/VfxSet.h"

namespace Tessary::HexGame {

using engine::Authored;
using engine::ivec3;

/// A board without tiles, and somebody who writes down what effects report and when.
class EffectStage : public engine::Stage {
protected:
    EffectStage() {
        SceneObject& slope = SceneObject::Create("Slope");
        slope.SetLocalAngles({-90, 0, 0});
        TilemapHelper::SetTilemapReference(SceneObject::Create("Board", &slope).Add<engine::Tilemap>());
    }

    CellCallback OnCell() {
        return {&root, [this](ivec3 cell) {
                    cells.push_back(cell);
                    times.push_back(Passed());
                }};
    }
    Action OnAll() {
        return {&root, [this] {
                    ++allCount;
                    allTime = Passed();
                }};
    }
    void Play(TargetingVfxBase& effect, std::vector<ivec3> targets, float duration = 0) {
        Begin();
        effect.PlayVfx({{TileColorType::Blue}, std::move(targets), OnCell(), OnAll(), duration});
    }
    void Begin() {
        start = engine::Time::Now();
        cells.clear();
        times.clear();
        allCount = 0;
    }
    double Passed() const { return engine::Time::Now() - start; }
    void ExpectTimes(const std::vector<double>& expected) const {
        ASSERT_EQ(times.size(), expected.size());
        for (std::size_t i = 0; i < expected.size(); ++i)
            EXPECT_NEAR(times[i], expected[i], FRAME) << "hit " << i;
    }

    static constexpr double FRAME = 1 / 60.0 + 1e-4;
    double start = 0;
    std::vector<ivec3> cells;
    /// Of the cells, in seconds after the start.
    std::vector<double> times;
    int allCount = 0;
    double allTime = 0;
};

}
