#include "tessary/shared/popups/PopupsController.h"

#include <stdexcept>

#include "engine/ui/Image.h"
#include "tessary/shared/coins/CoinsBar.h"
#include "tessary/shared/coins/CoinsController.h"

using engine::Tween;

namespace Tessary::Shared::UI {

namespace {
const engine::Registered<PopupsController> registered{"PopupsController"};
}

void PopupsController::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("backgroundFade", backgroundFade);
    field("popups", popups);
    field("coinsBar", coinsBar);
}

void PopupsController::OnWake() {
    for (const auto& popup : popups) {
        popupDictionary.emplace(popup->PopupType(), popup);
        popup->Hide(0);
    }
    initBackgroundFadeColor = backgroundFade->GetColor();
    SetBackgroundAlpha(0);
    backgroundFade->Object().SetActive(false);
    if (!coinsBar) return;
    coinsBar->SetState();
    coinsBar->Hide(0, 0);
}

void PopupsController::OnStart() {
    if (coinsBar) coinsBar->SetCount(CoinsController::Instance->CurrentCount(), false);
}

void PopupsController::OnEnable() {
    for (const auto& popup : popups) Listen(popup->OnClose, &PopupsController::OnPopupClosed, popup);
    if (coinsBar) CoinsController::OnCoinsCountUpdated.Add(coinsBar.Get(), &CoinsBar::SetCount);
}

void PopupsController::OnDisable() {
    if (coinsBar) CoinsController::OnCoinsCountUpdated.Remove(coinsBar.Get(), &CoinsBar::SetCount);
}

// --- popups ------------------------------------------------------------------------------------------------

PopupBase& PopupsController::Find(PopupType type) const {
    const auto found = popupDictionary.find(type);
    if (found == popupDictionary.end())
        throw std::out_of_range("There is no popup " + std::string(engine::NameOf(type)) + " on " +
                                Object().Path());
    return *found->second;
}

PopupBase& PopupsController::ShowPopup(PopupType type) {
    PopupBase& popup = Find(type);
    ShowPopup(popup);
    return popup;
}

void PopupsController::ShowPopup(PopupBase& popup) {
    if (activePopup && activePopup != &popup) activePopup->Hide(0);
    activePopup = popup;
    popup.Show(POPUP_SHOW_TIME);
    OnPopupShown(popup.PopupType());
    FadeInBackground(POPUP_SHOW_TIME);
}

void PopupsController::HidePopup(PopupBase& popup) {
    if (activePopup == &popup) {
        HideActivePopup();
    } else {
        popup.Hide(0);
    }
}

void PopupsController::HideActivePopup() {
    if (!activePopup) return;
    activePopup->Hide(POPUP_HIDE_TIME);
    activePopup = nullptr;
    OnPopupHidden();
    FadeOutBackground(POPUP_HIDE_TIME);
}

void PopupsController::TryMinimizeActivePopup() {
    if (!activePopup) return;
    minimizedPopup = activePopup;
    activePopup->Hide(0);
    activePopup = nullptr;
    OnPopupHidden();
    FadeOutBackground(0);
}

void PopupsController::TryShowMinimizedPopup() {
    if (!minimizedPopup) return;
    ShowPopup(*minimizedPopup);
    minimizedPopup = nullptr;
}

// --- around them -------------------------------------------------------------------------------------------

void PopupsController::TryShowCoinsBar(float time) {
    if (coinsBar) coinsBar->Show(time, 0);
}

void PopupsController::TryHideCoinsBar(float time) {
    if (coinsBar) coinsBar->Hide(time, 0);
}

void PopupsController::SetInFrontOfFade(SceneObject& element) {
    MoveToPopups(element);
    element.SetLastSibling();
}

void PopupsController::SetBehindFade(SceneObject& element) {
    MoveToPopups(element);
    element.SetFirstSibling();
}

void PopupsController::MoveToPopups(SceneObject& element) {
    const vec3 scale = element.LocalScale();
    element.SetParent(backgroundFade->Object().Parent());
    element.SetLocalScale(scale);
}

void PopupsController::FadeInBackground(float time) {
    backgroundFade->Object().SetActive(true);
    backgroundFade->catchesTouches = true;
    FadeBackground(initBackgroundFadeColor.a, time, {});
}

void PopupsController::FadeOutBackground(float time) {
    backgroundFade->catchesTouches = false;
    FadeBackground(0, time, {this, [this] { backgroundFade->Object().SetActive(false); }});
}

void PopupsController::FadeBackground(float alpha, float time, Action callback) {
    fadeTweenId.Cancel();
    if (time > 0) {
        fadeTweenId = Tween::Value<float>(this, backgroundFade->GetColor().a, alpha, time,
                                          {this, &PopupsController::SetBackgroundAlpha},
                                          {.onEnd = std::move(callback)});
    } else {
        SetBackgroundAlpha(alpha);
        callback();
    }
}

void PopupsController::SetBackgroundAlpha(float alpha) {
    backgroundFade->SetColor(initBackgroundFadeColor.WithAlpha(alpha));
}

}
