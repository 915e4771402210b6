#include "screens/battle/StageRewardText.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Fields.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "items/inventory/ItemsData.h"
#include "ui/Parts.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIStageRewardText);
ENGINE_COMPONENT(kzUIStageRewardTextPool);

using Data::ItemsData;

namespace {

constexpr float BetweenLines = 0.5f;  // seconds: a line has risen by its height

bool IsCommon(int id) { return id == ItemsData::ITEM_ID_GOLD || id == ItemsData::ITEM_ID_PET_EXP_POTION; }

}  // namespace

void kzUIStageRewardText::Describe(engine::Fields& f) {
    f("textLabel", textLabel)("anim", anim).Operation("OnAnimEvent", &kzUIStageRewardText::OnAnimEvent);
}
void kzUIStageRewardText::SetData(int id, double count, engine::Color color) {
    Owner().SetActive(true);
    std::string name = ItemsData::Instance()->GetItemName(id);
    Write(textLabel, IsCommon(id) ? "+" + name + " " + KZUtils::ConvertDoubleToDisplay(count)
                                  : KZLocalization::ConstFormat("STAGE_REWARD_TEXT_LOC", name, count));
    if (textLabel) textLabel->Color = color;
    if (anim) anim->Play("Rise");
}
void kzUIStageRewardText::OnAnimEvent() {
    Owner().SetActive(false);
    if (_pool) _pool->AddQueue(*this);
}

void kzUIStageRewardTextPool::Describe(engine::Fields& f) {
    f("ObjPoolItem", ObjPoolItem)("itemTextColor", itemTextColor);
}
void kzUIStageRewardTextPool::ShowStageRewardText(int id, double count) {
    if (!ObjPoolItem || !Owner().IsActive()) return;
    if (auto same = std::ranges::find(waiting_, id, &Gain::id); same != waiting_.end())
        same->count += count;
    else
        waiting_.push_back({id, count});
}
void kzUIStageRewardTextPool::Update() {
    sinceLast_ += engine::Time::Delta();
    if (waiting_.empty() || sinceLast_ < BetweenLines) return;
    Gain gain = waiting_.front();
    waiting_.pop_front();
    sinceLast_ = 0;
    ShowLine(gain.id, gain.count);
}
void kzUIStageRewardTextPool::ShowLine(int id, double count) {
    if (_pool.empty()) {
        auto* made = engine::Instantiate(*ObjPoolItem, &Owner()).GetComponent<kzUIStageRewardText>();
        if (!made) return;
        made->SetPool(*this);
        _pool.emplace_back(made);
    }
    engine::Ref<kzUIStageRewardText> line = _pool.front();
    _pool.pop_front();
    _using.push_back(line);
    line->Owner().SetAsLastSibling();
    line->SetData(id, count, IsCommon(id) ? engine::Color{1, 1, 1} : itemTextColor);
}
void kzUIStageRewardTextPool::AddQueue(kzUIStageRewardText& handler) {
    std::erase(_using, engine::Ref(&handler));
    _pool.emplace_back(handler);
}
void kzUIStageRewardTextPool::Clear() {
    waiting_.clear();
    for (const auto& line : std::vector(_using)) line->OnAnimEvent();
}

}  // namespace Kazven::UI
