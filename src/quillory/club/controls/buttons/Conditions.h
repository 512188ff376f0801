#pragma once
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Something that templates can ask.
class BaseCondition : public engine::Component {
public:
    bool Met() const { return ConditionMet(); }

protected:
    virtual bool ConditionMet() const { return true; }
};

// What the build is made for.
class IsAndroidCondition : public BaseCondition {
public:
    static constexpr bool GetValue() { return true; }

protected:
    bool ConditionMet() const override { return GetValue(); }
};
class IsIOSCondition : public BaseCondition {
public:
    static constexpr bool GetValue() { return false; }

protected:
    bool ConditionMet() const override { return GetValue(); }
};
class IsAmazonCondition : public BaseCondition {
public:
    static constexpr bool GetValue() { return false; }

protected:
    bool ConditionMet() const override { return GetValue(); }
};
class IsEditorCondition : public BaseCondition {
public:
    static constexpr bool GetValue() { return false; }

protected:
    bool ConditionMet() const override { return GetValue(); }
};

/// Makes one or the other calls, as a condition says.
class EvaluateCondition : public engine::Component {
public:
    void Evaluate();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    Ref<BaseCondition> condition;
    bool evaluateOnEnable = false;
    std::vector<engine::WiredCall> conditionTrue;
    std::vector<engine::WiredCall> conditionFalse;
};

/// Makes calls whenever it is switched on.
class ActionOnEnable : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override { engine::CallAll(action); }

private:
    std::vector<engine::WiredCall> action;
};

/// Makes calls whenever it is switched off.
class ActionOnDisable : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnDisable() override { engine::CallAll(action); }

private:
    std::vector<engine::WiredCall> action;
};

/// Hides an object where there is no club.
class DisableOnSubscriptionDisabled : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;

private:
    void Show(bool isEnabled) { objectToDisable->SetActive(isEnabled); }

    Ref<engine::SceneObject> objectToDisable;
};

}
