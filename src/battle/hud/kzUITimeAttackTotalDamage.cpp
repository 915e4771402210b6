#include "battle/hud/kzUITimeAttackTotalDamage.h"

#include <array>

#include "battle/hud/TotalStatusUI.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUITimeAttackTotalDamage);

namespace {

constexpr std::array _colorList{"#FF4700", "#FF0080", "#A200FF", "#008CFF", "#00FF1C"};
constexpr std::array _colorSubList{"#932900", "#FF8DC6", "#560087", "#004680", "#006F0D"};
constexpr float FadeSpeed = 0.5f;  // a second

template <class List>
auto& InTurn(List& list, size_t layer) {
    return list[layer % list.size()];
}
void Paint(engine::Image* image, const char* color) {
    if (image) image->Color = *engine::Color::Parse(color);
}

}  // namespace

void kzUITimeAttackTotalDamage::Describe(engine::Fields& f) {
    f("_totalStatusUI", _totalStatusUI)("textScore", textScore)("objHighStage", objHighStage);
    f("sliderMains", sliderMains)("sliderSub", sliderSub);
}

void kzUITimeAttackTotalDamage::SetSlider() {
    if (sliderMains.empty() || sliderSub.empty() || !_totalStatusUI) return;
    auto& main = InTurn(sliderMains, _idx);
    auto& back = InTurn(sliderMains, _idx + 1);  // shows what lies below the present layer
    auto& trail = InTurn(sliderSub, _idx);
    auto& before = InTurn(sliderSub, _idx + 1);
    if (back) back->FillAmount = 1;
    _totalStatusUI->MainSlider = main;
    _totalStatusUI->SubSlider = trail;
    mBackSubSlider = before && before->FillAmount > 0 ? before : nullptr;
    mSubSliderTimer = 0;
    for (const auto& bar : {back, trail, main, mBackSubSlider})
        if (bar) bar->Owner().SetAsLastSibling();
    Paint(main.get(), InTurn(_colorList, _idx));
    Paint(back.get(), InTurn(_colorList, _idx + 1));
    Paint(trail.get(), InTurn(_colorSubList, _idx));
}

void kzUITimeAttackTotalDamage::Init(double maxHp, const std::string& bossName) {
    SetSlider();
    if (mBackSubSlider) mBackSubSlider->FillAmount = 0;
    _layerHp = maxHp;
    if (_totalStatusUI) {
        _totalStatusUI->SetMaxHp(maxHp);
        _totalStatusUI->SetBossText(bossName);
    }
    if (textScore) textScore->SetText("0");
}
void kzUITimeAttackTotalDamage::SetMaxHp(double hp) {
    ++_idx;
    _layerHp = hp;
    SetSlider();
    if (_totalStatusUI) _totalStatusUI->SetMaxHp(hp);
}
void kzUITimeAttackTotalDamage::OnDamage(double score, double hpLeft) {
    if (_totalStatusUI) _totalStatusUI->CurrentHpChange(hpLeft, _layerHp);
    if (textScore) textScore->SetText(KZUtils::ConvertDoubleToDisplay(score));
}

void kzUITimeAttackTotalDamage::UpdateSlider(float dt) {
    if (_totalStatusUI) _totalStatusUI->UpdateSlider(dt);
    if (!mBackSubSlider || mBackSubSlider->FillAmount <= 0) return;
    mSubSliderTimer += dt * FadeSpeed;
    mBackSubSlider->FillAmount =
        mSubSliderTimer >= 1 ? 0 : mBackSubSlider->FillAmount * (1 - mSubSliderTimer);
}
void kzUITimeAttackTotalDamage::SetHighStage(bool isBest) {
    if (objHighStage) objHighStage->SetActive(isBest);
}

}  // namespace Kazven::UI
