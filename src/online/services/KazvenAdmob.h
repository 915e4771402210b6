#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/routines/Callback.h"
#include "foundation/MonoSingleton.h"
#include "online/services/AdvertService.h"
#include "ui/MiniLoading.h"

namespace Kazven {

// Videos that are watched for a reward.
class KazvenAdmob : public MonoSingleton<KazvenAdmob> {
public:
    static constexpr int FailedCheckMaxCount = 3;

    // `resultDelegate` hears once whether the reward has been earned. Until then nothing can be touched, but
    // for a message that tells why there is no video. A player who owns the advert pass need not watch.
    static void ShowADSReward(std::function<void(bool isEarned)> resultDelegate);

    void Initialize();

    // Requests in a row that came before the service was ready. After three the reward is given without a
    // video.
    int LOAD_FAILED_COUNT = 0;

private:
    struct Request {
        engine::Callback<void(bool)> resultDelegate;
        MiniLoading::Guard wait;

        bool IsOpen() const { return resultDelegate != nullptr; }
        void Answer(bool isEarned);
    };

    void OnInitialized(bool bSuccess);
    void CompleteMethod(bool completed);
    void LoadFailMethod();

    std::shared_ptr<Request> request_;  // the last one
};

// One video of the service at a time, made into two answers: `completeAction` always comes, `failAction`
// before it when there was no video to watch.
class RewardedVideoCallback : public MonoSingleton<RewardedVideoCallback> {
public:
    static inline const std::string UNIT_ID = "RV1";

    static void Initialize();
    static bool IsInitialize() { return Instance()->m_bInitialized; }
    static void ShowRewardedVideo(std::function<void(bool isEarned)> completeAction,
                                  std::function<void()> failAction);

    void Update() override;

private:
    void Hear(EAdvertEvent event);
    void Play();
    void FailToLoadOrShowMethod();
    void Complete(bool isEarned);

    bool m_bInitialized = false;
    engine::Callback<void(bool)> m_CompleteAction;
    engine::Callback<void()> m_FailAction;
    bool isPlaying_ = false;  // or has played
    bool isClosed_ = false;   // without a reward yet
    double until_ = 0;        // engine time at which the video is given up
};

}  // namespace Kazven
