#include "engine/crypto/Crypto.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

std::string Digest(ByteView data, const EVP_MD* kind) {
    uint8_t digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &length, kind, nullptr))
        throw std::runtime_error("the digest is not available");
    return ToHexadecimal({digest, length});
}

std::optional<Bytes> Aes(ByteView data, ByteView key, ByteView vector, bool encrypt) {
    if (key.size() != 32 || vector.size() != 16)
        throw std::invalid_argument("AES takes a key of 32 bytes and a vector of 16");
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                       EVP_CIPHER_CTX_free);
    Bytes out(data.size() + 16);
    int length = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, key.data(), vector.data(), encrypt) ||
        !EVP_CipherUpdate(context.get(), out.data(), &length, data.data(), static_cast<int>(data.size())) ||
        !EVP_CipherFinal_ex(context.get(), out.data() + length, &rest))
        return std::nullopt;
    out.resize(static_cast<size_t>(length + rest));
    return out;
}

}  // namespace

namespace Crypto {

std::string Md5(ByteView data) { return Digest(data, EVP_md5()); }
std::string Sha256(ByteView data) { return Digest(data, EVP_sha256()); }

Bytes Pbkdf2(std::string_view password, ByteView salt, int iterations, size_t length) {
    Bytes key(length);
    if (!PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), salt.data(),
                           static_cast<int>(salt.size()), iterations, EVP_sha1(), static_cast<int>(length),
                           key.data()))
        throw std::runtime_error("the key cannot be derived");
    return key;
}

Bytes AesEncrypt(ByteView data, ByteView key, ByteView vector) {
    return Aes(data, key, vector, true).value();
}
std::optional<Bytes> AesDecrypt(ByteView data, ByteView key, ByteView vector) {
    return Aes(data, key, vector, false);
}

}  // namespace Crypto

std::string ToHexadecimal(ByteView data) {
    std::string text;
    for (uint8_t byte : data) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string ToBase64(ByteView data) {
    std::string text((data.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), data.data(), static_cast<int>(data.size()));
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
    if (text.size() % 4) return std::nullopt;
    if (text.empty()) return Bytes();
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::string_view letters = text.substr(0, text.size() - padding);
    // The decoder would skip blanks at the ends and take further padding for letters.
    for (char letter : letters)
        if (!std::isalnum(static_cast<unsigned char>(letter)) && letter != '+' && letter != '/')
            return std::nullopt;
    Bytes data(text.size() / 4 * 3);
    int length = EVP_DecodeBlock(data.data(), reinterpret_cast<const uint8_t*>(text.data()),
                                 static_cast<int>(text.size()));
    if (length < 0) return std::nullopt;
    data.resize(static_cast<size_t>(length) - padding);
    return data;
}

Bytes Deflate(ByteView data) {
    uLongf length = compressBound(data.size());
    Bytes packed(length);
    if (compress(packed.data(), &length, data.data(), data.size()) != Z_OK) throw std::bad_alloc();
    packed.resize(length);
    return packed;
}

std::optional<Bytes> Inflate(ByteView data, size_t limit) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();
    stream.next_in = const_cast<Bytef*>(data.data());
    stream.avail_in = static_cast<uInt>(data.size());
    Bytes out;
    int state = Z_OK;
    while (state == Z_OK && out.size() <= limit) {
        constexpr size_t Step = 64 << 10;
        size_t filled = out.size();
        out.resize(filled + Step);
        stream.next_out = out.data() + filled;
        stream.avail_out = Step;
        state = inflate(&stream, Z_NO_FLUSH);
        out.resize(filled + Step - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || out.size() > limit) return std::nullopt;
    return out;
}

}  // namespace engine
