#include "online/gameserver/PacketFrames.h"

#include <algorithm>

namespace Kazven {

namespace {

void Append(Frame& frame, uint32_t number, int bytes) {
    for (int i = 0; i < bytes; ++i) frame.push_back(static_cast<uint8_t>(number >> (8 * i)));
}
uint32_t ReadNumber(std::span<const uint8_t> bytes) {
    uint32_t number = 0;
    for (size_t i = 0; i < bytes.size(); ++i) number |= static_cast<uint32_t>(bytes[i]) << (8 * i);
    return number;
}

}  // namespace

Frame PacketToBytes::Make(ePACKETID packetID, std::span<const uint8_t> bodyData) {
    Frame frame;
    frame.reserve(bodyData.size() + PacketDef::PACKET_HEADER_SIZE);
    Append(frame, static_cast<uint32_t>(bodyData.size() + PacketDef::PACKET_HEADER_SIZE), 4);
    Append(frame, static_cast<uint32_t>(packetID), 2);
    Append(frame, 0, 1);
    frame.insert(frame.end(), bodyData.begin(), bodyData.end());
    return frame;
}

bool PacketBufferManager::Write(std::span<const uint8_t> data) {
    if (received_.size() - ReadPos + data.size() > BufferSize) return false;
    received_.erase(received_.begin(),
                    received_.begin() + static_cast<std::ptrdiff_t>(std::exchange(ReadPos, 0)));
    received_.insert(received_.end(), data.begin(), data.end());
    return true;
}

bool PacketBufferManager::Read(PacketData& packet) {
    std::span<const uint8_t> unread = std::span(received_).subspan(ReadPos);
    if (broken_ || unread.size() < PacketDef::PACKET_HEADER_SIZE) return false;
    auto length = static_cast<int32_t>(ReadNumber(unread.first(4)));
    broken_ = length < PacketDef::PACKET_HEADER_SIZE || length > LongestFrame;
    if (broken_ || unread.size() < static_cast<size_t>(length)) return false;
    std::span<const uint8_t> frame = unread.first(static_cast<size_t>(length));
    std::span<const uint8_t> body = frame.subspan(PacketDef::PACKET_HEADER_SIZE);
    packet = {static_cast<int16_t>(ReadNumber(frame.subspan(4, 2))), frame[6], {body.begin(), body.end()}};
    ReadPos += frame.size();
    return true;
}

}  // namespace Kazven
