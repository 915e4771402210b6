#include <gmock/gmock.h>

#include "engine/input/InputGates.h"
#include "engine/objects/Scenes.h"
#include "items/inventory/ItemsData.h"
#include "local/LocalServices.h"
#include "local/adverts/LocalAdverts.h"
#include "online/cloud/KazvenFirebase.h"
#include "online/services/KazvenAdmob.h"
#include "support/Player.h"
#include "ui/UIManager.h"

using namespace Kazven;
using engine::Gate;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Adverts : testing::Test {
    Player player{{}, "build/content"};
    LocalAdverts& service = (OpenLocalServices(), engine::Get<LocalAdverts>());
    std::vector<bool> answers;

    void SignIn() {
        KazvenFirebase::Instance()->loginType = ELoginType::Debug;
        KazvenFirebase::Instance()->DebugUUID = "luna";
    }
    void BeReady() {
        SignIn();
        KazvenAdmob::Instance()->Initialize();
        player.Run(0.1);
    }
    void Ask() {
        KazvenAdmob::ShowADSReward([this](bool isEarned) {
            EXPECT_TRUE(engine::Get<engine::InputGates>().IsOpen(Gate::All))
                << "the answer may show a reward";
            answers.push_back(isEarned);
        });
    }
    static std::string Message() {
        auto* popup = engine::FindObject("PopupMessage(Clone)");
        return popup ? popup->Find("Frame/Content/Words")->GetComponent<engine::Text>()->GetText() : "";
    }
};

constexpr const char* NoFill = "지금은 볼 수 있는 광고가 없습니다.";
constexpr const char* NoAdvert = "광고가 오지 않네요. 보상을 그냥 드립니다!";

}  // namespace

TEST_F(Adverts, AnswerOnceWhateverBecomesOfThem) {
    BeReady();
    struct Case {
        EVideoEnd end;
        double seconds;  // in which the answer has come, but not a second earlier
        bool isEarned;
        const char* message;
    };
    for (const Case& at :
         {Case{EVideoEnd::Watched, 0.2, true, ""}, Case{EVideoEnd::ClosedEarly, 1.2, false, ""},
          Case{EVideoEnd::RewardedAfterClosing, 0.2, true, ""}, Case{EVideoEnd::NoVideo, 0.2, false, NoFill},
          Case{EVideoEnd::Refused, 0.2, false, NoFill}, Case{EVideoEnd::NoAnswer, 30.1, false, NoFill}}) {
        SCOPED_TRACE(engine::EnumName(at.end));
        answers.clear();
        service.End = at.end;
        Ask();
        EXPECT_FALSE(engine::Get<engine::InputGates>().IsOpen(Gate::Touches));
        player.Run(at.seconds - 0.3);
        if (at.seconds > 1) {
            EXPECT_THAT(answers, IsEmpty());
        }
        player.Run(0.4);
        EXPECT_THAT(answers, ElementsAre(at.isEarned));
        EXPECT_EQ(Message(), at.message);
        player.Run(2);
        if (*at.message) player.Tap("PopupMessage/Ok");
        EXPECT_EQ(answers.size(), 1u);
    }
}

TEST_F(Adverts, GiveTheRewardAwayWhenTheServiceIsNotReadyForTheFourthTime) {
    service.IsAvailable = false;
    SignIn();
    for (int time = 1; time <= 5; ++time) {
        Ask();
        player.Run(0.5);
        EXPECT_EQ(Message(), time == 4 ? NoAdvert : NoFill);
        EXPECT_EQ(std::ssize(answers), time - 1) << "the answer waits for the player";
        time % 2 ? player.Tap("PopupMessage/Ok") : UIManager::Close();  // as the back key does
        player.Run(0.1);
    }
    EXPECT_THAT(answers, ElementsAre(false, false, false, true, false));
}

TEST_F(Adverts, AnOpenRequestIsRefusedByTheNextOne) {
    BeReady();
    service.End = EVideoEnd::NoAnswer;
    Ask();
    player.Run(1);
    service.End = EVideoEnd::Watched;
    Ask();
    EXPECT_THAT(answers, ElementsAre(false));
    player.Run(40);
    EXPECT_THAT(answers, ElementsAre(false, true));
}

// One that was given up after half a minute reports while the next one plays.
TEST_F(Adverts, ALateVideoDoesNotEndTheOneThatPlays) {
    BeReady();
    engine::Get<DialogAudience>().IsThere = true;
    Ask();
    player.Run(1);
    for (EAdvertEvent late : {EAdvertEvent::Loaded, EAdvertEvent::FailedToLoad}) service.OnEvent(late, "");
    player.Run(LocalAdverts::Length + 1);
    EXPECT_THAT(answers, ElementsAre(true));
}

TEST_F(Adverts, NeedNotBeWatchedWithThePass) {
    BeReady();
    service.End = EVideoEnd::NoVideo;
    Data::ItemsData::Instance()->AddItem(Data::ItemsData::ITEM_ID_AD_PASS, 1, eItemLogResult::UNKNOWN, false);
    Ask();
    EXPECT_THAT(answers, ElementsAre(true));
}
