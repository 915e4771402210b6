#include "local/gameserver/Rivals.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/profile/PortraitsData.h"
#include "data/stages/StagesData.h"
#include "foundation/Const.h"
#include "stats/monsters/MonsterInfo.h"
#include "stats/monsters/MonstersData.h"
#include "stats/pets/PetsData.h"

namespace Kazven {

namespace {

constexpr std::array<const char*, 6> KoreanFirst{"달빛", "별밤", "새벽", "솜털", "노을", "은하"};
constexpr std::array<const char*, 10> KoreanLast{"마녀", "여우", "고양이", "부엉이", "빗자루",
                                                 "토끼", "구름", "단추",   "사탕",   "수프"};
constexpr std::array<const char*, 6> EnglishFirst{"Misty", "Velvet", "Honey", "Ember", "Clover", "Moon"};
constexpr std::array<const char*, 10> EnglishLast{"Witch", "Fox",  "Cat",    "Owl",  "Broom",
                                                  "Paw",   "Brew", "Button", "Puff", "Bean"};
constexpr size_t Count = 2 * KoreanFirst.size() * KoreanLast.size();

constexpr double TopStage = 380;  // leaves places above to be won
// In a run a player does at least the damage that the boss of his stage takes, on a good day this much more.
constexpr double GoodDay = 4;

// The same number for the same question, spread over 0 to 1.
double Chance(uint64_t who, uint64_t question) {
    uint64_t mixed = (who + 1) * 0x9E3779B97F4A7C15 ^ (question + 1) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 31) * 0x94D049BB133111EB;
    return static_cast<double>((mixed ^ mixed >> 29) >> 11) / 9007199254740992.0;
}
enum Question : uint64_t { Portrait, PortraitFrame, Online, Pets, Seasons };

size_t Pick(size_t count, double chance) { return static_cast<size_t>(chance * static_cast<double>(count)); }

// 0 when there are none, as in a game without tables.
int PickPortrait(EPortraitType type, double chance) {
    auto infos = Data::PortraitsData::Instance()->GetPortraitInfoList(type);
    return infos.empty() ? 0 : infos[Pick(infos.size(), chance)]->id;
}

std::string Name(size_t i) {
    size_t first = i / 2 / KoreanLast.size(), last = i / 2 % KoreanLast.size();
    return i % 2 ? std::string(EnglishFirst[first]) + EnglishLast[last]
                 : std::string(KoreanFirst[first]) + KoreanLast[last];
}

// What the boss of a main stage has to live through; 0 in a game without tables.
double BossLife(int stage) {
    const Data::StageInfo* row = Data::StagesData::Instance()->GetMainStageInfo(stage);
    if (!row) return 0;
    return Data::Monster(Data::MonstersData::Instance()->FindTableInfo(row->boss), *row).Stat.Hp;
}

}  // namespace

double Rival::Damage(int64_t season) const {
    return std::floor(BossLife(stage) *
                      std::pow(GoodDay, Chance(number, Seasons + static_cast<uint64_t>(season))));
}

std::vector<Rival> MakeRivals() {
    const auto& pets = Data::PetsData::Instance()->PetInfoDic;
    std::vector<Rival> rivals;
    for (size_t i = 0; i < Count; ++i) {
        Rival& rival = rivals.emplace_back();
        rival.number = i;
        // Neighbours in the list of names are far apart in the rankings.
        double strength = static_cast<double>((i * 37 + 11) % Count + 1) / Count;
        rival.stage = 1 + static_cast<int>((TopStage - 1) * std::pow(strength, 1.6));
        PKUserInfoBase& profile = rival.profile;
        profile.userUUID = "rival" + std::to_string(i + 1);
        profile.userNick = Name(i);
        profile.isOnline = Chance(i, Online) < 0.3;
        profile.portrait_key = PickPortrait(EPortraitType::Icon, Chance(i, Portrait));
        profile.portrait_frame_key = PickPortrait(EPortraitType::Frame, Chance(i, PortraitFrame));
        size_t slots = std::min<size_t>(Const::MAX_PET, pets.Size());
        for (size_t slot = 0; slot < slots; ++slot) {
            // All over the table, so that no pet stands there twice.
            size_t place = Pick(pets.Size(), Chance(i, Pets)) + slot * (pets.Size() / slots);
            int id = (pets.begin() + static_cast<std::ptrdiff_t>(place % pets.Size()))->first;
            int level = 1 + rival.stage / 2;
            profile.decks.push_back({id, level, 0, level / 40});
        }
    }
    return rivals;
}

}  // namespace Kazven
