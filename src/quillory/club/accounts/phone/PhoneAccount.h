#pragma once
#include <string>

#include "quillory/Quillory.h"

namespace Quillory {

/// The account that its owner has with the phone's maker. On a desktop the setting "phone_account" names it,
/// and "phone_identity_url" is asked in the maker's place.
class PhoneAccount {
public:
    struct Proof {
        /// What a server can check; empty when nobody signed in.
        std::string token;
        /// The account's address.
        std::string email;
        std::string error;
    };
    /// `provider` as the club's server names it, such as "Apple".
    static Task<Proof> Prove(std::string provider);
};

}
