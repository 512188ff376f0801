// How the catalogue finds games by what a parent types.
#include <algorithm>
#include <functional>
#include <numeric>
#include <tuple>

#include "engine/text/Letters.h"
#include "engine/text/Utf8.h"
#include "quillory/club/catalogue/GamesTabAssets.h"

namespace Quillory::Subscription {

namespace {

constexpr std::size_t SHORTEST_TERM = 2;
constexpr std::size_t SHORTEST_WORD = 3;
constexpr int TITLE_SCORE = 10;
constexpr int SUBTITLE_SCORE = 1;

bool IsLetterOrDigit(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

/// Without signs; too short ones are left out.
std::vector<std::string> WordsOf(std::string_view text) {
    std::vector<std::string> words;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(' '), text.size());
        std::string word;
        std::ranges::copy_if(text.substr(0, end), std::back_inserter(word), &IsLetterOrDigit);
        if (word.size() >= SHORTEST_WORD) words.push_back(std::move(word));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

int ScoreOf(const GamesTabGame& game, const std::vector<std::string>& words) {
    const std::string title = engine::InSmallLetters(game.title);
    const std::string subtitle = engine::InSmallLetters(game.subtitle);
    int score = 0;
    for (const std::string& word : words) {
        if (title.find(word) != title.npos) score += TITLE_SCORE;
        if (subtitle.find(word) != subtitle.npos) score += SUBTITLE_SCORE;
    }
    return score;
}

std::vector<char16_t> Utf16Of(std::string_view text) {
    std::vector<char16_t> units;
    while (!text.empty()) {
        const char32_t character = engine::TakeCharacter(text);
        if (character >= 0x10000) {
            units.push_back(static_cast<char16_t>(0xD7C0 + (character >> 10)));
            units.push_back(static_cast<char16_t>(0xDC00 + (character & 0x3FF)));
        } else {
            units.push_back(static_cast<char16_t>(character));
        }
    }
    return units;
}

}

std::vector<GamesTabGame*> GamesTabAssets::GetSearchedGameResults(std::string_view searchTerm) {
    if (engine::Utf16Length(searchTerm) < SHORTEST_TERM) return {};
    const std::string term = engine::InSmallLetters(searchTerm);
    const std::vector<std::string> words = WordsOf(term);

    struct Hit {
        int score;
        bool isFeatured;
        float similarity;
        GamesTabGame* game;
    };
    const auto isIn = [](const std::vector<int>& ids, int id) {
        return std::ranges::find(ids, id) != ids.end();
    };
    std::vector<Hit> hits;
    for (GamesTabGame& game : apps) {
        if (const int score = ScoreOf(game, words))
            hits.push_back({score, isIn(top_games_full, game.id) || isIn(new_games_full, game.id),
                            CalculateStringSimilarity(game.title, term), &game});
    }
    std::ranges::stable_sort(hits, std::greater(), [](const Hit& hit) {
        return std::tuple(hit.score, hit.isFeatured, hit.similarity);
    });

    std::vector<GamesTabGame*> games;
    for (const Hit& hit : hits) games.push_back(hit.game);
    return games;
}

float GamesTabAssets::CalculateStringSimilarity(std::string_view a, std::string_view b) {
    const std::size_t longer = std::max(engine::Utf16Length(a), engine::Utf16Length(b));
    if (longer == 0) return 1;
    const auto distance = static_cast<float>(ComputeLevenshteinDistance(a, b));
    return std::clamp(1 - distance / static_cast<float>(longer), 0.0f, 1.0f);
}

int GamesTabAssets::ComputeLevenshteinDistance(std::string_view a, std::string_view b) {
    const auto from = Utf16Of(a), to = Utf16Of(b);
    // One row of the table: the distances from what was read of `from` to each beginning of `to`.
    std::vector<int> distances(to.size() + 1);
    std::iota(distances.begin(), distances.end(), 0);
    for (const char16_t unit : from) {
        int diagonal = distances[0]++;
        for (std::size_t i = 0; i < to.size(); ++i) {
            const int replaced = diagonal + (unit == to[i] ? 0 : 1);
            diagonal = distances[i + 1];
            distances[i + 1] = std::min({replaced, diagonal + 1, distances[i] + 1});
        }
    }
    return distances.back();
}

}
