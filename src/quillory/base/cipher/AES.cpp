#include "quillory/base/cipher/AES.h"

#include <algorithm>

#include "engine/files/Crypto.h"
#include "engine/settings/Settings.h"

using engine::Settings;

namespace Quillory {

namespace {

std::string_view Or(std::string_view text, std::string_view fallback) {
    return text.empty() ? fallback : text;
}

}

AES::AES()
    : PASSWORD(Settings::Text("aes_password")),
      SALT(Settings::Text("aes_salt")),
      INITVECTOR(Settings::Text("aes_init_vector")) {}

std::string AES::Encrypt(std::string_view plainText) {
    const std::lock_guard lock(LOCK);
    return engine::ToBase64(EncryptToBytes(plainText, {}, {}, {}));
}

std::string AES::Decrypt(std::string_view cipherText) {
    const std::lock_guard lock(LOCK);
    std::string base64(cipherText);
    std::ranges::replace(base64, ' ', '+');
    std::string plainText = Decrypt(engine::FromBase64(base64), {}, {}, {});
    plainText.resize(plainText.find_last_not_of('\0') + 1);
    return plainText;
}

std::string AES::EncryptToBytes(std::string_view plainText, std::string_view password, std::string_view salt,
                                std::string_view initialVector) const {
    return engine::EncryptAes(plainText, Key(password, salt), Or(initialVector, INITVECTOR));
}

std::string AES::Decrypt(std::string_view cipherTextBytes, std::string_view password, std::string_view salt,
                         std::string_view initialVector) const {
    return engine::DecryptAes(cipherTextBytes, Key(password, salt), Or(initialVector, INITVECTOR));
}

std::string AES::Key(std::string_view password, std::string_view salt) const {
    constexpr int rounds = 1000;
    constexpr std::size_t length = 32;
    return engine::DeriveKey(Or(password, PASSWORD), Or(salt, SALT), rounds, length);
}

}
