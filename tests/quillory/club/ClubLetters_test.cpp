#include <gtest/gtest.h>

#include "engine/files/Content.h"
#include "engine/ui/Label.h"
#include "quillory/club/ClubStage.h"

namespace Quillory::Subscription {

using ClubLetters = ClubStage;

/// 12 points, on a phone whose shorter side has 1080 units.
constexpr float SMALLEST = 32;

TEST_F(ClubLetters, AreLargeEnoughForAPhone) {
    const auto templates = engine::AssetsFolder() / "templates";
    int seen = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(templates / "club")) {
        const auto path = std::filesystem::relative(file.path(), templates).replace_extension();
        // The developers' console has letters of its own.
        if (file.path().extension() != ".json" || path.parent_path() == "club/developers") continue;
        const engine::SceneObject& tree = engine::Templates::Load(path.string());
        for (const engine::Label* label : tree.FindAllInChildren<engine::Label>(true)) {
            const engine::TextStyle& style = label->Style();
            EXPECT_GE(style.fits ? style.smallestSize : style.size, SMALLEST)
                << path << ": " << label->Object().name;
            ++seen;
        }
    }
    EXPECT_GT(seen, 20);
}

}
