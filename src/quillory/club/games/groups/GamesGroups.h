#pragma once
#include "quillory/club/games/groups/BaseGamesGroup.h"

namespace engine {
class GridLayout;
}

namespace Quillory::Subscription::UI {

class OneSelectionGameView;

class RecommendedGamesGroup : public BaseGamesGroup {
protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;
};

/// A grid of two columns that is as high as its games.
class AllGamesGroup : public BaseGamesGroup {
public:
    void Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;

private:
    Ref<engine::GridLayout> layoutGroup;
};

/// A row that is as high as its tiles.
class PictureGamesGroup : public BaseGamesGroup {
public:
    void Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) override;
};

class NewGamesGroup : public PictureGamesGroup {
protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;
};

class TopGamesGroup : public PictureGamesGroup {
protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;
};

class NewContentGameGroup : public PictureGamesGroup {
protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;
};

/// The one list of a tab that has no other groups. Its tiles take colours in turn.
class SingleSelectionGroup : public BaseGamesGroup {
public:
    Event<OneSelectionGameView&> DownloadClicked;

    void Setup(std::vector<GamesTabGame*>& games, const std::string& headerText) override;
    void Dispose() override;

    void Fields(engine::FieldVisitor& field) override;

protected:
    bool GameAssetsValid(const GamesTabGame& game) const override;

private:
    void OnDownload(OneSelectionGameView& view);

    std::vector<engine::Color> prefabColors{
        {0.98f, 0.92f, 1.00f, 1}, {0.87f, 0.95f, 0.94f, 1}, {0.94f, 0.91f, 1.00f, 1},
        {1.00f, 0.95f, 0.92f, 1}, {1.00f, 0.92f, 0.95f, 1}, {0.94f, 0.91f, 1.00f, 1},
        {1.00f, 0.95f, 0.92f, 1}, {0.98f, 0.92f, 1.00f, 1},
    };
};

}
