#include "screens/growth/witch/UIWitchManagement2.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/RectTransform.h"
#include "items/equipment/Equipment.h"
#include "items/inventory/ItemsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/ShortcutManager.h"
#include "screens/battle/UIGame.h"
#include "screens/growth/stats/kzUICharacterStatDetail.h"
#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"
#include "screens/growth/witch/UIWitchManagement_SkinGroup.h"
#include "screens/growth/witch/UIWitchManagement_StatGroup.h"
#include "screens/growth/witch/UIWitchManagement_StepupGroup.h"
#include "screens/growth/witch/WitchPuppet.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/StatWidgets.h"
#include "ui/widgets/UITab_2.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIWitchManagement2);
ENGINE_COMPONENT(UIWitchManagement_WitchGroup);

using namespace Data;

namespace {

enum WitchTab { Stats, Books, Staffs, Stepup, Skins };

constexpr float AboveStats = 500, Alone = 924;  // height of the witch's panel

}  // namespace

void UIWitchManagement_GroupBase::Initialize(UIWitchManagement2& parent, std::shared_ptr<Witch> witchData) {
    mRefParent = parent;
    mWitchData = std::move(witchData);
}

// --- the screen

void UIWitchManagement2::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("RefTab", RefTab)("RefWitchGroup", RefWitchGroup)("RefStatGroup", RefStatGroup)("RefEquipGroup",
                                                                                      RefEquipGroup);
    f("RefStepupGroup", RefStepupGroup)("RefSkinGroup", RefSkinGroup);
}

// What each tab is for, and what the top bar has beside it.
struct UIWitchManagement2::TabOf {
    EContents contents;
    void (UIWitchManagement2::*show)();
    bool (*hasNews)();
    std::vector<int> currencies;
};
const std::vector<UIWitchManagement2::TabOf>& UIWitchManagement2::Tabs() {
    static const std::vector<TabOf> tabs = {
        {EContents::WitchManagement, &UIWitchManagement2::ShowWitchStat, nullptr, {}},
        {EContents::WitchEquipment_Book,
         &UIWitchManagement2::ShowEquipment_Book,
         kzNotifyManager::CheckNotifyWitchBook,
         {ItemsData::ITEM_ID_BOOK_LEVELUP_STONE, ItemsData::ITEM_ID_ARCANE_STONE}},
        {EContents::WitchEquipment_Staff,
         &UIWitchManagement2::ShowEquipment_Staff,
         kzNotifyManager::CheckNotifyWitchStaff,
         {ItemsData::ITEM_ID_STAFF_LEVELUP_STONE, ItemsData::ITEM_ID_ARCANE_STONE}},
        {EContents::WitchStepup,
         &UIWitchManagement2::ShowStepeup,
         kzNotifyManager::CheckNotifyWitchStepup,
         {ItemsData::ITEM_ID_ARCANE_STONE}},
        {EContents::WitchSkin, &UIWitchManagement2::ShowSkin, nullptr, {}},
    };
    return tabs;
}
int UIWitchManagement2::GetTab(EContents type) {
    for (size_t tab = 0; tab < Tabs().size(); ++tab)
        if (Tabs()[tab].contents == type) return static_cast<int>(tab);
    return Stats;
}

void UIWitchManagement2::OnStart() {
    if (!mWitchData) Initialize(Stats);
    // The road goes on below, and opens tabs.
    if (UIGame* game = UIGame::Present()) game->CheckLockerOpenCB.Add(*this, &UIWitchManagement2::CheckLocks);
}
void UIWitchManagement2::Initialize(int forceSelect) {
    mWitchData = WitchsData::Instance()->CurrentWitch();
    SetWitchGroup(true);
    auto begin = [this](auto& group) {
        if (group) group->Initialize(*this, mWitchData);
    };
    begin(RefWitchGroup);
    begin(RefStatGroup);
    begin(RefEquipGroup);
    begin(RefStepupGroup);
    begin(RefSkinGroup);
    if (!RefTab) return ShowWitchStat();
    for (int tab = 0; tab < std::ssize(Tabs()); ++tab) {
        const TabOf& entry = Tabs()[static_cast<size_t>(tab)];
        RefTab->AddListener(tab, [this, show = entry.show] { (this->*show)(); });
    }
    CheckLocks();
    RefreshTabNoti();
    RefTab->Initialize(forceSelect);
}
void UIWitchManagement2::CheckLocks() {
    if (!RefTab) return;
    for (int tab = Books; tab < std::ssize(Tabs()); ++tab) {
        std::string reason;
        bool isOpen =
            ShortcutManager::CheckConditionGetReason(Tabs()[static_cast<size_t>(tab)].contents, reason);
        RefTab->SetLock(tab, !isOpen, reason);
    }
}

void UIWitchManagement2::SetWitchGroup(bool isOn) { Show(RefWitchGroup, isOn); }

