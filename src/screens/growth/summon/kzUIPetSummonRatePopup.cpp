#include "screens/growth/summon/kzUIPetSummonRatePopup.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/objects/Scenes.h"
#include "foundation/ConstProb.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIpetSummonRateItem);
ENGINE_COMPONENT(kzUIPetSummonRateTitle);
ENGINE_COMPONENT(kzUIPetSummonRatePopup);

using Data::PetInfo;
using Data::PetsData;

namespace {

constexpr engine::Color OfPickup{1, 235 / 255.0f, 4 / 255.0f};

std::string Percent(double rate) { return engine::Format("{0:0.####%}", rate); }

}  // namespace

void kzUIpetSummonRateItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgRank", ImgRank)("TmpName", TmpName)("TmpRate", TmpRate);
}
void kzUIpetSummonRateItem::SetData(const PetInfo& info, double rate, bool isPickup) {
    Picture(ImgFrame, UIManager::GetCharFrameRank(info.rank));
    Picture(ImgIcon, UIManager::GetPetIconSprite(info.code));
    Picture(ImgRank, UIManager::GetCharacterRankIcon(info.rank));
    Write(TmpName, info.Name());
    Write(TmpRate, Percent(rate));
    if (isPickup && TmpRate) TmpRate->Color = OfPickup;
}

void kzUIPetSummonRateTitle::Describe(engine::Fields& f) {
    f("ImgRank", ImgRank)("tmpRate", tmpRate)("ObjListItem", ObjListItem)("RtContents", RtContents);
}
void kzUIPetSummonRateTitle::SetData(const std::vector<const PetInfo*>& infoList, double totalRate,
                                     const PetInfo* pickup) {
    if (infoList.empty()) return;
    Picture(ImgRank, UIManager::GetCharacterRankIcon(infoList.front()->rank));
    Write(tmpRate, Percent(totalRate));
    bool hasPickup = std::ranges::find(infoList, pickup) != infoList.end();
    double share = totalRate / static_cast<double>(infoList.size() + (hasPickup ? 1 : 0));
    for (const PetInfo* info : infoList)
        engine::Instantiate(*ObjListItem, RtContents.get())
            .GetComponent<kzUIpetSummonRateItem>()
            ->SetData(*info, info == pickup ? 2 * share : share, info == pickup);
}

void kzUIPetSummonRatePopup::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("ObjItem", ObjItem)("TfContents", TfContents)("IsPickup", IsPickup);
}
void kzUIPetSummonRatePopup::OnStart() {
    const PetsData& pets = *PetsData::Instance();
    const PetInfo* pickup = IsPickup ? pets.GetPickupPetInfo() : nullptr;
    for (size_t rank = 0; rank < ConstProb::PET_RANK_PROB.size(); ++rank)
        engine::Instantiate(*ObjItem, TfContents.get())
            .GetComponent<kzUIPetSummonRateTitle>()
            ->SetData(pets.FindPetInfoListByRank(static_cast<ERank>(rank)), ConstProb::PET_RANK_PROB[rank],
                      pickup);
}

}  // namespace Kazven::UI
