#include "battle/hud/TotalStatusUI.h"

#include <algorithm>

#include "battle/hud/BuffIcon.h"
#include "combatants/damage/Damageable.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Fields.h"
#include "foundation/KZUtils.h"
#include "foundation/OtherExtension.h"

namespace Kazven::UI {

ENGINE_COMPONENT(TotalStatusUI);

namespace {

constexpr double TotalCatchUp = 0.5;  // a second: how fast the pale bar closes up

}  // namespace

void TotalStatusUI::Describe(engine::Fields& f) {
    f("MainSlider", MainSlider)("SubSlider", SubSlider)("TextBossName", TextBossName)("TextBossHP",
                                                                                      TextBossHP);
    f("BuffArea", BuffArea)("BuffIconTemplate", BuffIconTemplate);
}

void TotalStatusUI::ShowHp(double hp, double maxHp) {
    if (TextBossHP)
        TextBossHP->SetText(KZUtils::ConvertDoubleToDisplay(hp) + "/" +
                            KZUtils::ConvertDoubleToDisplay(maxHp));
}
void TotalStatusUI::ShowShares() {
    auto share = [this](double hp) { return mTotalHp == 0 ? 1.0f : static_cast<float>(hp / mTotalHp); };
    if (MainSlider) MainSlider->FillAmount = share(mCurrHp);
    if (SubSlider) SubSlider->FillAmount = share(mCurSubSlider);
}

void TotalStatusUI::Clear() {
    Owner().SetActive(false);
    mTotalHp = mCurrHp = mCurSubSlider = 0;
    mSubSliderTarget = -1;
    SetBossText("");
    if (TextBossHP) TextBossHP->SetText("");
    if (BuffArea) OtherExtension::DestroyAllChild(*BuffArea);
}
void TotalStatusUI::SetMaxHp(double maxHp) {
    SetTotalMaxHp(maxHp);
    ShowHp(maxHp, maxHp);
}
void TotalStatusUI::SetTotalMaxHp(double totalHp) {
    mTotalHp = mCurrHp = mCurSubSlider = totalHp;
    mSubSliderTarget = -1;
    ShowShares();
}
void TotalStatusUI::SetBossText(const std::string& bossName) {
    if (TextBossName) TextBossName->SetText(bossName);
}

void TotalStatusUI::AddCharacter(Ingame::Damageable& damageable, bool boss) {
    damageable.OnTakeDamage.RemoveAll();  // of the unit's earlier lives
    damageable.OnTakeDamage.Add(*this, [this](float, Ingame::Damageable& hit) {
        CurrentHpChange(static_cast<double>(hit.CurrentHp), static_cast<double>(hit.MaxHp()));
    });
    if (!boss) return;
    if (damageable.RefCharacterBh) SetBossText(damageable.RefCharacterBh->Name());
    ShowHp(static_cast<double>(damageable.CurrentHp), static_cast<double>(damageable.MaxHp()));
}

void TotalStatusUI::OnTotalHpChange(double hp) {
    mCurrHp = mSubSliderTarget = std::max(hp, 0.0);
    mSubSliderTimer = 0;
    ShowShares();
}
void TotalStatusUI::CurrentHpChange(double currentHp, double maxHp) {
    OnTotalHpChange(currentHp);
    ShowHp(mCurrHp, maxHp);
}

void TotalStatusUI::UpdateSlider(float dt) {
    if (mSubSliderTarget < 0) return;
    if (mSubSliderTimer >= 1) {
        mSubSliderTarget = -1;
        mCurSubSlider = mCurrHp;
    } else {
        mSubSliderTimer += static_cast<double>(dt) * TotalCatchUp;
        mCurSubSlider = mSubSliderTarget + (1 - mSubSliderTimer) * (mCurSubSlider - mSubSliderTarget);
    }
    ShowShares();
}

void TotalStatusUI::RefreshBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) {
    BuffIcons::Refresh(BuffArea.get(), BuffIconTemplate.get(), buff);
}
void TotalStatusUI::RemoveBuffIcon(const std::shared_ptr<Ingame::_Buff>& buff) {
    BuffIcons::Remove(BuffArea.get(), *buff);
}

}  // namespace Kazven::UI
