#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Pointer.h"

namespace Kazven::UI {

// A character between widgets, by its code. It poses when it is touched.
class SkeletonForUI final : public engine::Component, public engine::PointerClickHandler {
public:
    engine::Ref<engine::SkeletonGraphic> skeleton;
    bool isOnClickEnable = true;

    // What was asked for last shows, whatever loads first. The same code and skin once more changes nothing.
    void ChangeDragonSkeletonAsset(const std::string& dragonCode, const std::string& aniKey);     // and poses
    void ChangeDragonSkeletonAssetAni(const std::string& dragonCode, const std::string& aniKey);  // a pet
    void ChangeCommonSkeletonAsset(const std::string& code,
                                   const std::string& aniKey);  // the witch, monsters
    void ChangeCommonSkeletonAssetWithSkin(const std::string& code, const std::string& skin,
                                           const std::string& aniKey);
    void ChangeSkeletonAsset(const engine::SkeletonAsset& asset, const std::string& skin,
                             const std::string& aniKey);
    void ReleaseSkeleton();

    // Once, then "Idle"; while that plays nothing else begins.
    void ChangeAni(const std::string& aniKey, bool bLoop);
    void PoseAnimation();
    bool IsShowingOff() const;  // such a one plays

    void SetScale(float scale);
    void SetPosition(float x, float y);  // from where the template has it
    void FlipX(bool b);
    void SetNormal() { SetColor({1, 1, 1}); }
    void SetBlack() { SetColor({0, 0, 0}); }
    void SetSilhouette() { SetColor({0.3f, 0.3f, 0.3f}); }

    void OnPointerClick(const engine::PointerEvent&) override;
    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    using Load = engine::Task<engine::SkeletonAsset> (*)(std::string code);
    void Change(Load load, const std::string& code, const std::string& skin, const std::string& aniKey,
                bool poses);
    static engine::Task<> Show(engine::Ref<SkeletonForUI> self, Load load, std::string wanted,
                               std::string code, std::string skin, std::string aniKey, bool poses);
    void SetColor(engine::Color color);

    std::string wanted_;  // code and skin of the last request
    std::string oneShot_;
    engine::Vec3 mStartLocalPosition;
};

}  // namespace Kazven::UI
