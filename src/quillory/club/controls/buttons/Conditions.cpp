#include "quillory/club/controls/buttons/Conditions.h"

#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription::UI {

namespace {
const engine::Registered<BaseCondition> registeredBase{"BaseCondition"};
const engine::Registered<IsAndroidCondition> registeredAndroid{"IsAndroidCondition"};
const engine::Registered<IsIOSCondition> registeredIOS{"IsIOSCondition"};
const engine::Registered<IsAmazonCondition> registeredAmazon{"IsAmazonCondition"};
const engine::Registered<IsEditorCondition> registeredEditor{"IsEditorCondition"};
const engine::Registered<EvaluateCondition> registeredEvaluate{
    engine::Registered<EvaluateCondition>("EvaluateCondition")
        .Calls("Evaluate", &EvaluateCondition::Evaluate)};
const engine::Registered<ActionOnEnable> registeredOnEnable{"ActionOnEnable"};
const engine::Registered<ActionOnDisable> registeredOnDisable{"ActionOnDisable"};
const engine::Registered<DisableOnSubscriptionDisabled> registeredDisable{"DisableOnSubscriptionDisabled"};
}

void EvaluateCondition::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("condition", condition);
    field("evaluateOnEnable", evaluateOnEnable);
    field("conditionTrue", conditionTrue);
    field("conditionFalse", conditionFalse);
}

void EvaluateCondition::OnEnable() {
    if (evaluateOnEnable) Evaluate();
}

void EvaluateCondition::Evaluate() {
    engine::CallAll(condition->Met() ? conditionTrue : conditionFalse);
}

void ActionOnEnable::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("action", action);
}

void ActionOnDisable::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("action", action);
}

void DisableOnSubscriptionDisabled::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("objectToDisable", objectToDisable);
}

void DisableOnSubscriptionDisabled::OnEnable() {
    Listen(SubscriptionDataConfig::SubscriptionEnabledChanged, &DisableOnSubscriptionDisabled::Show);
    Show(SubscriptionDataConfig::subscriptionEnabledOnPlatform());
}

}
