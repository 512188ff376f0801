#pragma once
#include "quillory/club/controls/buttons/BasicButton.h"

namespace engine {
class Label;
}

namespace Quillory::Subscription::UI {

/// Says who is signed in, with the first letter on a badge.
class DisplayNameContent : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowName();

    Ref<engine::Label> imageLetterText;
    Ref<engine::Label> emailText;
};

/// Is there only for those who are not signed in with an account of their own.
class SignInGroup : public engine::Component {
protected:
    void OnWake() override;
    void OnEnable() override { Evaluate(); }

private:
    void Evaluate();
};

/// Leads through the gate to the sign-in page.
class SignInButton : public BasicButton {
protected:
    void OnEnable() override;

private:
    static Task<> OpenSignIn();
};

/// Leads to the account or, without one, to the sign-in page.
class ManageAccountButton : public BasicButton {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void ShowText();

    Ref<engine::Label> buttonText;
};

}
