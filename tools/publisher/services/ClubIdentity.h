#pragma once
#include <optional>
#include <string>

#include "Store.h"

namespace publisher {

/// As an identity service knows somebody: "Google", "Apple", "Amazon" or "EmailPass", and the name there.
struct Person {
    std::string provider;
    std::string name;
};

/// Addresses are the same however they are typed.
std::string AsAddress(std::string text);

/// Whoever holds this token of that service. Nothing when it is none, has ended, or is another
/// service's.
std::optional<Person> PersonWith(const std::string& token, const std::string& provider, Store& store);
/// Nothing is kept of the person, neither the account nor its letters and the address for feedback.
void Forget(const Person& person, Store& store);

/// The address leaves the parents' panel, whoever has named it: only for those who get its letters.
void TakeFromPanel(const std::string& email, Store& store);
/// Keeps no letters about the panel for an address that nobody names any more.
void DropPanelLetters(const std::string& email, Store& store);

}
