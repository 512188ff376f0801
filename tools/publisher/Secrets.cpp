#include "Secrets.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <stdexcept>
#include <string_view>

namespace publisher {

namespace {

template <std::size_t size>
std::string Hexadecimal(const std::array<unsigned char, size>& bytes) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    for (const unsigned char byte : bytes) text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

std::string Derived(const std::string& password, const std::string& salt) {
    constexpr int Rounds = 100'000;
    std::array<unsigned char, 32> key{};
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                      Rounds, EVP_sha256(), static_cast<int>(key.size()), key.data());
    return Hexadecimal(key);
}

}

std::string RandomToken() {
    std::array<unsigned char, 16> bytes{};
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1)
        throw std::runtime_error("There are no random numbers");
    return Hexadecimal(bytes);
}

std::string Sealed(const std::string& password) {
    const std::string salt = RandomToken();
    return salt + ":" + Derived(password, salt);
}

bool Opens(const std::string& password, const std::string& sealed) {
    const std::size_t colon = sealed.find(':');
    if (colon == sealed.npos) return false;
    const std::string derived = Derived(password, sealed.substr(0, colon));
    const std::string expected = sealed.substr(colon + 1);
    return derived.size() == expected.size() &&
           CRYPTO_memcmp(derived.data(), expected.data(), derived.size()) == 0;
}

}
