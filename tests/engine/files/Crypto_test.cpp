/*
 * Compares hashing, key derivation and AES with published results, then checks round trips, the
 * refusal of bad input by CryptoError, Base64 and the form of random identifiers.
 */
#include "engine/files/Crypto.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Crypto, MatchesThePublishedTestVectors) {
    EXPECT_THAT(Sha512("abc"),
                testing::StartsWith("ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"));
    // RFC 6070
    EXPECT_EQ(
        ToBase64(DeriveKey("passwordPASSWORDpassword", "saltSALTsaltSALTsaltSALTsaltSALTsalt", 4096, 25)),
        "PS7sT+QchJuAyNg2YsDkSospGpZM8vBwOA==");
    // NIST SP 800-38A, F.2.5, first block
    const std::string key = FromBase64("YD3rEBXKcb4rc67whX13gR81LAc7YQjXLZgQowkU3/Q=");
    const std::string start = FromBase64("AAECAwQFBgcICQoLDA0ODw==");
    const std::string plain = FromBase64("a8G+4i5An5bpPX4Rc5MXKg==");
    // Padding adds a second block to the 16 bytes, so only the first one is compared.
    EXPECT_EQ(ToBase64(EncryptAes(plain, key, start).substr(0, 16)), "9YxMBNbl8bp3nqv7X3v71g==");
}

TEST(Crypto, CipherTextsComeBackAndDamagedOnesAreRefused) {
    const std::string key = RandomBytes(32);
    const std::string start = RandomBytes(16);
    for (const std::string& text : {std::string(), std::string("连击"), std::string(1000, 'x')})
        EXPECT_EQ(DecryptAes(EncryptAes(text, key, start), key, start), text);
    // An empty text is padded to one block of 16 bytes, which are 24 characters in Base64. That is
    // why an empty cipher text is refused below.
    EXPECT_EQ(ToBase64(EncryptAes("", key, start)).size(), 24u);
    EXPECT_THROW(DecryptAes("short", key, start), CryptoError);
    EXPECT_THROW(DecryptAes("", key, start), CryptoError);
    EXPECT_THROW(EncryptAes("text", "short", start), CryptoError);
}

TEST(Crypto, Base64) {
    for (const char* bytes : {"", "a", "ab", "abc"}) EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes);
    // Wrong lengths, misplaced padding, foreign characters and even a line break at the end are
    // refused, not skipped.
    for (const char* broken : {"a", "YQ=", "Y=Q=", "====", "Y Q=", "Y*==", "YQ==\n"})
        EXPECT_THROW(FromBase64(broken), CryptoError) << broken;
}

TEST(Crypto, Identifiers) {
    EXPECT_THAT(RandomIdentifier(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}"));
    EXPECT_NE(RandomIdentifier(), RandomIdentifier());
}
