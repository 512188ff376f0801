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

/// Whoever holds this token of that service. Nothing when it is none, or another service's.
std::optional<Person> PersonWith(const std::string& token, const std::string& provider, Store& store);
/// The person's tokens are no longer worth anything, and an address with a password is free again.
void Forget(const Person& person, Store& store);

}
