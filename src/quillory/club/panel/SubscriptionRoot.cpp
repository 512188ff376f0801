#include "quillory/club/panel/SubscriptionRoot.h"

#include "engine/drawing/Screen.h"
#include "engine/objects/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "quillory/base/logging/QuilLogger.h"
#include "quillory/club/analytics/SubscriptionPlacement.h"
#include "quillory/club/analytics/SubscriptionQuilPulseAnalytics.h"
#include "quillory/club/catalogue/Banners.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/ContentTabType.h"
#include "quillory/club/config/SubscriptionDataConfig.h"
#include "quillory/club/controls/waiting/LoadingIndicatorController.h"
#include "quillory/club/gate/SubscriptionParentalGatePopup.h"
#include "quillory/club/layout/Fitting.h"
#include "quillory/club/layout/SafeAreaHelper.h"
#include "quillory/club/layout/ScreenShape.h"
#include "quillory/club/panel/bar/BaseNavigationBar.h"
#include "quillory/club/panel/menu/PrivoMark.h"
#include "quillory/club/panel/menu/SubscriptionAudioButtonGroup.h"
#include "quillory/club/panel/menu/SubscriptionPolicyGroup.h"
#include "quillory/club/panel/SubscriptionView.h"

using engine::LogLevel;
using engine::SceneObject;

