#pragma once
#include <optional>

#include "quillory/base/ads/AdLocation.h"
#include "tessary/shared/popups/PopupBase.h"

namespace engine {
class Label;
}

namespace Tessary::Analytics {

/// Offers something for an ad that is watched, for coins, or for either. It is shown by its controller first,
/// then initialised, which ends an earlier offer.
class AdPopup : public Shared::UI::PopupBase {
public:
    enum class AdPopupType { AdOnly, AdAndCoins, CoinsOnly };

    struct Offer {
        AdPopupType type = AdPopupType::AdOnly;
        /// When the child turns the offer down, also by leaving the ad.
        Action onClose;

        // --- the ad ------------------------------------------------------------------------------
        Quillory::AdLocationKeyword adLocation;
        std::string action;
        std::string label;
        /// Learns whether the ad was watched to its end.
        engine::Callback<bool> onAdFinished;

        // --- the coins ---------------------------------------------------------------------------
        int price = 0;
        Action onBought;
        Action onNotEnoughCoins;
    };
    void Init(Offer newOffer);

    static bool CanShowAdButton(AdPopupType type) { return type != AdPopupType::CoinsOnly; }
    static bool CanShowCoinsButton(AdPopupType type) { return type != AdPopupType::AdOnly; }
    void EnableAdButton(bool enable);
    void EnableBuyButton(bool enable);

    void Fields(engine::FieldVisitor& field) override;

private:
    void OnWatchAdButtonClicked();
    void OnBuyButtonClicked();
    void OnClosePopup();
    void RemoveCallbacks();

    Ref<Shared::UI::ButtonBase> adButton;
    Ref<Shared::UI::ButtonBase> buyButton;
    Ref<engine::Label> priceText;
    /// From `Init` until it was taken or turned down. A popup that is only put aside keeps it.
    std::optional<Offer> offer;
};

}
