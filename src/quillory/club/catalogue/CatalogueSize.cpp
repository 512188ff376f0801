#include "quillory/club/catalogue/CatalogueSize.h"

#include "engine/text/Utf8.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/catalogue/GamesTabAssets.h"

namespace Quillory::Subscription {

namespace {

constexpr std::size_t MOST_GAMES = 500;
/// A page builds a whole row at once.
constexpr std::size_t MOST_IN_A_ROW = 30;

struct List {
    const char* name;
    std::vector<int> GamesTabAssets::* ids;
    std::size_t longest;
};
constexpr List LISTS[] = {
    {"top_games_short", &GamesTabAssets::top_games_short, MOST_IN_A_ROW},
    {"top_games_full", &GamesTabAssets::top_games_full, MOST_GAMES},
    {"new_games_short", &GamesTabAssets::new_games_short, MOST_IN_A_ROW},
    {"new_games_full", &GamesTabAssets::new_games_full, MOST_GAMES},
    {"recommended_for_you_short", &GamesTabAssets::recommended_for_you_short, MOST_IN_A_ROW},
    {"recommended_for_you_full", &GamesTabAssets::recommended_for_you_full, MOST_GAMES},
    {"new_content", &GamesTabAssets::new_content, MOST_IN_A_ROW},
    {"all_vezarure_games_short", &GamesTabAssets::all_vezarure_games_short, MOST_IN_A_ROW},
    {"all_vezarure_games_full", &GamesTabAssets::all_vezarure_games_full, MOST_GAMES},
};

struct Text {
    const char* name;
    std::string GamesTabGame::* text;
    /// In UTF-16 units; more than any store takes.
    std::size_t longest;
};
constexpr Text TEXTS[] = {
    {"title", &GamesTabGame::title, 100},
    {"subtitle", &GamesTabGame::subtitle, 100},
    {"description", &GamesTabGame::description, 4000},
    {"new_content_title", &GamesTabGame::new_content_title, 100},
    {"new_content_description_short", &GamesTabGame::new_content_description_short, 200},
    {"new_content_description_long", &GamesTabGame::new_content_description_long, 4000},
};

void Tell(const std::string& cut, std::size_t longest) {
    QuilLogger::LogWarning("[GAMES TAB ASSETS] The catalogue is too long. Cut to " + std::to_string(longest) +
                           ": " + cut);
}

template <class Entry>
void CutList(std::vector<Entry>& list, std::size_t longest, const std::string& name) {
    if (list.size() <= longest) return;
    Tell("the " + std::to_string(list.size()) + " games of " + name, longest);
    list.erase(list.begin() + static_cast<std::ptrdiff_t>(longest), list.end());
}

bool CutText(std::string& text, std::size_t longest) {
    const std::size_t length = engine::CutUtf16(text, longest).size();
    if (length == text.size()) return false;
    text.resize(length);
    return true;
}

}

void CutToSize(GamesTabAssets& catalogue) {
    CutList(catalogue.apps, MOST_GAMES, "apps");
    for (const List& list : LISTS) CutList(catalogue.*list.ids, list.longest, list.name);
    for (GamesTabGame& game : catalogue.apps)
        CutList(game.similar_games, MOST_IN_A_ROW, "similar_games of game " + std::to_string(game.id));

    for (const Text& text : TEXTS) {
        std::string ids;
        for (GamesTabGame& game : catalogue.apps)
            if (CutText(game.*text.text, text.longest)) ids += " " + std::to_string(game.id);
        if (!ids.empty()) Tell("the letters of " + std::string(text.name) + " of game" + ids, text.longest);
    }
}

}
