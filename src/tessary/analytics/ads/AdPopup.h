#pragma once
#include <optional>

#include "quillory/base/ads/AdLocation.h"
#include "tessary/shared/ui/popups/PopupBase.h"

namespace engine {
class Label;
}

namespace Tessary::Analytics {

/// Offers something for an ad that is watched, for coins, or for either. It is shown by its controller first,
/// then initialised, which ends an earlier offer.
class AdPopup : public Shared::UI::PopupBase {
public:
    enum class AdPopupType { AdOnly, AdAndCoins, CoinsOnly };

    void Init(engine::Callback<bool> onAdFinished, Action onClose, Quillory::AdLocationKeyword adLocation,
              std::string action, std::string label);
    void Init(int price, Action onBought, Action onNotEnoughCoins, Action onClose);
    void Init(int price, Action onBought, Action onNotEnoughCoins, engine::Callback<bool> onAdFinished,
              Action onClose, Quillory::AdLocationKeyword adLocation, std::string action, std::string label);
    /// `onAdFinished` learns whether the ad was watched to its end. `onClose` comes when the child turns the
    /// offer down, also by leaving the ad.
    void Init(AdPopupType type, engine::Callback<bool> onAdFinished, Action onClose,
              Quillory::AdLocationKeyword adLocation, std::string action, std::string label, int price,
              Action onBought, Action onNotEnoughCoins);

    static bool CanShowAdButton(AdPopupType type) { return type != AdPopupType::CoinsOnly; }
    static bool CanShowCoinsButton(AdPopupType type) { return type != AdPopupType::AdOnly; }
    void EnableAdButton(bool enable);
    void EnableBuyButton(bool enable);

    void Fields(engine::FieldVisitor& field) override;

private:
    struct Offer {
        Quillory::AdLocationKeyword adLocation;
        std::string action;
        std::string label;
        engine::Callback<bool> onAdFinished;
        Action onClose;
        int price = 0;
        Action onBought;
        Action onNotEnoughCoins;

        void OnAdFinished(bool success) const;
    };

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
