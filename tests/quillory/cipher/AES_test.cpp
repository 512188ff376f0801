#include "quillory/base/cipher/AES.h"

#include <gmock/gmock.h>

#include "engine/files/Crypto.h"

using Quillory::AES;

TEST(AES, TextsComeBackAsTheyWere) {
    AES aes;
    for (const std::string text :
         {"", "signed_in", "Grüße an das Küken 🐣", "exactly 16 bytes", "a\nb\\\"c\""}) {
        const std::string cipherText = aes.Encrypt(text);
        EXPECT_EQ(cipherText.size() % 4, 0u);
        EXPECT_EQ(aes.Decrypt(cipherText), text);
    }
    EXPECT_EQ(aes.Encrypt("").size(), 24u);
    EXPECT_EQ(aes.Decrypt(aes.Encrypt(std::string("end\0\0", 5))), "end");
}

// The other apps that share the store have been writing this for years.
TEST(AES, IsTheCipherOfTheOtherApps) {
    const AES aes;
    const std::string bytes =
        aes.EncryptToBytes("A child loves this", "password", "salt", "0123456789abcdef");
    EXPECT_EQ(engine::ToBase64(bytes), "Ed90VNIN8B/hal6A7xt1a/xcAsFCVbgVzW4cJ8z+3gA=");
    EXPECT_EQ(aes.Decrypt(bytes, "password", "salt", "0123456789abcdef"), "A child loves this");
}

TEST(AES, BlanksStandForThePlusesThatWereLostOnTheWay) {
    AES aes;
    int withPlus = 0;
    for (int i = 0; i < 50; ++i) {
        std::string cipherText = aes.Encrypt(std::to_string(i));
        withPlus += cipherText.find('+') != std::string::npos;
        std::ranges::replace(cipherText, '+', ' ');
        EXPECT_EQ(aes.Decrypt(cipherText), std::to_string(i));
    }
    EXPECT_GT(withPlus, 0);
}

TEST(AES, WhatIsNoCipherTextIsAnErrorAndFreesTheLock) {
    AES aes;
    for (const char* text : {"", "no Base64!", "AAAA", "AAAAAAAAAAAAAAAAAAAAAA=="})
        EXPECT_THROW(aes.Decrypt(text), engine::CryptoError) << text;
    EXPECT_EQ(aes.Decrypt(aes.Encrypt("still open")), "still open");
}
