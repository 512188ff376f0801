#pragma once
#include <string>

namespace publisher {

/// 32 random hexadecimal digits, for sessions.
std::string RandomToken();
/// Six random digits, for letters that a person reads.
std::string RandomCode();

/// What is stored in place of a password, and whether a password is the one behind it.
std::string Sealed(const std::string& password);
bool Opens(const std::string& password, const std::string& sealed);

}
