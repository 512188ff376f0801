#pragma once
#include <memory>

#include "quillory/Quillory.h"

namespace Quillory {

/// Asks players, or their parents, for consent.
class IConsentPackageImplementation {
public:
    virtual ~IConsentPackageImplementation() = default;

    virtual bool CanShowSettingsPopup() const = 0;
    virtual Event<bool>& OnCanShowSettingsValueChanged() = 0;
    virtual void ShowConsentPopup() = 0;
    virtual void ShowSettingsPopup() = 0;
};

/// The consent popups as apps see them. Without an implementation there are none.
class ConsentPackage {
public:
    static void SetConsentPackageImplementation(
        std::unique_ptr<IConsentPackageImplementation> newImplementation);

    static bool CanShowSettingsPopup();
    static void AddOnCanShowSettingsValueChanged(const Callback<bool>& listener);
    static void RemoveOnCanShowSettingsValueChanged(const Callback<bool>& listener);
    static void ShowConsentPopup();
    static void ShowSettingsPopup();

private:
    static std::unique_ptr<IConsentPackageImplementation> implementation;
};

}
