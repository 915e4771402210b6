#pragma once

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
}

namespace Kazven {
struct MPDeckInfo;
struct MPRankingData;
struct PKUserInfoBase;
}  // namespace Kazven

namespace Kazven::UI {

class UIPetItem;

// A player's place by the highest main stage.
class UIStageRankingItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRankIcon, ImgPortrait, ImgPortraitFrame;
    engine::Ref<engine::Text> TMPRank, TMPNick, TMPStage;
    engine::Ref<engine::SceneObject> ObjRankingData, ObjEmpty;
    std::vector<engine::Ref<engine::SceneObject>> ObjMedals;  // grounds of the first places
    engine::Ref<engine::SceneObject> ObjOwn;                  // the ground of the player's own
    engine::Callback<void()> ClickCB;

    void SetItem(const MPRankingData& rankingData, const PKUserInfoBase& userData);
    void SetMyRankingData(int rank, int stage);  // a rank of 0 or less: none
    void OnClickShowUserInfo();
    void Describe(engine::Fields& f) override;

private:
    void ShowRow(int rank, int portrait, int frame, const std::string& nick, int stage);
};

// The best players, and the player's own place.
class UIRanking final : public UIWithAction {
public:
    engine::Ref<engine::RecyclingList> RefRankingList;
    engine::Ref<engine::SceneObject> SkeletonLoading;
    engine::Ref<UIStageRankingItem> RefMyRanking;

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void RefreshRankingList();
};

// Another player: name, best stage and team.
class UIRankingUserInfo final : public KazvenUI {
public:
    struct UIRankingUserPetInfo {
        engine::Ref<engine::Image> frameRank, iconPet, iconRank;
        engine::Ref<engine::Text> TMPLv;
        void Initialize(const MPDeckInfo& entry) const;
        void Describe(engine::Fields& f) {
            f("frameRank", frameRank)("iconPet", iconPet)("iconRank", iconRank)("TMPLv", TMPLv);
        }
    };
    engine::Ref<engine::SceneObject> objTotalInfoGroup, SkeletonLoading;
    engine::Ref<engine::Text> TMPNickName, TMPBestStage;
    engine::Ref<engine::Image> iconPortrait, iconPortraitFrame;
    std::vector<UIRankingUserPetInfo> UIRankingPetInfoArray;

    void InitPage(const MPRankingData& rankingData);
    void Describe(engine::Fields& f) override;

private:
    void GetRankerUserInfoComplete();
};

}  // namespace Kazven::UI
