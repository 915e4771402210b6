#include <algorithm>

#include "foundation/EnumHelper.h"
#include "items/equipment/EquipmentsData.h"
#include "progress/hints/kzNotifyManager.h"
#include "screens/battle/contents/UIBattleContents.h"
#include "screens/growth/expedition/UIExpedition.h"
#include "screens/growth/pets/UICollection.h"
#include "screens/growth/pets/kzUIPetDeckManagement.h"
#include "screens/growth/pets/kzUIPetInfoGroup.h"
#include "screens/growth/pets/kzUIPetList.h"
#include "screens/growth/witch/UIWitchManagement_EquipGroup.h"
#include "screens/growth/witch/UIWitchManagement_Equip_InfoGroup.h"
#include "screens/growth/witch/UIWitchManagement_StatGroup.h"
#include "screens/tutorials/kzTutoBase.h"
#include "stats/decks/DeckData.h"
#include "stats/pets/PetsData.h"
#include "stats/witch/Witch.h"
#include "stats/witch/WitchsData.h"
#include "ui/UIManager.h"
#include "ui/widgets/PayableButton.h"

// Tours through the menus. Their tables name these functions.
namespace Kazven {

// --- the witch

// Gold trains her.
class kzTuto_WitchStatLevelup final : public kzTutoBase {
public:
    kzTuto_WitchStatLevelup() {
        OfferGoto("OnClickWitchManagement", EContents::WitchManagement);
        Offer("OnClickStatLevelup", [this](const StepInfo&) {
            auto* stat =
                Target() ? Target()->GetComponentInParent<UI::UIWitchManagement_StatPointItem>() : nullptr;
            if (!stat) Fail("there is no stat to train");
            stat->OnClickLevelup(true);
            MoveOnSoon();
        });
    }
};
ENGINE_COMPONENT(kzTuto_WitchStatLevelup);

class kzTuto_WitchStepup final : public kzTutoBase {
public:
    kzTuto_WitchStepup() {
        // Whoever has been promoted knows how, and may not have the stones for the next time.
        Offer("CheckStep", [this](const StepInfo&) {
            if (Data::WitchsData::Instance()->CurrentWitch()->WitchStep > 0) return DoneTuto();
            NextStep();
        });
        OfferGoto("OnClickWitchManagement", EContents::WitchManagement);
        OfferTab("OnClickTab", 3);
        Offer("OnClickStart", [this](const StepInfo& info) {
            GetUI<UI::UIWitchManagement2>(info);
            NextStep();
        });
    }
};
ENGINE_COMPONENT(kzTuto_WitchStepup);

// Tours about the best staff or book that the player has.
class kzTuto_Equipment : public kzTutoBase {
protected:
    explicit kzTuto_Equipment(EEquipmentType type)
        : type_(type), tab_(type == EEquipmentType::Staff ? 2 : 1) {
        OfferTab("OnClickTab", tab_);
        Offer("SelectEqItem", [this](const StepInfo& info) { SelectBest(info); });
        OfferPress("OnClickEquipmentItem");
    }

    // The best one that the player has; nothing without any.
    std::shared_ptr<Data::Equipment> Best() const {
        const auto& equipments = *Data::EquipmentsData::Instance();
        std::vector<std::shared_ptr<Data::Equipment>> owned;
        for (const auto* info : equipments.GetEquipmentInfoListByType(type_))
            if (auto one = equipments.GetEquipmentObjectById(info->id)) owned.push_back(std::move(one));
        auto best = std::ranges::max_element(
            owned, {}, [](const auto& one) { return std::pair(one->Info->itemRank, one->Info->grade); });
        return best == owned.end() ? nullptr : *best;
    }

