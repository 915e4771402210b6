#include "data/profile/Nickname.h"

#include <algorithm>
#include <array>

#include "data/framework/SaveSchedule.h"
#include "data/profile/UserData.h"
#include "engine/data/Utf8.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::Nickname {

using Data::ItemsData;
using Data::UserData;

namespace {

constexpr double ChangeCost = 1000;  // diamonds
constexpr size_t Shortest = 2, Longest = 8;

struct Range {
    char32_t from, to;
};
constexpr std::array Letters = {
    Range{U'a', U'z'},           Range{U'A', U'Z'},           Range{U'0', U'9'},            // Latin
    Range{U'\uAC00', U'\uD7A3'},                                                            // Hangul
    Range{U'\u3041', U'\u3094'}, Range{U'\u30A1', U'\u30F4'}, Range{U'\u30FC', U'\u30FC'},  // kana
    Range{U'\u3005', U'\u3006'}, Range{U'\u3024', U'\u3024'}, Range{U'\u4E00', U'\u9FA5'},  // ideographs
};
bool IsLetter(char32_t sign) {
    return std::ranges::any_of(Letters,
                               [sign](Range range) { return sign >= range.from && sign <= range.to; });
}

}  // namespace

double Cost() { return UserData::Instance()->ThisUser->ChangeNickNameCount == 0 ? 0 : ChangeCost; }
bool CanPay() {
    return Cost() == 0 || ItemsData::Instance()->UseableItem(ItemsData::ITEM_ID_DIAMOND, Cost());
}

std::string Clean(const std::string& typed) {
    std::u32string signs = engine::FromUtf8(typed), name = signs;
    std::erase_if(name, [](char32_t sign) { return !IsLetter(sign); });
    if (name.size() > Longest) {
        name.resize(Longest);
        KZUtils::Tell("NICKNAME_LENGTH_OVER");
    } else if (name != signs) {
        KZUtils::Tell("NICKNAME_CHECK_FILTER");
    }
    return engine::ToUtf8(name);
}

bool IsLongEnough(const std::string& name) { return engine::FromUtf8(name).size() >= Shortest; }

bool Take(const std::string& name) {
    if (Cost() > 0 &&
        !ItemsData::Instance()->Pay(ItemsData::ITEM_ID_DIAMOND, Cost(), eItemLogResult::D_CHANGE_NICKNAME))
        return false;
    Data::User& user = *UserData::Instance()->ThisUser;
    user.Name = name;
    ++user.ChangeNickNameCount;
    UserData::Instance()->SaveData();
    SaveSchedule::ForceSave();
    return true;
}

}  // namespace Kazven::Nickname
