#include "tessary/debugging/TessaryDebugTab.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/saved_data/Saved.h"
#include "tessary/analytics/CoreGameABTest.h"
#include "tessary/debugging/widgets/HexDebugButton.h"
#include "tessary/debugging/widgets/HexDebugSlider.h"
#include "tessary/debugging/widgets/HexDebugToggle.h"
#include "tessary/shared/progress/HexGameData.h"

using engine::Color;
using Tessary::Analytics::CoreGameABTest;
using Tessary::Shared::HexGameData;

namespace Tessary::Debugging {

namespace {

const engine::Registered<TessaryDebugTab> registered{"TessaryDebugTab"};

Quillory::Saved<bool> areAllRoomsUnlocked{std::string(TessaryDebugTab::ALL_ROOMS_UNLOCKED_SAVE_DATA_KEY)};
Quillory::Saved<bool> skipsTutorial{std::string(TessaryDebugTab::SKIP_TUTORIAL_SAVE_DATA_KEY)};
/// Asking the test itself would decide it.
Quillory::Saved<int> savedVariant{std::string(CoreGameABTest::AB_TEST_SAVEDATA_KEY)};

std::string VariantName(int variant) {
    const auto named = CoreGameABTest::testVariantNames.find(variant);
    return named == CoreGameABTest::testVariantNames.end() ? "Unknown" : std::string(named->second);
}

std::vector<TunedNumber>& TunedNumbers() {
    static std::vector<TunedNumber> all;
    return all;
}

}

TunedNumber::TunedNumber(std::string_view name, float& value, float min, float max)
    : name(name), value(&value), min(min), max(max) {
    TunedNumbers().push_back(*this);
    std::ranges::sort(TunedNumbers(), {}, &TunedNumber::name);
}

bool TessaryDebugTab::IsAllRoomsUnlocked() {
    return areAllRoomsUnlocked;
}

bool TessaryDebugTab::IsSkipTutorialEnabled() {
    return skipsTutorial;
}

void TessaryDebugTab::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("allRoomsUnlockedToggle", allRoomsUnlockedToggle);
    field("skipTutorialToggle", skipTutorialToggle);
    field("levelSelectSlider", levelSelectSlider);
    field("levelSelectionMessageText", levelSelectionMessageText);
    field("levelSelectButton", levelSelectButton);
    field("tunedSliders", tunedSliders);
    field("variantIDText", variantIDText);
    field("variantNameText", variantNameText);
    field("refreshButton", refreshButton);
    field("aVersionButton", aVersionButton);
    field("bVersionButton", bVersionButton);
}

void TessaryDebugTab::OnWake() {
    Listen(levelSelectButton->OnClick, &TessaryDebugTab::SetLevel);
}

void TessaryDebugTab::OnEnable() {
    allRoomsUnlockedToggle->Init("All rooms unlocked", IsAllRoomsUnlocked(), {this, [](bool isOn) {
                                                                                  areAllRoomsUnlocked = isOn;
                                                                                  OnAllRoomsUnlocked(isOn);
                                                                              }});
    InitLevels();
    for (std::size_t i = 0; i < std::min(tunedSliders.size(), TunedNumbers().size()); ++i) {
        const TunedNumber& number = TunedNumbers()[i];
        tunedSliders[i]->Init(std::string(number.name),
                              HexDebug::HexDebugSlider::Number{*number.value, number.min, number.max},
                              {this, [value = number.value](float chosen) { *value = chosen; }});
    }
    InitVariants();
    skipTutorialToggle->Init("Skip tutorial", IsSkipTutorialEnabled(), {this, [](bool isOn) {
                                                                            skipsTutorial = isOn;
                                                                            OnSkipTutorial(isOn);
                                                                        }});
}

// --- levels

void TessaryDebugTab::InitLevels() {
    constexpr int FewestLevels = 100;
    nextLevel = HexGameData::GetMaxLevelNumber();
    levelSelectSlider->Init(
        "Level",
        HexDebug::HexDebugSlider::WholeNumber{.value = HexGameData::GetCurrentLevelNumber(),
                                              .min = 1,
                                              .max = std::max(FewestLevels, nextLevel)},
        {this, &TessaryDebugTab::SelectLevel});
}

void TessaryDebugTab::SelectLevel(int level) {
    struct Note {
        const char* text;
        Color color;
    };
    const Note note = level == nextLevel  ? Note{"Next level", {0, 1, 0, 1}}
                      : level > nextLevel ? Note{"Possible errors while loading level", {1, 0, 0, 1}}
                                          : Note{"", {1, 1, 1, 1}};
    selectedLevel = level;
    levelSelectSlider->SetTextColor(note.color);
    levelSelectionMessageText->SetColor(note.color);
    levelSelectionMessageText->SetText(note.text);
}

void TessaryDebugTab::SetLevel() {
    HexGameData::SetCurrentLevelNumber(selectedLevel);
    OnCurrentLevelChanged(selectedLevel);
}

// --- the A/B test

void TessaryDebugTab::InitVariants() {
    refreshButton->Init("Refresh", {this, &TessaryDebugTab::RefreshABTest});
    aVersionButton->Init(VariantName(CoreGameABTest::AB_TEST_A_VERSION),
                         {this, &TessaryDebugTab::SetVariant, CoreGameABTest::AB_TEST_A_VERSION});
    bVersionButton->Init(VariantName(CoreGameABTest::AB_TEST_B_VERSION),
                         {this, &TessaryDebugTab::SetVariant, CoreGameABTest::AB_TEST_B_VERSION});
    RefreshABTest();
}

void TessaryDebugTab::RefreshABTest() {
    variantIDText->SetText(std::to_string(savedVariant));
    variantNameText->SetText(VariantName(savedVariant));
}

void TessaryDebugTab::SetVariant(int variant) {
    CoreGameABTest::DebugSetABTestVariant(variant);
    RefreshABTest();
}

}