namespace Quillory::Subscription {

namespace {

const engine::Registered<SubscriptionRoot> registered{"SubscriptionRoot"};
const engine::Registered<SubscriptionRootUtils> registeredUtils{"SubscriptionRootUtils"};

const std::map<ContentTabType, std::string_view> RESOURCE_NAMES{
    {ContentTabType::Profile, "ProfileTab"},
    {ContentTabType::ZeruZev, "ZeruzevTab"},
    {ContentTabType::Games, "GamesTab"},
    {ContentTabType::VezaRure, "VezaRureTab"},
};

/// How often a wait looks again, and how long a tab's content is waited for.
constexpr double CHECK_INTERVAL = 0.1;
constexpr int LONGEST_WAIT = 70;

std::string TemplatePath(std::string_view name) {
    return (ScreenShape::PortraitMode() ? "club/Prefabs/Portrait/" : "club/Prefabs/Landscape/") +
           std::string(name);
}

}

Ref<SubscriptionRoot> SubscriptionRoot::instance;
Ref<Views::TabUnavailableView> SubscriptionRoot::tabUnavailableView;

void SubscriptionRoot::Fields(engine::FieldVisitor& field) {
    Component::Fields(field);
    field("navigationBar", navigationBar);
    field("audioButtonGroup", audioButtonGroup);
    field("policyGroup", policyGroup);
    field("privoMark", privoMark);
    field("backgroundOverlay", backgroundOverlay);
    field("backgroundOverlayButton", backgroundOverlayButton);
    field("loadingIndicator", loadingIndicator);
    field("contentTabHolder", contentTabHolder);
    field("mainCanvasTransform", mainCanvasTransform);
}

SceneObject* SubscriptionRoot::MainCanvasTransform() {
    return instance ? instance->mainCanvasTransform.Get() : nullptr;
}

// --- the life of the panel ---------------------------------------------------------------------------------

void SubscriptionRoot::Start() {
    Init();
    engine::Scenes::SceneChanged.Add(engine::Forever, &SubscriptionRoot::SceneLoaded);
    UI::SafeAreaHelper::OnScreenOrientationChanged.Add(engine::Forever, &SubscriptionRoot::RefreshVisuals);
}

void SubscriptionRoot::Init() {
    if (instance) return;
    ScreenShape::UpdateOrientationPlacement();
    SceneObject& root = engine::Instantiate(engine::Templates::Load(TemplatePath("SubscriptionRoot")));
    root.name = "SubscriptionRoot";
    root.SetPersistent();
    instance = root.Get<SubscriptionRoot>();
    if (std::exchange(reloadVezaRureAssets, false)) SubscriptionAssets::LoadVezarureTabAssets();
}

void SubscriptionRoot::OnEnable() {
    Listen(OverlayStateChanged, &SubscriptionRoot::BackgroundOverlayEnabledChanged);
    Listen(navigationBar->OnButtonClicked, [](ContentTabType tab) { NavigationBarButtonClicked(tab); });
    Listen(backgroundOverlayButton->OnClick, &SubscriptionRoot::BackgroundOverlayClicked);
    backgroundOverlay->alpha = 0;
    BackgroundOverlayEnabledChanged(BackgroundOverlayEnabled);
    loadingIndicator->InstantDisable();
}

void SubscriptionRoot::OnDestroy() {
    if (instance == this) instance = nullptr;
}

void SubscriptionRoot::OnUpdate() {
    if (backgroundOverlay->Object().IsActive()) {
        backgroundOverlay->alpha = navigationBar->OpenCloseTransition();
        backgroundOverlay->SetInteractable(backgroundOverlay->alpha > 0);
        backgroundOverlay->blocksTouches = backgroundOverlay->alpha > 0;
    }

    if (!TabReady(loadingTab)) {
        loadingIndicator->Enable();
    } else if (loadingIndicator->Object().IsActive()) {
        loadingIndicator->Disable();
    }

    const bool isMenuHidden = !IsOpen() || AnyTabOpen();
    audioButtonGroup->ShouldClose = isMenuHidden;
    policyGroup->ShouldClose = isMenuHidden;
    if (privoMark) privoMark->ShouldClose = isMenuHidden;
    navigationBar->ShouldClose = !IsOpen();
}

void SubscriptionRoot::SceneLoaded() {
    if (!instance) return;
    std::erase_if(instance->contentTabs, [](const auto& entry) {
        const auto& tab = entry.second;
        if (tab && tab->IsActive()) return false;
        if (tab) tab->Destroy();
        return true;
    });
}

void SubscriptionRoot::RefreshVisuals() {
    if (!instance || !ScreenShape::UpdateOrientationPlacement()) return;
    const bool wasOpen = IsOpen();
    CloseUnavailableView();
    Close({}, false);
    SubscriptionRootUtils::Unparent();
    instance->Object().Destroy();
    instance = nullptr;
    reloadVezaRureAssets = true;
    if (wasOpen) Open(ContentTabType::None);
}

// --- opening -----------------------------------------------------------------------------------------------

void SubscriptionRoot::Open(ContentTabType tab, SubscriptionButtonPlacement placement,
                            std::optional<std::string_view> subPlacement) {
    SubscriptionPlacement::SetPlacements(placement, std::optional<std::string>(subPlacement));
    Open(tab);
}

Task<> SubscriptionRoot::Open(ContentTabType tab) {
    Init();
    if (TabOpen(tab)) {
        QuilLogger::LogFormat(LogLevel::Info, "Tab type '{0}' is already open.", {NameOf(tab)});
        co_return;
    }
    if (!co_await PassParentalGate(tab)) {
        QuilLogger::LogFormat(LogLevel::Info, "Failed to open tab parentalGateSuccess is {0}.", {"False"});
        co_return;
    }
    co_await ShowWhenReady(tab);
}

Task<bool> SubscriptionRoot::PassParentalGate(ContentTabType tab) {
    if (tab != ContentTabType::Profile) co_return true;
    engine::Answer<bool> decision;
    Popups::SubscriptionParentalGatePopup::Open(decision);
    // A gate that was destroyed has let nobody pass.
    const std::optional<bool> hasPassed = co_await decision;
    co_return hasPassed.value_or(false);
}

Task<> SubscriptionRoot::ShowWhenReady(ContentTabType tab) {
    Init();
    // The one for another page may have come behind the gate.
    CloseUnavailableView();
    loadingTab = tab;
    if (!TabReady(tab)) {
        SubscriptionDataConfig::TryLoadingConfig();
        for (int i = 0; i < LONGEST_WAIT && !TabReady(tab); ++i) co_await engine::Delay(CHECK_INTERVAL);
        // Somebody else has opened or closed something meanwhile.
        if (engine::Frame::IsQuitting() || !instance || loadingTab != tab) co_return;
    }
    if (TabReady(tab)) {
        instance->OpenTab(tab);
    } else {
        tabUnavailableView = Views::TabUnavailableView::Open();
        loadingTab = ContentTabType::None;
    }
}

bool SubscriptionRoot::TabReady(ContentTabType tab) {
    switch (tab) {
        case ContentTabType::Play:
        case ContentTabType::ZeruZev:
        case ContentTabType::None:
            return true;
        case ContentTabType::Profile:
            return SubscriptionDataConfig::isLoadedFromServer;
        case ContentTabType::Games:
            return SubscriptionAssets::GamesTab && !SubscriptionAssets::GamesTab->IsLoading();
        case ContentTabType::VezaRure:
            return SubscriptionAssets::VezaRureTab &&
                   !Banners::IsAnyLoading(*SubscriptionAssets::VezaRureTab);
    }
    QuilLogger::LogFormat(LogLevel::Info, "Tab type '{0}' ready condition not implemented. Aborting...",
                          {std::to_string(static_cast<int>(tab))});
    return false;
}

bool SubscriptionRoot::IsWaiting() {
    return !TabReady(loadingTab) || tabUnavailableView;
}

std::string SubscriptionRoot::GetResourceTabPath(ContentTabType tab) {
    return TemplatePath(RESOURCE_NAMES.at(tab));
}

void SubscriptionRoot::OpenTab(ContentTabType tab) {
    if (tab == ContentTabType::None || tab == ContentTabType::Play)
        return navigationBar->SwitchToButton(ContentTabType::Play);
    SubscriptionQuilPulseAnalytics::TabOpened(tab);
    TabOpened(tab);
    if (!RESOURCE_NAMES.contains(tab))
        return QuilLogger::LogFormat(LogLevel::Info,
                                     "Resource names dictionary does not contain a definition for '{0}'",
                                     {NameOf(tab)});
    Ref<SceneObject>& shown = contentTabs[tab];
    if (!shown)
        shown = engine::Instantiate(engine::Templates::Load(GetResourceTabPath(tab)), contentTabHolder.Get());
    for (const auto& [type, object] : contentTabs)
        if (object) object->SetActive(type == tab);
    UI::Fitting::FitAll(*shown);
    navigationBar->SwitchToButton(tab);
}

void SubscriptionRoot::CloseUnavailableView() {
    if (tabUnavailableView) tabUnavailableView->Close();
    tabUnavailableView = nullptr;
}

Task<> SubscriptionRoot::NavigationBarButtonClicked(ContentTabType tab) {
    CloseUnavailableView();
    if (!instance || TabOpen(tab) || !co_await PassParentalGate(tab)) co_return;
    if (tab != ContentTabType::Play) {
        co_await ShowWhenReady(tab);
        co_return;
    }
    loadingTab = tab;
    instance->CloseAllTabs("play_button");
    PlayButtonClicked();
}

// --- a game of the catalogue -------------------------------------------------------------------------------

void SubscriptionRoot::OpenSpecificGameInGamesTab(SubscriptionButtonPlacement placement,
                                                  std::optional<std::string_view> subPlacement, int appId) {
    Init();
    SubscriptionPlacement::SetPlacements(placement, std::optional<std::string>(subPlacement));
    ShowGame(appId);
}

Task<> SubscriptionRoot::ShowGame(int appId) {
    if (TabOpen(ContentTabType::Games)) {
        QuilLogger::LogFormat(LogLevel::Info, "Tab type '{0}' is already open.",
                              {NameOf(ContentTabType::Games)});
    } else {
        co_await ShowWhenReady(ContentTabType::Games);
        if (!instance || !TabOpen(ContentTabType::Games)) co_return;
    }
    instance->OpenGamesTabGameDetails(appId);
}

void SubscriptionRoot::OpenGamesTabGameDetails(int appId) {
    const auto tab = contentTabs.find(ContentTabType::Games);
    if (tab == contentTabs.end() || !tab->second) return QuilLogger::Log("Couldn't find games tab");
    tab->second->Call("OpenGameDetailView", std::to_string(appId));
}

// --- closing -----------------------------------------------------------------------------------------------

ContentTabType SubscriptionRoot::CurrentlyOpenTab() {
    if (!instance) return ContentTabType::None;
    for (const auto& [type, tab] : instance->contentTabs)
        if (tab && tab->IsActiveInHierarchy()) return type;
    return ContentTabType::None;
}

void SubscriptionRoot::Close(std::optional<std::string_view> closedFrom, bool sendPlayButtonEvent) {
    if (!instance) return;
    instance->CloseAllTabs(closedFrom);
    loadingTab = ContentTabType::Play;
    if (sendPlayButtonEvent) PlayButtonClicked();
}

void SubscriptionRoot::CloseAllTabs(std::optional<std::string_view> closedFrom) {
    const ContentTabType closed = CurrentlyOpenTab();
    for (const auto& [type, object] : contentTabs)
        if (object) object->SetActive(false);
    SubscriptionQuilPulseAnalytics::NavigationBarClosed(closed, closedFrom);
    SubscriptionPlacement::ClearPlacements();
    OnClosed();
}

void SubscriptionRoot::BackgroundOverlayClicked() {
    if (AnyTabOpen()) return;
    SubscriptionQuilPulseAnalytics::NavigationBarClosed(ContentTabType::None, "background");
    OnClosed();
    loadingTab = ContentTabType::Play;
}

void SubscriptionRoot::BackgroundOverlayEnabledChanged(bool isEnabled) {
    backgroundOverlay->Object().SetActive(isEnabled);
}

// --- what outlives the panel -------------------------------------------------------------------------------

Ref<SubscriptionRootUtils> SubscriptionRootUtils::instance;

void SubscriptionRootUtils::OnWake() {
    if (instance) return Object().DestroyNow();
    instance = this;
}

void SubscriptionRootUtils::Unparent() {
    if (!instance) return;
    instance->Object().SetParent(nullptr);
    instance->Object().SetPersistent();
}

}
