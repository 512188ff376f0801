#pragma once
#include <string>
#include <string_view>

namespace Quillory::Subscription {

/// What an address and a password have to look like.
class Credentials {
public:
    /// As far as its form tells.
    static bool IsEmailValid(std::string_view email);
    /// `message` gets a line of the club's texts for each rule that is broken.
    static bool IsPasswordValid(std::string_view input, std::string& message);
};

}
