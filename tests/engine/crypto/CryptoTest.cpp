#include <gtest/gtest.h>

#include "engine/crypto/Crypto.h"
#include "engine/crypto/Guid.h"
#include "support/World.h"

using namespace engine;

TEST(Crypto, KnownAnswers) {
    EXPECT_EQ(Crypto::Md5(AsBytes("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Crypto::Sha256(AsBytes("abc")),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // RFC 6070, second case.
    EXPECT_EQ(ToBase64(Crypto::Pbkdf2("password", AsBytes("salt"), 2, 20)), "6mwBTcctb4zNHtkqzh1B8NjeiVc=");
    // NIST SP 800-38A, F.2.5: the first block.
    Bytes key = *FromBase64("YD3rEBXKcb4rc67whX13gR81LAc7YQjXLZgQowkU3/Q="),
          vector = *FromBase64("AAECAwQFBgcICQoLDA0ODw==");
    Bytes plain = *FromBase64("a8G+4i5An5bpPX4Rc5MXKg=="), cipher = Crypto::AesEncrypt(plain, key, vector);
    EXPECT_EQ(ToBase64(ByteView(cipher).first(16)), "9YxMBNbl8bp3nqv7X3v71g==");
    EXPECT_EQ(Crypto::AesDecrypt(cipher, key, vector), plain);
}

TEST(Crypto, DamagedDataGivesNothing) {
    Bytes key(32, 1), vector(16, 2);
    Bytes cipher = Crypto::AesEncrypt(AsBytes("some text"), key, vector);
    EXPECT_EQ(Crypto::AesDecrypt(ByteView(cipher).first(15), key, vector), std::nullopt);
    EXPECT_EQ(Crypto::AesDecrypt({}, key, vector), std::nullopt);

    for (const char* text : {"abc", "ab=c", "a===", "ab c", "äää", "===="})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;

    std::string text(100000, 'x');
    Bytes packed = Deflate(AsBytes(text));
    EXPECT_EQ(AsText(*Inflate(packed, text.size())), text);
    EXPECT_EQ(Inflate(packed, text.size() - 1), std::nullopt);
    packed.pop_back();
    EXPECT_EQ(Inflate(packed), std::nullopt);
}

TEST(Guid, SeededRunsRepeatThemselvesButNotTheirPredecessor) {
    auto firstIds = [](World& world, int runs) {
        std::vector<std::string> ids;
        for (int run = 0; run < runs; ++run) {
            AppOptions options = world.app->Options();
            world.app.reset();
            world.app = std::make_unique<App>(options);
            ids.push_back(Guid::Make().Text());
        }
        return ids;
    };
    std::vector<std::string> ids[2];
    for (auto& some : ids) {
        World world;
        some = firstIds(world, 2);
    }
    EXPECT_EQ(ids[0], ids[1]);
    EXPECT_NE(ids[0][0], ids[0][1]);
}
