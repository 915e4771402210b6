#include "engine/data/Utf8.h"

#include <clocale>
#include <cwctype>

namespace engine {

std::u32string FromUtf8(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto lead = static_cast<unsigned char>(text[i]);
        size_t length = lead < 0x80                   ? 1
                        : lead >= 0xC2 && lead < 0xE0 ? 2
                        : lead >= 0xE0 && lead < 0xF0 ? 3
                        : lead >= 0xF0 && lead < 0xF5 ? 4
                                                      : 0;
        char32_t letter = length == 1 ? lead : lead & (0x7F >> length);
        bool whole = length > 0 && i + length <= text.size();
        for (size_t k = 1; whole && k < length; ++k) {
            auto next = static_cast<unsigned char>(text[i + k]);
            whole = (next & 0xC0) == 0x80;
            letter = letter << 6 | (next & 0x3F);
        }
        constexpr char32_t Least[] = {0, 0, 0x80, 0x800, 0x10000};
        whole =
            whole && letter >= Least[length] && letter <= 0x10FFFF && !(letter >= 0xD800 && letter < 0xE000);
        letters += whole ? letter : U'\uFFFD';
        i += whole ? length : 1;
    }
    return letters;
}

std::string ToUtf8(std::u32string_view text) {
    std::string bytes;
    bytes.reserve(text.size() * 3);
    for (char32_t letter : text) {
        if (letter < 0x80) {
            bytes += static_cast<char>(letter);
            continue;
        }
        int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        bytes += static_cast<char>((0xFF << (7 - more) & 0xFF) | letter >> 6 * more);
        while (more-- > 0) bytes += static_cast<char>(0x80 | (letter >> 6 * more & 0x3F));
    }
    return bytes;
}

char32_t ToUpper(char32_t letter) {
    // The same for every language the machine is set to.
    static const locale_t Letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return Letters ? static_cast<char32_t>(towupper_l(static_cast<wint_t>(letter), Letters)) : letter;
}

}  // namespace engine
