#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace engine {
class Button;
class Image;
class Label;
}

namespace Quillory::Subscription {

/// A switch of `LocalOverrides` in the developers' console. It counts from the next time on that the club's
/// configuration is applied.
class SubscriptionTabButtonScript : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    void Toggle();
    void Show();

    /// What it is called, and the name of its override.
    std::string setting_name;
    std::string settings_value;
    Ref<engine::Label> textTitle;
    Ref<engine::Label> textButton;
    Ref<engine::Button> btn;
    Ref<engine::Image> img;
    bool isEnabled = false;
};

/// A button that writes its name into the log.
class SubscriptionTabButtonWithAction : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnWake() override;

private:
    std::string setting_name;
    Ref<engine::Label> textTitle;
    Ref<engine::Button> btn;
};

/// Shows who is signed in, as this device knows it.
class SubscriptionTabTextUpdate : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::Label> textTitle;
};

}
