#pragma once

namespace Kazven::Data {
class Item;
class Reward;
struct CollectionInfo;
struct SkillBuff;
}  // namespace Kazven::Data

// The orders in which players see things: below 0 the first one stands earlier, 0 neither. What is absent
// stands before what is there. Each is written where its elements are; those of quests, buffs and slots are
// declared there, too.
//
//     std::ranges::sort(quests, KZComparer::By<KZComparer::CompareQuest>());
namespace Kazven::KZComparer {

// By id, the larger amount first.
int CompareReward(const Data::Reward& target1, const Data::Reward& target2);
// From the highest condition, buff and slot down.
int CompareSkillBuff(const Data::SkillBuff* skillBuff1, const Data::SkillBuff* skillBuff2);
// By kind, the better rank first; then by id and amount.
int CompareItem(const Data::Item* item1, const Data::Item* item2);
// Those that can be raised now first; then by id.
int CompareCollection(const Data::CollectionInfo* info_1, const Data::CollectionInfo* info_2);

// For the orders of what may be absent.
template <class T, class Order>
int AbsentFirst(const T* a, const T* b, Order order) {
    return a && b ? order(*a, *b) : (a != nullptr) - (b != nullptr);
}

// One of the orders for std::sort, over values or pointers of any kind.
template <auto Compare>
struct By {
    template <class T>
    bool operator()(const T& a, const T& b) const {
        if constexpr (requires { Compare(a, b); })
            return Compare(a, b) < 0;
        else
            return Compare(a.get(), b.get()) < 0;
    }
};

}  // namespace Kazven::KZComparer
