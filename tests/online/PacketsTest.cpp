#include <gtest/gtest.h>

#include "online/gameserver/PacketConnection.h"
#include "online/gameserver/PacketFields.h"
#include "online/gameserver/PacketFrames.h"
#include "support/TcpServer.h"

using namespace Kazven;

namespace {

std::vector<uint8_t> FromHexadecimal(std::string text) {
    std::erase(text, ' ');
    std::vector<uint8_t> bytes;
    for (size_t i = 0; i < text.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoi(text.substr(i, 2), nullptr, 16)));
    return bytes;
}

// Frames as the server and other versions of the game know them.
template <class Record>
void ExpectFrame(ePACKETID id, const Record& record, const std::string& bytes) {
    std::vector<uint8_t> expected = FromHexadecimal(bytes);
    EXPECT_EQ(PacketToBytes::Make(id, WritePacket(record)), expected);

    PacketBufferManager buffer;
    PacketData packet;
    ASSERT_TRUE(buffer.Write(expected) && buffer.Read(packet)) << bytes;
    EXPECT_EQ(packet.PacketID, static_cast<int>(id));
    auto read = ReadPacket<Record>(packet.BodyData);
    ASSERT_TRUE(read) << bytes;
    EXPECT_EQ(WritePacket(*read), packet.BodyData);
}

}  // namespace

TEST(Packets, HaveTheirBytes) {
    EXPECT_EQ(PacketToBytes::Make(ePACKETID::HEART_BEAT), FromHexadecimal("07000000 7017 00"));

    PKResDuplicateNickName name;
    name.errorCode = ERROR_CODE::SUCCESS;
    ExpectFrame(ePACKETID::NICK_NAME_DUPLICATE, name, "0A000000 C900 00 920001");
    name.errorCode = ERROR_CODE::DUPLICATE_NICK_NAME;
    ExpectFrame(ePACKETID::NICK_NAME_DUPLICATE, name, "0C000000 C900 00 9200CD03F1");

    PKReqRankingUpdate stage;
    stage.userUUID = "1a2b";
    stage.userNick = "Nari";
    stage.Score = 12;
    ExpectFrame(ePACKETID::RANKING_SCORE_UPDATE, stage,
                "1E000000 6400 00 96 A431613262 A44E617269 00 CB4028000000000000 C2 00");

    PKResPostBoxUpdate posts;
    posts.errorCode = ERROR_CODE::SUCCESS;
    posts.listPostBox = {{600003, 100, 0, "T", "D", 5}};
    ExpectFrame(ePACKETID::POST_BOX_UPDATE, posts,
                "20000000 0500 00 93 00 01 91 96 CE000927C3 CB4059000000000000 00 A154 A144 05");
}

TEST(Packets, ReadShorterLongerAndAbsentFields) {
    auto login = ReadPacket<PKResLogin>(FromHexadecimal("92 00 01"));
    ASSERT_TRUE(login && login->chaserServerInfo && login->chaserUserInfo);
    EXPECT_TRUE(login->chaserServerInfo->prevSeasonChampion);
    login = ReadPacket<PKResLogin>(FromHexadecimal("95 00 01 C0 C0 C0"));
    ASSERT_TRUE(login);
    EXPECT_FALSE(login->chaserServerInfo || login->chaserUserInfo);

    // A ninth field, a map with binary data, is skipped.
    auto user = ReadPacket<PKUserInfoBase>(FromHexadecimal("99 A161 A162 01 C3 05 C0 C0 07 81 A178 C40100"));
    ASSERT_TRUE(user);
    EXPECT_EQ(user->portrait_frame_key, 7);
}

TEST(Packets, RefuseWhatDoesNotFit) {
    struct Case {
        const char* body;
        bool reads;
    };
    for (const Case& c : {
             Case{"93 00 01 91 96 01 05 00 C0 C0 05", true},          // 5 as a double
             Case{"93 00 01 91 96 01 CA40A00000 00 C0 C0 05", true},  // as a float
             Case{"93 00 01 91 96 01 A135 00 C0 C0 05", false},       // as a text
             Case{"92 00 CE00011170", false},                         // 70000 in 16 bits
             Case{"92 00 CB3FF0000000000000", false},                 // a double in a whole number
             Case{"92 00", false},                                    // cut off
             Case{"DDFFFFFFFF 00 01", false},                         // four billion fields
             Case{"01", false},
             Case{"C0", false},
             Case{"", false},
         }) {
        EXPECT_EQ(ReadPacket<PKResPostBoxUpdate>(FromHexadecimal(c.body)).has_value(), c.reads) << c.body;
    }
    std::vector<uint8_t> deep(100000, 0x91);
    EXPECT_FALSE(ReadPacket<PKResBase>(deep));
}

TEST(Packets, ArePutTogetherFromWhateverReadsBring) {
    std::vector<uint8_t> first = PacketToBytes::Make(ePACKETID::USER_INFO, FromHexadecimal("920001"));
    std::vector<uint8_t> stream = first;
    for (uint8_t byte : PacketToBytes::Make(ePACKETID::HEART_BEAT)) stream.push_back(byte);
    PacketBufferManager buffer;
    PacketData packet;
    ASSERT_TRUE(buffer.Write(stream));
    ASSERT_TRUE(buffer.Read(packet));
    EXPECT_EQ(packet.BodyData.size(), 3u);
    ASSERT_TRUE(buffer.Read(packet));
    EXPECT_EQ(packet.PacketID, 6000);

    for (size_t i = 0; i < first.size(); ++i) {
        EXPECT_FALSE(buffer.Read(packet)) << i;
        ASSERT_TRUE(buffer.Write({&first[i], 1}));
    }
    EXPECT_TRUE(buffer.Read(packet));
    EXPECT_FALSE(buffer.IsBroken());
}

TEST(Packets, CloseTheConnectionWhenNobodyKeepsUp) {
    TcpServer server;
    auto connection = PacketConnection::Connect("127.0.0.1", server.Port);
    server.Accept();
    std::vector<uint8_t> flood;
    for (int i = 0; i <= PacketConnection::MostWaiting; ++i)
        for (uint8_t byte : PacketToBytes::Make(ePACKETID::HEART_BEAT)) flood.push_back(byte);
    server.Write(flood);
    EXPECT_EQ(server.Read(flood), 0u);
}

TEST(Packets, RefuseLengthsThatNoFrameCanHave) {
    for (int length : {6, 0, -1, 805505}) {
        PacketBufferManager buffer;
        PacketData packet;
        std::vector<uint8_t> header(7);
        for (int i = 0; i < 4; ++i) header[static_cast<size_t>(i)] = static_cast<uint8_t>(length >> (8 * i));
        buffer.Write(header);
        EXPECT_FALSE(buffer.Read(packet));
        EXPECT_TRUE(buffer.IsBroken()) << length;
    }
    // The longest one arrives in reads of 2,048 bytes.
    std::vector<uint8_t> longest =
        PacketToBytes::Make(ePACKETID::USER_INFO, std::vector<uint8_t>(805504 - 7));
    PacketBufferManager buffer;
    PacketData packet;
    for (size_t at = 0; at < longest.size(); at += 2048) {
        EXPECT_FALSE(buffer.Read(packet));
        ASSERT_TRUE(
            buffer.Write(std::span(longest).subspan(at, std::min<size_t>(2048, longest.size() - at))));
    }
    EXPECT_TRUE(buffer.Read(packet));
}