bool UIWitchManagement2::Enter(int tab) {
    const TabOf& entry = Tabs()[static_cast<size_t>(tab)];
    if (tab != Stats && !ShortcutManager::CheckCondition(entry.contents, true)) return false;
    if (tab != mSelectTab) SetCurrency(entry.currencies);
    mSelectTab = tab;
    Show(RefStatGroup, tab == Stats);
    Show(RefEquipGroup, tab == Books || tab == Staffs);
    Show(RefStepupGroup, tab == Stepup);
    Show(RefSkinGroup, tab == Skins);
    if (RefEquipGroup) RefEquipGroup->CloseEquipInfo();
    if (RefWitchGroup) {
        RefWitchGroup->SetHeight(tab == Stats ? AboveStats : Alone);
        RefWitchGroup->StopAllVfxLevelup();
    }
    return true;
}
void UIWitchManagement2::ShowWitchStat() {
    if (!Enter(Stats) || !RefStatGroup) return;
    RefStatGroup->RefreshStatPoint();  // a step may have opened some
    RefStatGroup->InitStatInfoList();
}
void UIWitchManagement2::ShowEquipment_Book() {
    if (Enter(Books) && RefEquipGroup) RefEquipGroup->RefreshEquipmentList(EEquipmentType::Book);
}
void UIWitchManagement2::ShowEquipment_Staff() {
    if (Enter(Staffs) && RefEquipGroup) RefEquipGroup->RefreshEquipmentList(EEquipmentType::Staff);
}
void UIWitchManagement2::ShowStepeup() {
    if (Enter(Stepup) && RefStepupGroup) RefStepupGroup->Refresh();
}
void UIWitchManagement2::ShowSkin() {
    if (Enter(Skins) && RefSkinGroup) RefSkinGroup->OnShow();
}

void UIWitchManagement2::RefreshStat() {
    if (RefWitchGroup) RefWitchGroup->RefreshStat();
    RefreshTabNoti();
}
void UIWitchManagement2::RefreshTabNoti() {
    if (!RefTab) return;
    for (int tab = 0; tab < std::ssize(Tabs()); ++tab)
        if (auto hasNews = Tabs()[static_cast<size_t>(tab)].hasNews) RefTab->SetNoti(tab, hasNews());
}
void UIWitchManagement2::PlayVfxLevelup() {
    if (RefWitchGroup) RefWitchGroup->PlayVfxLevelup();
}
void UIWitchManagement2::RefreshWitchSkeleton() {
    if (RefWitchGroup) RefWitchGroup->RefreshSkeleton();
}

// --- the witch

namespace {

void PlayNext(const std::vector<engine::Ref<engine::ParticleSystem>>& effects, size_t& next) {
    if (effects.empty()) return;
    engine::SceneObject& effect = effects[next % effects.size()]->Owner();
    effect.SetActive(false);
    effect.SetActive(true);
    next = (next + 1) % effects.size();
}

}  // namespace

void UIWitchManagement_WitchGroup::Describe(engine::Fields& f) {
    f("TextName", TextName)("RefCharacterStatus", RefCharacterStatus)("SkeletonWitch", SkeletonWitch);
    f("VfxLevelup_Star", VfxLevelup_Star)("VfxLevelup_Front", VfxLevelup_Front);
    f.Operation("OnClickSkeleton", &UIWitchManagement_WitchGroup::OnClickSkeleton);
    f.Operation("OnClickShowDetail", &UIWitchManagement_WitchGroup::OnClickShowDetail);
}
void UIWitchManagement_WitchGroup::Initialize(UIWitchManagement2& parent, std::shared_ptr<Witch> witchData) {
    UIWitchManagement_GroupBase::Initialize(parent, std::move(witchData));
    if (mWitchData) Write(TextName, mWitchData->Name());
    RefreshStat();
    RefreshSkeleton();
    StopAllVfxLevelup();
}
void UIWitchManagement_WitchGroup::RefreshStat() {
    if (mWitchData && RefCharacterStatus) RefCharacterStatus->SetStatus_ConvertString(*mWitchData);
}
void UIWitchManagement_WitchGroup::RefreshSkeleton() {
    if (!mWitchData || !SkeletonWitch) return;
    WitchPuppet::Dress(*SkeletonWitch, *mWitchData);
    SkeletonWitch->OnComplete.Add(*this, [this](const std::string& animation) {
        if (animation == "Skill") SkeletonWitch->TimeScale = WitchPuppet::CalmPace;
    });
}
void UIWitchManagement_WitchGroup::PlayVfxLevelup() {
    PlayNext(VfxLevelup_Star, mvfxIdx);
    PlayNext(VfxLevelup_Front, mvfxIdx_front);
}
void UIWitchManagement_WitchGroup::StopAllVfxLevelup() {
    for (const auto& effects : {VfxLevelup_Star, VfxLevelup_Front})
        for (const auto& effect : effects) Show(effect, false);
}
void UIWitchManagement_WitchGroup::SetHeight(float height) { Owner().GetRect()->SetHeight(height); }

void UIWitchManagement_WitchGroup::OnClickSkeleton() {
    if (!SkeletonWitch) return;
    SkeletonWitch->Play("Skill", false);
    SkeletonWitch->Queue("Pose", true);
    SkeletonWitch->TimeScale = 1;
}
void UIWitchManagement_WitchGroup::OnClickShowDetail() {
    if (!mWitchData) return;
    auto* detail = UIManager::Open<kzUICharacterStatDetail>("UIWitchStatDetail", EUIOpenType::UNDER_MENU);
    if (!detail) return;
    SpecialStats sources;
    for (const auto& worn : mWitchData->WitchEquipments) {
        if (!worn) continue;
        auto source = worn->EquipmentType() == EEquipmentType::Staff
                          ? EGlobalBuff_Status_Dic_Type::Witch_Equipment_Staff
                      : worn->EquipmentType() == EEquipmentType::Book
                          ? EGlobalBuff_Status_Dic_Type::Witch_Equipment_Book
                          : EGlobalBuff_Status_Dic_Type::Base_Stat;
        sources.emplace_back(source, worn->Stat);
    }
    sources.emplace_back(EGlobalBuff_Status_Dic_Type::Witch_Stepup, mWitchData->StepupStat);
    detail->Initialize(mWitchData->Stat, {EApplyType::Witch}, sources);
}

}  // namespace Kazven::UI
