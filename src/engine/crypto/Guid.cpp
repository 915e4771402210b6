#include "engine/crypto/Guid.h"

#include <openssl/rand.h>

#include <cstring>
#include <random>
#include <stdexcept>

#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/crypto/Crypto.h"

namespace engine {

namespace {

// Ids of runs with a seed: their own random numbers, so that a new id does not change what chance brings
// next.
class SeededIds final : public Service {
public:
    SeededIds() {
        const AppOptions& options = App::Current().Options();
        uint64_t run = 0;
        if (!options.data.empty()) {
            auto file = options.data / "seeded-runs";
            if (auto text = ReadFile(file)) run = std::strtoull(text->c_str(), nullptr, 10);
            WriteFileSafely(file, std::to_string(run + 1));
        }
        std::seed_seq seed{options.seed, options.seed >> 32, run};
        Bits.seed(seed);
    }

    std::mt19937_64 Bits;
};

}  // namespace

Guid Guid::Make() {
    Guid made;
    if (App::IsRunning() && App::Current().Options().seed) {
        auto& ids = Get<SeededIds>();
        uint64_t halves[]{ids.Bits(), ids.Bits()};
        std::memcpy(made.bytes.data(), halves, sizeof halves);
    } else if (RAND_bytes(made.bytes.data(), static_cast<int>(made.bytes.size())) != 1) {
        throw std::runtime_error("the system has no random numbers");
    }
    made.bytes[6] = static_cast<uint8_t>((made.bytes[6] & 0x0F) | 0x40);  // marks it as random
    made.bytes[8] = static_cast<uint8_t>((made.bytes[8] & 0x3F) | 0x80);
    return made;
}

std::string Guid::Text() const {
    std::string text = ToHexadecimal(bytes);
    for (size_t at : {20, 16, 12, 8}) text.insert(at, 1, '-');
    return text;
}

int64_t Guid::FirstEight() const {
    uint64_t number = 0;
    for (size_t i = 8; i-- > 0;) number = number << 8 | bytes[i];
    return static_cast<int64_t>(number);
}

}  // namespace engine
