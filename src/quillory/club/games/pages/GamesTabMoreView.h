#pragma once
#include <deque>
#include <string>
#include <vector>

#include "quillory/club/catalogue/GamesTabAssets.h"
#include "quillory/club/games/GamesTabPage.h"

namespace engine {
class GridLayout;
class Label;
class ScrollView;
}

namespace Quillory::Subscription::UI {

class BaseGameView;
class BasicButton;

/// All games of one group. Its tiles exist only while it is open.
class GamesTabMoreView : public GamesTabPage {
public:
    /// Opens with these games, in place of the ones before, or closes without any. The templates are the
    /// group's; there may be none for the icon.
    void Setup(const std::vector<GamesTabGame*>& games, const engine::SceneObject& gamePrefab,
               const engine::SceneObject* iconViewPrefab, const std::string& headerText,
               GamesTabGroupType type);

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;
    void OnEnable() override { EnabledStateChaged(); }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void AddTiles(std::size_t count);
    void OnTile(BaseGameView& tile);
    void OnBack(BasicButton&);
    void Dispose();

    Ref<engine::ScrollView> scrollRect;
    Ref<engine::GridLayout> gridLayoutGroup;
    Ref<engine::SceneObject> iconViewHolder;
    Ref<BasicButton> backButton;
    Ref<engine::Label> header;
    std::vector<Ref<BaseGameView>> views;
    /// Games that have no tile yet, and what their tiles are copied from.
    std::deque<GamesTabGame*> coming;
    Ref<const engine::SceneObject> prefab;
    Ref<engine::SceneObject> iconView;
    GamesTabGroupType gamesTabGroupType = GamesTabGroupType::All;
};

}
