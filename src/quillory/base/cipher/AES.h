#pragma once
#include <mutex>
#include <string>
#include <string_view>

namespace Quillory {

/// Enciphers texts for the store that all apps of the publisher share on a device, so each of them needs the
/// same password, salt and start vector: settings of the build. Whatever cannot be deciphered throws
/// `engine::CryptoError`. Made on the main thread, used from any.
class AES {
public:
    AES();

    /// As Base64.
    std::string Encrypt(std::string_view plainText);
    /// Also a cipher text whose "+" have become blanks on their way. NUL characters at the end are lost.
    std::string Decrypt(std::string_view cipherText);

    /// The settings take the place of what is empty. One at a time is up to the caller.
    std::string EncryptToBytes(std::string_view plainText, std::string_view password, std::string_view salt,
                               std::string_view initialVector) const;
    std::string Decrypt(std::string_view cipherTextBytes, std::string_view password, std::string_view salt,
                        std::string_view initialVector) const;

private:
    std::string Key(std::string_view password, std::string_view salt) const;

    const std::string PASSWORD;
    const std::string SALT;
    const std::string INITVECTOR;
    std::mutex LOCK;
};

}
