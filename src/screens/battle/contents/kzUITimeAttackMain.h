#pragma once

#include "engine/routines/Callback.h"
#include "screens/battle/contents/DungeonScreen.h"
#include "ui/UIWithAction.h"

namespace engine {
class RecyclingList;
}

namespace Kazven {
struct MPRankingData;
struct PKUserInfoBase;
}  // namespace Kazven

namespace Kazven::Data {
struct TimeAttackSeasonRewardInfo;
struct TimeAttackShopInfo;
struct TimeAttackStageInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PayableButton;
class RadioButton;

// A player's place in the season.
class kzUITimeAttackRankingItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRankIcon, ImgPortrait, ImgPortraitFrame;
    engine::Ref<engine::Text> TextRank, TextNick, TextScore;
    engine::Ref<engine::SceneObject> ObjRankingData, ObjEmpty;

    void SetRankingData(const PKUserInfoBase& player, const MPRankingData& ranking);
    // The player's own; a rank of -1: none.
    void SetMyRankingData(int rank, float percentile, double score);
    void Describe(engine::Fields& f) override;

private:
    void ShowPlayer(int portrait, int frame, const std::string& nick, double score);
};

// What some places bring at the end of a season.
class kzUITimeAttackSeasonRewardItem final : public engine::Component {
public:
    struct kzUITimeAttackSeasonReward {
        engine::Ref<engine::Image> imgIcon;
        engine::Ref<engine::Text> textCnt;
        void Describe(engine::Fields& f);
    };
    engine::Ref<engine::Text> textRank;
    std::vector<kzUITimeAttackSeasonReward> refSeasonRewards;

    void SetData(const Data::TimeAttackSeasonRewardInfo& info);
    void Describe(engine::Fields& f) override;
};

// One boss for a season, who cannot die: the damage counts.
class kzUITimeAttackMain final : public TicketDungeonScreen {
public:
    engine::Ref<engine::SceneObject> objLoadUI, objMainUI;  // without a season, with one
    engine::Ref<engine::SceneObject> objLoadingRanking, objEmptyRankingText;
    engine::Ref<RadioButton> refTab;  // "Ranking", "Reward"
    engine::Ref<engine::RecyclingList> refRankingListView, refSeasonRewardListView;
    engine::Ref<engine::SceneObject> objRankingView, objSeasonRewardView;
    engine::Ref<kzUITimeAttackRankingItem> refMyRanking;
    engine::Ref<engine::Text> textSeasonState;

    void Initialize();
    void OnClickTab(const std::string& value);
    void OnClickStart();
    void OnClickSweep();
    void OnClickGotoShop();
    void OnClickPreset();

    void OnGotoContents(EContents) override { Initialize(); }
    void Describe(engine::Fields& f) override;

protected:
    std::shared_ptr<Data::kzTicketDungeonSaveData> Record() const override;
    bool CanSweep() const override;
    void RefreshBtns() override;

private:
    void SetData();  // what the server has told
    void SetList();
    void SetRankingList();
    void RefreshRankingList();
    void SetSeasonText();
    engine::Task<> RefreshSeasonTime();
    bool IsSeasonOpen() const;  // a toast tells why not
    void ConfirmStart();

    bool showsRewards_ = false;
    const Data::TimeAttackStageInfo* _stageInfo = nullptr;
    engine::Routine _c_RefreshSeasonTime;
};

// --- what the season's tokens buy

class kzUITimeAttackShop_GridItem final : public engine::Component {
public:
    engine::Ref<engine::Text> textName, textBuyCount;
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<PayableButton> btnBuy;
    engine::Callback<void()> BuyCB;

    void SetData(const Data::TimeAttackShopInfo& info);
    void OnClickBuy();
    void Describe(engine::Fields& f) override;

private:
    const Data::TimeAttackShopInfo* _info = nullptr;
};

class kzUITimeAttackShop final : public UIWithAction {
public:
    engine::Ref<engine::RecyclingList> refGridView;

    void Initialize();
    void OnGotoContents(EContents) override { Initialize(); }
    void Describe(engine::Fields& f) override;

private:
    std::vector<const Data::TimeAttackShopInfo*> _infoList;
};

}  // namespace Kazven::UI
