#include "quillory/base/privacy/ConsentPackage.h"

namespace Quillory {

std::unique_ptr<IConsentPackageImplementation> ConsentPackage::implementation;

void ConsentPackage::SetConsentPackageImplementation(
    std::unique_ptr<IConsentPackageImplementation> newImplementation) {
    implementation = std::move(newImplementation);
}

bool ConsentPackage::CanShowSettingsPopup() {
    return implementation && implementation->CanShowSettingsPopup();
}

void ConsentPackage::AddOnCanShowSettingsValueChanged(const Callback<bool>& listener) {
    if (implementation) implementation->OnCanShowSettingsValueChanged().Add(listener);
}

void ConsentPackage::RemoveOnCanShowSettingsValueChanged(const Callback<bool>& listener) {
    if (implementation) implementation->OnCanShowSettingsValueChanged().Remove(listener);
}

void ConsentPackage::ShowConsentPopup() {
    if (implementation) implementation->ShowConsentPopup();
}

void ConsentPackage::ShowSettingsPopup() {
    if (implementation) implementation->ShowSettingsPopup();
}

}