    EEquipmentType type_;
    int tab_;

private:
    void SelectBest(const StepInfo& info) {
        auto best = Best();
        // The sheet of one that she has is open already.
        const engine::SceneObject* open = UIManager::GetUI(info.param2);
        const auto* sheet = open ? open->GetComponent<UI::UIWitchManagement_Equip_InfoGroup>() : nullptr;
        if (sheet && sheet->IsOwned() && best && !kzNotifyManager::IsBetterThanWorn(*best)) return Jump(2);
        const auto& group = GetUI<UI::UIWitchManagement_EquipGroup>(info);
        if (!best || !group.RefEquipmentGridView) Fail("there is no equipment");
        const auto listed = Data::EquipmentsData::Instance()->GetEquipmentInfoListByType(type_);
        auto place = std::ranges::find(listed, best->Id, &Data::EquipmentInfo::id);
        MoveToRow(*group.RefEquipmentGridView, static_cast<int>(place - listed.begin()));
    }
};

// A new one is taken in hand.
class kzTuto_EquipmentWorn : public kzTuto_Equipment {
protected:
    explicit kzTuto_EquipmentWorn(EEquipmentType type) : kzTuto_Equipment(type) {
        OfferCheckScreens("CheckUIExist", 1);
        OfferCloseScreens("OnClickBack");
        OfferGoto("OnClickWitchManagement", EContents::WitchManagement);
        OfferPress("OnClickEquip");
    }
};
class kzTuto_WitchStaff final : public kzTuto_EquipmentWorn {
public:
    kzTuto_WitchStaff() : kzTuto_EquipmentWorn(EEquipmentType::Staff) {}
};
class kzTuto_WitchBook final : public kzTuto_EquipmentWorn {
public:
    kzTuto_WitchBook() : kzTuto_EquipmentWorn(EEquipmentType::Book) {}
};
ENGINE_COMPONENT(kzTuto_WitchStaff);
ENGINE_COMPONENT(kzTuto_WitchBook);

// What merging leaves strengthens it. A better one than she wears is taken in hand first.
class kzTuto_EquipmentLevelup : public kzTuto_Equipment {
protected:
    explicit kzTuto_EquipmentLevelup(EEquipmentType type) : kzTuto_Equipment(type) {
        OfferCheckTab(tab_);
        Offer("CheckEquip", [this](const StepInfo& info) {
            auto best = Best();
            if (!best || !kzNotifyManager::IsBetterThanWorn(*best)) return Jump(2);
            const auto& button = GetUI<UI::UIWitchManagement_Equip_InfoGroup>(info).RefBtnEquip;
            if (!button) Fail("it cannot be worn");
            MoveToObject(button->Owner());
        });
        OfferPress("OnClickEquip");
    }
};
class kzTuto_WitchStaffLevelup final : public kzTuto_EquipmentLevelup {
public:
    kzTuto_WitchStaffLevelup() : kzTuto_EquipmentLevelup(EEquipmentType::Staff) {}
};
class kzTuto_WitchBookLevelup final : public kzTuto_EquipmentLevelup {
public:
    kzTuto_WitchBookLevelup() : kzTuto_EquipmentLevelup(EEquipmentType::Book) {}
};
ENGINE_COMPONENT(kzTuto_WitchStaffLevelup);
ENGINE_COMPONENT(kzTuto_WitchBookLevelup);

// --- summons

class kzTuto_WitchStaffSummon final : public kzTutoBase {
public:
    kzTuto_WitchStaffSummon() {
        OfferGoto("OnClickSummonAll", EContents::Summon);
        OfferPress("OnClickSummonStaffTab");
        OfferPress("OnClickSummonStaff");
    }
};
class kzTuto_WitchBookSummon final : public kzTutoBase {
public:
    kzTuto_WitchBookSummon() {
        OfferGoto("OnClickSummonAll", EContents::Summon);
        OfferPress("OnClickSummonBook");
    }
};
class kzTuto_PetSummon final : public kzTutoBase {
public:
    kzTuto_PetSummon() {
        OfferGoto("OnClickSummonAll", EContents::Summon);
        OfferPress("OnClickSummonPetTab");
        OfferPress("OnClickSummonPet");
    }
};
ENGINE_COMPONENT(kzTuto_WitchStaffSummon);
ENGINE_COMPONENT(kzTuto_WitchBookSummon);
ENGINE_COMPONENT(kzTuto_PetSummon);

// --- pets

// One more joins the team.
class kzTuto_PetDeck final : public kzTutoBase {
public:
    kzTuto_PetDeck() {
        // Whoever has filled every place knows how, and this one would have to replace another.
        Offer("CheckPlaces", [this](const StepInfo&) {
            if (Data::DeckData::Instance()->CurrDeck()->Count() >=
                Data::WitchsData::Instance()->OpenPetSlots())
                return DoneTuto();
            NextStep();
        });
        OfferGoto("OnClickDeckManagement", EContents::PetDeckManagement);
        Offer("SelectPet", [this](const StepInfo& info) { SelectPet(GetUI<UI::kzUIPetList_Deck>(info)); });
        OfferPress("OnClickPet");
        OfferCloseScreens("OnClickClose");
    }

private:
    // The best who doesn't fight yet. Whisk, who speaks, asks for himself only if there is nobody else.
    void SelectPet(const UI::kzUIPetList_Deck& list) {
        const auto& pets = list.petList();
        const auto& team = Data::DeckData::Instance()->CurrDeck();
        auto isIdle = [&](const auto& pet) { return !team->ContainsKey(pet->Uid); };
        auto idle = std::ranges::find_if(
            pets, [&](const auto& pet) { return isIdle(pet) && pet->Id != Data::PetsData::StartDragon_1; });
        if (idle == pets.end()) idle = std::ranges::find_if(pets, isIdle);
        if (idle == pets.end()) return Jump(2);  // nobody is to be picked
        MoveToRow(*list.RefListView, static_cast<int>(idle - pets.begin()));
    }
};
ENGINE_COMPONENT(kzTuto_PetDeck);

class kzTuto_PetLevelup final : public kzTutoBase {
public:
    kzTuto_PetLevelup() {
        OfferGoto("GotoManagement", EContents::PetManagement);
        OfferTab("OnClickTab", UI::kzUIPetInfoGroup::Levelup);
    }
};
class kzTuto_PetGrowth final : public kzTutoBase {
public:
    kzTuto_PetGrowth() {
        OfferCheckScreens("CheckExistUI", 2);
        OfferCloseScreens("CloseAll");
        OfferGoto("GotoManagement", EContents::PetManagement);
        OfferTab("OnClickTab", UI::kzUIPetInfoGroup::Growth);
    }
};
ENGINE_COMPONENT(kzTuto_PetLevelup);
ENGINE_COMPONENT(kzTuto_PetGrowth);

// Tours of one tab, for who is on the pet screen already.
class kzTuto_PetPassive final : public kzTutoBase {
public:
    kzTuto_PetPassive() {
        OfferCheckTab(UI::kzUIPetInfoGroup::Info);
        OfferTab("OnClickTab", UI::kzUIPetInfoGroup::Info);
    }
};
// These go on at a pet for whom it is possible.
class kzTuto_PetEliteup final : public kzTutoBase {
public:
    kzTuto_PetEliteup() {
        OfferCheckTab(UI::kzUIPetInfoGroup::Elite);
        OfferGoto("OnClickTab", EContents::PetElite);
    }
};
class kzTuto_PetPotential final : public kzTutoBase {
public:
    kzTuto_PetPotential() {
        OfferCheckTab(UI::kzUIPetInfoGroup::Potential);
        OfferGoto("OnClickTab", EContents::PetPotential);
    }
};
ENGINE_COMPONENT(kzTuto_PetPassive);
ENGINE_COMPONENT(kzTuto_PetEliteup);
ENGINE_COMPONENT(kzTuto_PetPotential);

// --- dungeons

class kzTuto_Dungeon : public kzTutoBase {
protected:
    kzTuto_Dungeon(const std::string& name, EContents contents) {
        OfferGoto("GotoBattleContents", EContents::BattleContents);
        Offer("PointingItem", [this](const StepInfo& info) {
            auto wanted = EnumHelper::ConvertStringToEnum<EContents>(info.param2);
            for (const auto& card : GetUI<UI::UIBattleContents>(info).RefUIContentsItems)
                if (card && card->eContents == wanted) return MoveToObject(card->Owner());
            Fail("there is no way into " + info.param2);
        });
        OfferGoto(name, contents);
    }
};
class kzTuto_Tower final : public kzTuto_Dungeon {
public:
    kzTuto_Tower() : kzTuto_Dungeon("GotoDungeon", EContents::Tower) {}
};
class kzTuto_GoldDungeon final : public kzTuto_Dungeon {
public:
    kzTuto_GoldDungeon() : kzTuto_Dungeon("GotoGoldDungeon", EContents::GoldDungeon) {}
};
class kzTuto_ExpDungeon final : public kzTuto_Dungeon {
public:
    kzTuto_ExpDungeon() : kzTuto_Dungeon("GotoDungeon", EContents::ExpDungeon) {}
};
class kzTuto_AttrDungeon final : public kzTuto_Dungeon {
public:
    kzTuto_AttrDungeon() : kzTuto_Dungeon("GotoAttrDungeon", EContents::AttrDungeon) {}
};
ENGINE_COMPONENT(kzTuto_Tower);
ENGINE_COMPONENT(kzTuto_GoldDungeon);
ENGINE_COMPONENT(kzTuto_ExpDungeon);
ENGINE_COMPONENT(kzTuto_AttrDungeon);

// --- laboratory

class kzTuto_Research final : public kzTutoBase {
public:
    kzTuto_Research() { OfferGoto("GotoLab", EContents::Lab); }
};
class kzTuto_Alchemy final : public kzTutoBase {
public:
    kzTuto_Alchemy() {
        OfferGoto("GotoLab", EContents::Lab);
        OfferTab("OnClickTab", 1);
        OfferPress("OnClickAlchemy");
    }
};
ENGINE_COMPONENT(kzTuto_Research);
ENGINE_COMPONENT(kzTuto_Alchemy);

// --- what lies at the edge of the battlefield

// A collection has filled up.
class kzTuto_Collection final : public kzTutoBase {
public:
    kzTuto_Collection() {
        OfferMenu();
        OfferGoto("GotoCollection", EContents::Collection);
        Offer("SelectRewardItem", [this](const StepInfo& info) {
            MoveToRow(*GetUI<UI::UICollection>(info).mListView_collection, 0);
        });
        OfferPress("OnClickReward");
        Offer("OnClickCloseReward", [this](const StepInfo&) {
            UIManager::Close();
            MoveOnSoon();
        });
    }
};
ENGINE_COMPONENT(kzTuto_Collection);

class kzTuto_Expedition final : public kzTutoBase {
public:
    kzTuto_Expedition() {
        OfferMenu();
        OfferGoto("GotoExpedition", EContents::Expedition);
        Offer("SelectItem", [this](const StepInfo& info) {
            for (const auto& card : GetUI<UI::UIExpedition>(info).mListItem)
                if (card && card->ObjBtnSetPet && card->ObjBtnSetPet->IsActive())
                    return MoveToObject(*card->ObjBtnSetPet);
            Jump(2);  // all are under way: there is nobody to send
        });
        OfferPress("OnClickEdit");
    }
};
ENGINE_COMPONENT(kzTuto_Expedition);

class kzTuto_Inventory final : public kzTutoBase {
public:
    kzTuto_Inventory() {
        OfferMenu();
        OfferGoto("GotoInventory", EContents::Inventory);
    }
};
ENGINE_COMPONENT(kzTuto_Inventory);

}  // namespace Kazven
