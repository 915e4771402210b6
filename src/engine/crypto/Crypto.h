#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<uint8_t>;
using ByteView = std::span<const uint8_t>;

inline ByteView AsBytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
inline std::string AsText(ByteView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

namespace Crypto {

std::string Md5(ByteView data);     // 32 lower-case hexadecimal digits
std::string Sha256(ByteView data);  // 64 of them

// HMAC-SHA1.
Bytes Pbkdf2(std::string_view password, ByteView salt, int iterations, size_t length);

// AES-256, CBC, PKCS#7 padding: a key of 32 bytes, a vector of 16. Decrypting gives nothing when length or
// padding are wrong.
Bytes AesEncrypt(ByteView data, ByteView key, ByteView vector);
std::optional<Bytes> AesDecrypt(ByteView data, ByteView key, ByteView vector);

}  // namespace Crypto

std::string ToHexadecimal(ByteView data);  // lower case
std::string ToBase64(ByteView data);
std::optional<Bytes> FromBase64(std::string_view text);

// zlib streams. Inflating gives nothing for damaged data and for more than `limit` bytes.
Bytes Deflate(ByteView data);
std::optional<Bytes> Inflate(ByteView data, size_t limit = size_t{64} << 20);

}  // namespace engine
