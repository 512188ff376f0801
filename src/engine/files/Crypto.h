#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

/// A text that is not Base64, a cipher text that the key does not fit, or a key of the wrong length.
class CryptoError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Texts are bytes here, and so are keys. From any thread.

/// In small hexadecimal digits.
std::string Sha512(std::string_view text);
/// PBKDF2 with HMAC-SHA-1.
std::string DeriveKey(std::string_view password, std::string_view salt, int rounds, std::size_t length);

/// AES-256 in CBC mode with PKCS#7 padding: a key of 32 bytes and a start vector of 16.
std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view startVector);
std::string DecryptAes(std::string_view cipher, std::string_view key, std::string_view startVector);

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

/// Nobody can guess these; the game's own chances come from `Random`.
std::string RandomBytes(std::size_t count);
/// Random hexadecimal digits in groups of 8-4-4-4-12.
std::string RandomIdentifier();

}
