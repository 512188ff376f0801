#include "tessary/collection/AnimalManager.h"
#include "tessary/collection/popups/pets/PetsCollectionEntry.h"
#include "tessary/collection/popups/pets/PetsCollectionPopup.h"
#include "tessary/shared/ui/UiKit.h"

using Quillory::SavedData;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Tessary::Collection {

class PetsCollection : public Shared::UI::UiKit {
protected:
    static AnimalManager& Animals() { return *AnimalManager::Instance; }
    void Open() {
        popup.TryInitialize(Animals().GetAllAnimalsData());
        popup.Show(0.5f);
        RunFor(1);
    }
    std::vector<PetsCollectionEntry*> Entries() {
        std::vector<PetsCollectionEntry*> shown;
        for (SceneObject* entry : popup.Object().Child("List/Viewport/Content")->Children())
            if (entry->IsActive()) shown.push_back(&entry->Get<PetsCollectionEntry>());
        return shown;
    }
    void Toggle(const char* tab) {
        popup.Object().Child(tab)->Get<PetsCollectionTab>().Click();
        RunFor(1);
    }
    static void SaveNew(std::string_view keys) {
        SavedData::SetString(PetsCollectionPopup::ANIMAL_NOTIFICATION_LIST_KEY, keys);
    }

    PetsCollectionPopup& popup =
        Make(R"({ "template": "collection/popups/pets" })").Get<PetsCollectionPopup>();
};

TEST_F(PetsCollection, FiltersBySpeciesAndByColors) {
    Open();
    const std::size_t all = Entries().size();
    EXPECT_EQ(all, Animals().GetAllAnimalsData().size());
    EXPECT_TRUE(Entries().front()->IsUnlocked());
    EXPECT_EQ(Entries().front()->Rarity(), 2) << "those with the most colours come first";

    Toggle("Rarity/Rare");
    Toggle("Species/Pompkins");
    for (PetsCollectionEntry* entry : Entries()) {
        EXPECT_EQ(entry->Rarity(), 2);
        EXPECT_EQ(entry->Animal()->Species, AnimalSpeciesType::Pompkins);
    }
    Toggle("Rarity/Common");
    for (PetsCollectionEntry* entry : Entries()) EXPECT_EQ(entry->Rarity(), 1);
    Toggle("Species/Pompkins");
    Toggle("Rarity/Common");
    EXPECT_EQ(Entries().size(), all);
}

TEST_F(PetsCollection, MarksNewAnimalsByTheirWholeNames) {
    SaveNew("Hopsels/Lolamona");
    EXPECT_FALSE(PetsCollectionPopup::IsAnimalNotificationShown("Hopsels/Lola"));
    PetsCollectionPopup::OnAnimalUnlocked("Hopsels/Lola");
    PetsCollectionPopup::OnAnimalUnlocked("Hopsels/Lola");
    EXPECT_TRUE(PetsCollectionPopup::IsAnimalNotificationShown("Hopsels/Lola"));
    EXPECT_EQ(SavedData::GetString(PetsCollectionPopup::ANIMAL_NOTIFICATION_LIST_KEY, ""),
              "Hopsels/Lolamona|Hopsels/Lola");
}

TEST_F(PetsCollection, SummonsTheChosenAnimalWhichIsNewNoMore) {
    std::vector<std::string> summoned;
    popup.OnAnimalSummoned.Add(engine::Forever, [&](const std::string& key) { summoned.push_back(key); });
    popup.TryInitialize(Animals().GetAllAnimalsData());
    const std::string chosen = Entries().front()->AnimalKey();
    SaveNew(chosen + "|" + chosen);
    Open();
    EXPECT_TRUE(PetsCollectionPopup::IsNewAnimalNotificationShown);
    EXPECT_EQ(popup.GetAllNewPetCollectionEntries().size(), 1);

    popup.SummonButton().Click();
    EXPECT_THAT(summoned, ElementsAre(chosen));
    EXPECT_FALSE(PetsCollectionPopup::IsNewAnimalNotificationShown) << "an empty list has no new animal";
    EXPECT_THAT(popup.GetAllNewPetCollectionEntries(), IsEmpty());
}

TEST_F(PetsCollection, ShowsTheFirstThatIsLeftWhenTheChosenOneIsFilteredOut) {
    Open();
    Toggle("Rarity/Mythic");
    EXPECT_FALSE(popup.SummonButton().Object().IsActive()) << "nobody has it yet";
    EXPECT_TRUE(popup.Object().Child("Inspector")->IsActive());
    EXPECT_FALSE(Entries().front()->Interactable());
}

}
