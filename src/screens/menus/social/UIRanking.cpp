#include "screens/menus/social/UIRanking.h"

#include <algorithm>

#include "data/framework/UIHelper.h"
#include "data/profile/UserData.h"
#include "data/stages/StagesData.h"
#include "engine/ui/RecyclingList.h"
#include "online/gameserver/VirtualServerManager.h"
#include "online/services/RankingSystemManager.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"
#include "ui/widgets/Arrival.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIStageRankingItem);
ENGINE_COMPONENT(UIRanking);
ENGINE_COMPONENT(UIRankingUserInfo);

using namespace Data;

namespace {

std::string StageText(double stage) {
    const StageInfo* info = StagesData::Instance()->GetMainStageInfo(static_cast<int>(stage));
    return info ? info->Name() : "";
}
const std::optional<PKResRankingRankerList>& StageRanking() {
    return RankingSystemManager::Instance()->StageRankingData;
}

}  // namespace

void UIStageRankingItem::Describe(engine::Fields& f) {
    f("ImgRankIcon", ImgRankIcon)("ImgPortrait", ImgPortrait)("ImgPortraitFrame", ImgPortraitFrame);
    f("TMPRank", TMPRank)("TMPNick", TMPNick)("TMPStage", TMPStage)("ObjRankingData", ObjRankingData);
    f("ObjMedals", ObjMedals)("ObjOwn", ObjOwn)("ObjEmpty", ObjEmpty)
        .Operation("OnClickShowUserInfo", &UIStageRankingItem::OnClickShowUserInfo);
}
void UIStageRankingItem::ShowRow(int rank, int portrait, int frame, const std::string& nick, int stage) {
    Picture(ImgPortrait, UIManager::GetPortraitSprite(portrait));
    Picture(ImgPortraitFrame, UIManager::GetPortraitFrameSprite(frame));
    Write(TMPNick, nick);
    Write(TMPStage, StageText(stage));
    Picture(ImgRankIcon, engine::Sprite::Find("AtlasScreens/" + UIHelper::GetRankingTrophyIcon(rank)));
    for (int i = 0; i < std::ssize(ObjMedals); ++i) Show(ObjMedals[static_cast<size_t>(i)], rank == i + 1);
    Show(TMPRank, rank >= UIHelper::FirstPlainRank);
    Write(TMPRank, std::to_string(rank));
}
void UIStageRankingItem::SetItem(const MPRankingData& rankingData, const PKUserInfoBase& userData) {
    ShowRow(rankingData.ranking, userData.portrait_key, userData.portrait_frame_key, userData.userNick,
            static_cast<int>(rankingData.score));
    Show(ObjOwn, rankingData.ranking == RankingSystemManager::Instance()->MyRankingStage());
}
void UIStageRankingItem::SetMyRankingData(int rank, int stage) {
    Show(ObjRankingData, rank > 0);
    Show(ObjEmpty, rank <= 0);
    const User& user = *UserData::Instance()->ThisUser;
    if (rank > 0) ShowRow(rank, user.PortraitID, user.PortraitFrameID, user.Name, stage);
}
void UIStageRankingItem::OnClickShowUserInfo() { ClickCB(); }

void UIRanking::Describe(engine::Fields& f) {
    UIWithAction::Describe(f);
    f("RefRankingList", RefRankingList)("SkeletonLoading", SkeletonLoading)("RefMyRanking", RefMyRanking);
}
void UIRanking::OnStart() {
    RankingSystemManager::SendStageRankingUpdate(UserData::Instance()->HighestStage());
    RankingSystemManager::SendSyncAccount();
    Show(SkeletonLoading, true);
    if (RefMyRanking) RefMyRanking->SetMyRankingData(-1, -1);
    RankingSystemManager::GetStageRankingData([self = engine::Ref(this)] {
        if (self) self->RefreshRankingList();
    });
}
void UIRanking::RefreshRankingList() {
    Show(SkeletonLoading, false);
    size_t count = StageRanking()
                       ? std::min(StageRanking()->listRanker.size(), StageRanking()->listRankingData.size())
                       : 0;
    if (RefRankingList) {
        RefRankingList->Show(static_cast<int>(count), [](engine::SceneObject& row, int idx) {
            auto* item = row.GetComponent<UIStageRankingItem>();
            auto at = static_cast<size_t>(idx);
            if (!item || !StageRanking() || at >= StageRanking()->listRanker.size()) return;
            const MPRankingData& place = StageRanking()->listRankingData[at];
            item->SetItem(place, StageRanking()->listRanker[at]);
            item->ClickCB = [place] {
                if (!VirtualServerManager::Instance()->TCP_SERVER_CONNECT()) return;
                if (auto* page = UIManager::Open<UIRankingUserInfo>("UIRankingUserInfo", EUIOpenType::POPUP))
                    page->InitPage(place);
            };
        });
        constexpr int RivalsAbove = 3;  // the player's own place lies in the middle of the list
        RefRankingList->MoveTo(RankingSystemManager::Instance()->MyRankingStage() - 1 - RivalsAbove);
        ArriveRows(*RefRankingList, {0, -30}, 0.04f);
    }
    if (StageRanking() && RefMyRanking)
        RefMyRanking->SetMyRankingData(StageRanking()->requesterRanking,
                                       RankingSystemManager::Instance()->MyRankingStageIdx);
}

void UIRankingUserInfo::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("objTotalInfoGroup", objTotalInfoGroup)("SkeletonLoading", SkeletonLoading)("TMPNickName", TMPNickName);
    f("TMPBestStage", TMPBestStage)("iconPortrait", iconPortrait)("iconPortraitFrame", iconPortraitFrame);
    f("UIRankingPetInfoArray", UIRankingPetInfoArray);
}
void UIRankingUserInfo::InitPage(const MPRankingData& rankingData) {
    Show(objTotalInfoGroup, false);
    Show(SkeletonLoading, true);
    Write(TMPBestStage, StageText(rankingData.score));
    RankingSystemManager::GetRankerUserInfo(rankingData.userUUID, [self = engine::Ref(this)] {
        if (self) self->GetRankerUserInfoComplete();
    });
}
void UIRankingUserInfo::GetRankerUserInfoComplete() {
    Show(SkeletonLoading, false);
    Show(objTotalInfoGroup, true);
    const auto& answer = RankingSystemManager::Instance()->RankerUserData;
    std::vector<MPDeckInfo> decks;
    if (answer && answer->pkUserInfo) {
        const PKUserInfoBase& user = *answer->pkUserInfo;
        Write(TMPNickName, user.userNick);
        Picture(iconPortrait, UIManager::GetPortraitSprite(user.portrait_key));
        Picture(iconPortraitFrame, UIManager::GetPortraitFrameSprite(user.portrait_frame_key));
        decks = user.decks;
    }
    decks.resize(UIRankingPetInfoArray.size());
    for (size_t i = 0; i < decks.size(); ++i) UIRankingPetInfoArray[i].Initialize(decks[i]);
}
void UIRankingUserInfo::UIRankingUserPetInfo::Initialize(const MPDeckInfo& entry) const {
    const auto* info = PetsData::Instance()->PetInfoDic.Find(entry.templateKey);
    Show(frameRank, info != nullptr);
    if (!info) return;
    Picture(frameRank, UIManager::GetCharFrameRank((*info)->rank));
    Picture(iconPet, UIManager::GetPetIconSprite((*info)->code));
    Picture(iconRank, UIManager::GetCharacterRankIcon((*info)->rank));
    Write(TMPLv, "Lv." + std::to_string(entry.level));
}

}  // namespace Kazven::UI
