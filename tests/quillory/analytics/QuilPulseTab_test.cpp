#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/InputField.h"
#include "quillory/analytics/developers/QuilPulseTabController.h"
#include "quillory/analytics/ServiceStage.h"

namespace Quillory::QuilPulsePackage {

class QuilPulseTab : public ServiceStage {
protected:
    QuilPulseTab() {
        ABTesting::state = ABTesting::STATE_DISABLED;
        SavedData::SetString("quil_pulse_pseudo_id_long", "-42");
        root.Add<engine::Canvas>();
        tab = &engine::Instantiate(engine::Templates::Load("quillory/quil-pulse-tab"), &root);
    }
    std::string UserId() const { return tab->Child("UserId/Text")->Get<engine::Label>().GetText(); }
    std::span<engine::SceneObject* const> Events() const {
        return tab->Child("Events/Viewport/Content")->Children();
    }
    double AfterTyping(const std::string& text) {
        tab->Child("Percentage")->Get<engine::InputField>().SetText(text);
        tab->Get<QuilPulseTabController>().SetCurrentValue();
        return QuilPulseWrapper::UserPercentage();
    }

    Ref<engine::SceneObject> tab;
};

TEST_F(QuilPulseTab, ShowsTheInstallAtOnceAndTheEventsWhenTheyAreKnown) {
    EXPECT_EQ(UserId(), "User ID: -42");
    EXPECT_TRUE(Events().empty());
    Configure(R"({"ev":"ping","en":true,"mts":0,"mp":-1,"p":0.5,"pr":[{"k":"0-600","v":"60"}]})",
              R"("customEvents":[{"ev":"Gameplay","mts":3}],)");
    Start();
    ASSERT_TRUE(RunUntil(&QuilPulseWrapper::IsInitialized)) << log;
    ASSERT_EQ(Events().size(), 2);
    EXPECT_EQ(Events()[0]->FindInChildren<engine::Label>()->GetText(),
              "ping\nEnabled: True\nMaximum times event can be tracked: infinite\n"
              "Maximum amount of additional parameters: -1\nPercentage of events tracked: 0.5\n"
              "Custom Parameters: \n  '0-600': '60'");

    tab->Get<QuilPulseTabController>().OnClickUserId();
    EXPECT_EQ(UserId(), "User ID copied");
    RunFor(1.1);
    EXPECT_EQ(UserId(), "User ID: -42");
}

TEST_F(QuilPulseTab, ChangesTheSamplingValue) {
    EXPECT_EQ(AfterTyping("0,25"), 0.25);
    EXPECT_EQ(AfterTyping("1.5"), 1);
    EXPECT_EQ(AfterTyping("-3"), 0);
    EXPECT_EQ(AfterTyping("half"), 0);
}

}
