#pragma once
#include <string>
#include <vector>

#include "engine/objects/routines/Tween.h"
#include "tessary/Tessary.h"

namespace engine {
class GridLayout;
}

namespace Tessary::Collection {

class LevelRewardCollectionEntry;

/// The part of the collection in which the animals of a chest are.
class LevelRewardCollectionPopup : public Component {
public:
    static constexpr int REWARD_ENTRY_ROWS = 3;

    /// Named by the animals of the pieces in the chest.
    void Init(const std::vector<std::string>& rewards);
    void Appear(float time);
    /// Those of the chest that are seen, in the order of their pieces.
    const std::vector<Ref<LevelRewardCollectionEntry>>& RewardedEntries() const { return rewardedEntries; }
    /// Nothing for an animal that is not seen.
    Ref<LevelRewardCollectionEntry> FindRewarded(const std::string& animalKey) const;

    // What is lifted out of the grid leaves its place free.
    void LiftRewardedEntries(engine::Callback<SceneObject&> lift);
    void PutEntriesBack();

    void Fields(engine::FieldVisitor& field) override;

private:
    int StartIndex(int largestRewardedIndex) const;

    std::vector<Ref<LevelRewardCollectionEntry>> entries;
    Ref<engine::GridLayout> gridLayout;

    std::vector<Ref<LevelRewardCollectionEntry>> rewardedEntries;
    struct Lifted {
        Ref<SceneObject> entry;
        int siblingIndex;
        vec3 position;
    };
    std::vector<Lifted> liftedEntries;
    engine::TweenSlot scaling;
};

}
