/*
 * Converts values to MessagePack bytes and back. Write walks a value recursively and appends to
 * one Buffer, partly through the library's packer and partly directly in WriteFloating, so the
 * order of the calls is the order of the bytes. For reading, the library first unpacks the bytes
 * into its own objects within limits, and Read then copies these into values.
 */
#include "engine/data/MessagePack.h"

#define MSGPACK_NO_BOOST
#include <bit>
#include <limits>
#include <msgpack.hpp>

namespace engine {

namespace {

// Read calls itself once for each level of nesting, so this limit on the unpacker also bounds the
// stack that Read takes.
constexpr size_t DeepestNesting = 64;

// The packer writes through this member, so its name and parameters must stay as the library
// expects them.
struct Buffer {
    std::vector<uint8_t> bytes;
    void write(const char* data, size_t size) { bytes.insert(bytes.end(), data, data + size); }
};

// The library shortens whole floating-point numbers to integers, which readers of records may refuse.
template <class Bits>
void WriteFloating(Buffer& buffer, uint8_t mark, Bits bits) {
    buffer.bytes.push_back(mark);
    // The highest byte goes first, as the format demands: 1.0 as Float has the bits 0x3F800000 and
    // is written as CA 3F 80 00 00.
    for (int shift = std::numeric_limits<Bits>::digits - 8; shift >= 0; shift -= 8)
        buffer.bytes.push_back(static_cast<uint8_t>(bits >> shift));
}

void Write(Buffer& buffer, const Value& value) {
    msgpack::packer<Buffer> packer(buffer);
    auto text = [&](const std::string& content) {
        packer.pack_str(static_cast<uint32_t>(content.size()));
        packer.pack_str_body(content.data(), static_cast<uint32_t>(content.size()));
    };
    switch (value.GetKind()) {
        case Value::Kind::Nothing: packer.pack_nil(); break;
        case Value::Kind::Bool: value.AsBool() ? packer.pack_true() : packer.pack_false(); break;
        case Value::Kind::Int:
        case Value::Kind::Long: packer.pack_int64(value.AsLong()); break;
        case Value::Kind::Float: WriteFloating(buffer, 0xCA, std::bit_cast<uint32_t>(value.AsFloat())); break;
        case Value::Kind::Double:
            WriteFloating(buffer, 0xCB, std::bit_cast<uint64_t>(value.AsDouble()));
            break;
        case Value::Kind::Text: text(value.GetText()); break;
        case Value::Kind::List:
            // The count goes before the elements, and exactly that many values must follow, or a
            // reader would take what comes next for an element.
            packer.pack_array(static_cast<uint32_t>(value.GetList().size()));
            for (const Value& element : value.GetList()) Write(buffer, element);
            break;
        case Value::Kind::Map:
            packer.pack_map(static_cast<uint32_t>(value.GetMap().Size()));
            for (const auto& [key, member] : value.GetMap()) {
                text(key);
                Write(buffer, member);
            }
            break;
    }
}

// The bytes do not tell Int from Long, so the size decides: a Long of 5 comes back as Int, while
// 3000000000 stays Long.
Value Whole(int64_t number) {
    bool isShort =
        number >= std::numeric_limits<int32_t>::min() && number <= std::numeric_limits<int32_t>::max();
    return isShort ? Value(static_cast<int32_t>(number)) : Value(number);
}

Value Read(const msgpack::object& read) {
    switch (read.type) {
        case msgpack::type::NIL: return {};
        case msgpack::type::BOOLEAN: return read.via.boolean;
        case msgpack::type::POSITIVE_INTEGER:
            if (read.via.u64 > static_cast<uint64_t>(std::numeric_limits<int64_t>::max()))
                return static_cast<double>(read.via.u64);
            return Whole(static_cast<int64_t>(read.via.u64));
        case msgpack::type::NEGATIVE_INTEGER: return Whole(read.via.i64);
        // The library keeps both widths as a double. Going back to float loses nothing, since the
        // number was one before.
        case msgpack::type::FLOAT32: return static_cast<float>(read.via.f64);
        case msgpack::type::FLOAT64: return read.via.f64;
        case msgpack::type::STR: return std::string(read.via.str.ptr, read.via.str.size);
        case msgpack::type::ARRAY: {
            ValueList list;
            for (const msgpack::object& element : read.via.array) list.push_back(Read(element));
            return list;
        }
        case msgpack::type::MAP: {
            ValueMap map;
            // Keys that are not text are turned into text. When a key comes twice, the later value
            // wins but keeps the first one's place.
            for (const auto& [key, member] : read.via.map) map.Set(Read(key).AsText(), Read(member));
            return map;
        }
        default: return ValueMap();
    }
}

}  // namespace

std::vector<uint8_t> WriteMessagePack(const Value& value) {
    Buffer buffer;
    Write(buffer, value);
    // A member of a local is not moved by a plain return; without the move the bytes would be
    // copied.
    return std::move(buffer.bytes);
}

std::optional<Value> ReadMessagePack(std::span<const uint8_t> bytes) {
    // An element takes at least a byte: what claims more would only fill the memory.
    size_t most = bytes.size();
    msgpack::unpack_limit limit(most, most, most, most, most, DeepestNesting);
    try {
        auto read = msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size(), nullptr,
                                    nullptr, limit);
        return Read(read.get());
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

}  // namespace engine
