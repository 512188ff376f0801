#include "Secrets.h"

#include <sodium.h>

#include <array>
#include <stdexcept>

namespace publisher {

std::string RandomToken() {
    std::array<unsigned char, 16> bytes{};
    randombytes_buf(bytes.data(), bytes.size());
    std::array<char, 2 * bytes.size() + 1> text{};
    return sodium_bin2hex(text.data(), text.size(), bytes.data(), bytes.size());
}

std::string RandomCode() {
    return std::to_string(100'000 + randombytes_uniform(900'000));
}

std::string Sealed(const std::string& password) {
    std::array<char, crypto_pwhash_STRBYTES> sealed{};
    if (crypto_pwhash_str(sealed.data(), password.data(), password.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE,
                          crypto_pwhash_MEMLIMIT_INTERACTIVE) != 0)
        throw std::runtime_error("There is not enough memory to seal a password");
    return sealed.data();
}

bool Opens(const std::string& password, const std::string& sealed) {
    return crypto_pwhash_str_verify(sealed.c_str(), password.data(), password.size()) == 0;
}

}
