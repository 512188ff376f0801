/*
 * Wraps OpenSSL's hash, key derivation, AES and random functions, and adds hexadecimal and Base64
 * texts. Results go into strings sized beforehand, which OpenSSL fills through the `Bytes` casts.
 * Both AES directions share one function, and result codes go through `Check`, except those of
 * Base64, which are lengths. No state is kept between calls.
 */
#include "engine/files/Crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace engine {

namespace {

constexpr std::size_t BlockLength = 16;

// Success is exactly 1. `RAND_bytes` can also return -1, so a test for non-zero would not do.
void Check(int result, const char* failure) {
    if (result != 1) throw CryptoError(failure);
}

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string ToHex(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const char c : bytes) {
        // A `char` may be signed, and a negative one would index before `digits`. 0xAF gives 10
        // and 15, so `af`.
        const auto byte = static_cast<unsigned char>(c);
        text += {digits[byte >> 4], digits[byte & 15]};
    }
    return text;
}

std::string Aes(bool isEncrypting, std::string_view input, std::string_view key,
                std::string_view startVector) {
    if (key.size() != 32 || startVector.size() != BlockLength)
        throw CryptoError("The key or start vector has a wrong length");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(),
                                                                            &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 16 bytes: 16 bytes of plain text become 32. The true length is known only
    // after the last step.
    std::string output(input.size() + BlockLength, '\0');
    int length = 0;
    int last = 0;
    Check(EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(startVector),
                            isEncrypting),
          "The cipher cannot start");
    Check(
        EVP_CipherUpdate(cipher.get(), Bytes(output), &length, Bytes(input), static_cast<int>(input.size())),
        "The cipher failed");
    // Writes behind what the update gave. When decrypting, this step examines and drops the
    // padding.
    Check(EVP_CipherFinal_ex(cipher.get(), Bytes(output) + length, &last),
          "This cipher text was made with another key");
    output.resize(static_cast<std::size_t>(length + last));
    return output;
}

}

std::string Sha512(std::string_view text) {
    std::string hash(64, '\0');
    Check(EVP_Digest(text.data(), text.size(), Bytes(hash), nullptr, EVP_sha512(), nullptr),
          "The hash failed");
    return ToHex(hash);
}

std::string DeriveKey(std::string_view password, std::string_view salt, int rounds, std::size_t length) {
    std::string key(length, '\0');
    Check(PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), Bytes(salt),
                                 static_cast<int>(salt.size()), rounds, static_cast<int>(length), Bytes(key)),
          "No key can be derived");
    return key;
}

std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view startVector) {
    return Aes(true, plain, key, startVector);
}

std::string DecryptAes(std::string_view cipher, std::string_view key, std::string_view startVector) {
    return Aes(false, cipher, key, startVector);
}

std::string ToBase64(std::string_view bytes) {
    // Four characters for every three bytes begun, and one for the zero that OpenSSL appends: 4
    // bytes need 8 + 1, and the returned 8 cuts the zero off.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(
        static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::string FromBase64(std::string_view text) {
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    // `EVP_DecodeBlock` lets blanks around the text pass, so they are refused here, as is a `=`
    // before the padding.
    const bool isClean = text.find_first_of("= \t\r\n") >= text.size() - padding;
    std::string bytes(text.size() / 4 * 3, '\0');
    if (!isClean || text.size() % 4 != 0 ||
        EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size())) !=
            static_cast<int>(bytes.size()))
        throw CryptoError("This text is not Base64");
    // OpenSSL counts padding as zero bytes: `TQ==` decodes to 3 bytes, of which 1 stays.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    Check(RAND_bytes(Bytes(bytes), static_cast<int>(count)), "There are no random bytes");
    return bytes;
}

std::string RandomIdentifier() {
    std::string text = ToHex(RandomBytes(16));
    // Each place counts the dashes already put in, so the order must be ascending: 32 digits
    // become 36 characters.
    for (const std::size_t place : {8, 13, 18, 23}) text.insert(place, 1, '-');
    return text;
}

}
