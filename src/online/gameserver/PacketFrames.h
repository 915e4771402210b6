#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "online/gameserver/Packets.h"

// The connection to the game server carries frames. Each has a header of 7 bytes, little-endian: the length of
// the whole frame (32 bits), the packet's id (16 bits), a type that is always 0 (8 bits). The body follows.
namespace Kazven {

using Frame = std::vector<uint8_t>;

// A packet as it was received.
struct PacketData {
    int16_t PacketID = 0;
    uint8_t Type = 0;
    std::vector<uint8_t> BodyData;
};

namespace PacketDef {
constexpr int16_t PACKET_HEADER_SIZE = 7;
}

namespace PacketToBytes {
Frame Make(ePACKETID packetID, std::span<const uint8_t> bodyData = {});
}

// Puts received bytes together to whole packets.
class PacketBufferManager {
public:
    // The longest frame: with it in the buffer, two reads more have room.
    static constexpr int MaxPacketSize = 2048, BufferSize = 809600,
                         LongestFrame = BufferSize - 2 * MaxPacketSize;

    // False when there is no room: then the other side has not kept to the frames.
    bool Write(std::span<const uint8_t> data);
    // Takes the next whole packet out; false when none is there yet, or after a length that no frame can have.
    bool Read(PacketData& packet);
    // Nothing can follow: frames have no mark by which a reader would find the next one.
    bool IsBroken() const { return broken_; }

private:
    std::vector<uint8_t> received_;
    size_t ReadPos = 0;  // begin of what has not been taken yet
    bool broken_ = false;
};

}  // namespace Kazven
