#include "engine/ui/widgets/Button.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

/// A button that applies the club's configuration again.
class ReloadSubscriptionConfig : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<engine::Button> reloadButton;
};

namespace {
const engine::Registered<ReloadSubscriptionConfig> registered{"ReloadSubscriptionConfig"};
}

void ReloadSubscriptionConfig::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("reloadButton", reloadButton);
}

void ReloadSubscriptionConfig::OnEnable() {
    Listen(reloadButton->OnClick, [] { SubscriptionDataConfig::ReloadConfig(); });
}

}
