#include "quillory/ads/quil_ads/QuilAds.h"

#include "engine/authored/Fields.h"
#include "quillory/ads/quil_ads/QuilAdsAndroid.h"
#include "quillory/base/ads/AdServices.h"

namespace Quillory::Ads {

void ConversionLevel::Fields(engine::FieldVisitor& field) {
    field("keyword", keyword);
    field("link", link);
}

void ConversionModel::Fields(engine::FieldVisitor& field) {
    field("name", name);
    field("keyword", keyword);
    field("ad_type", ad_type);
    field("levels", levels);
}

/// Makes every event an operation that native code can call.
struct Receiver {
    template <int id>
    static engine::Registered<QuilAds> WithOperations(engine::Registered<QuilAds> registered) {
        if constexpr (id == QuilAdsEvent::COUNT) {
            return registered;
        } else if constexpr (id == QuilAdsEvent::PODUCTION_APP_ID_REQUEST) {
            return WithOperations<id + 1>(std::move(registered));  // nobody answers it
        } else {
            return WithOperations<id + 1>(
                std::move(registered).Calls(QuilAds::METHOD_NAMES[id], &QuilAds::Receive<id>));
        }
    }
};

namespace {
const engine::Registered<QuilAds> registered =
    Receiver::WithOperations<0>(engine::Registered<QuilAds>("QuilAds"));
}

Ref<QuilAds> QuilAds::instance;
std::unique_ptr<InterfaceNativeBridge> QuilAds::quilAds = std::make_unique<QuilAdsAndroid>();

void QuilAds::OnWake() {
    if (instance) {
        if (&instance->Object() != &Object()) Object().DestroyNow();
        return;
    }
    instance = this;
    Object().SetParent(nullptr);
    Object().SetPersistent();
}

void QuilAds::InitNativeBridge() {
    quilAds->InitNativeBridge(Object().name);
    for (int id = 0; id < QuilAdsEvent::COUNT; ++id)
        quilAds->SetEventCallback(static_cast<QuilAdsEvent::eventId>(id),
                                  {this, [id](const std::string& message) {
                                       events[id]({static_cast<QuilAdsEvent::eventId>(id), message});
                                   }});
}

void QuilAds::Init() {
    if (is_initialized) return;
    quilAds->Init();
    is_initialized = true;
    initialization_completion.Set(true);
}

void QuilAds::WhenStarted(void (InterfaceNativeBridge::*operation)()) {
    if (is_initialized) (*quilAds.*operation)();
}

void QuilAds::ShowPanel(bool animated) {
    if (is_initialized) quilAds->ShowPanel(animated, AdServices::GetPanelAdOffset());
}

void QuilAds::HidePanel(bool animated) {
    if (is_initialized) quilAds->HidePanel(animated);
}

Task<> QuilAds::AddFilter(std::string filter) {
    co_await initialization_completion;
    quilAds->AddFilter(filter);
}

Task<> QuilAds::RemoveFilter(std::string filter) {
    co_await initialization_completion;
    quilAds->RemoveFilter(filter);
}

Task<std::vector<std::string>> QuilAds::GetFilters() {
    co_await initialization_completion;
    co_return quilAds->GetFilters();
}

Task<> QuilAds::SetTargetAdCampaign(std::string campaign_id) {
    co_await initialization_completion;
    quilAds->SetTargetAdCampaign(campaign_id);
}

Task<std::string> QuilAds::GetTargetAdCampaign() {
    co_await initialization_completion;
    co_return quilAds->GetTargetAdCampaign();
}

}
