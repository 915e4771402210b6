#include "ui/widgets/SkeletonForUI.h"

#include "data/framework/ResHelper.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace Kazven::UI {

ENGINE_COMPONENT(SkeletonForUI);

namespace {

constexpr const char* DefaultSkin = "default";

}  // namespace

void SkeletonForUI::Describe(engine::Fields& f) {
    f("skeleton", skeleton)("isOnClickEnable", isOnClickEnable);
}
void SkeletonForUI::Awake() {
    if (!skeleton) skeleton = GetComponent<engine::SkeletonGraphic>();
    mStartLocalPosition = GetTransform().LocalPosition();
}

// --- whom it shows

void SkeletonForUI::ChangeDragonSkeletonAsset(const std::string& dragonCode, const std::string& aniKey) {
    Change(Data::ResHelper::GetDragonSkeletonAsync, dragonCode, DefaultSkin, aniKey, true);
}
void SkeletonForUI::ChangeDragonSkeletonAssetAni(const std::string& dragonCode, const std::string& aniKey) {
    Change(Data::ResHelper::GetDragonSkeletonAsync, dragonCode, DefaultSkin, aniKey, false);
}
void SkeletonForUI::ChangeCommonSkeletonAsset(const std::string& code, const std::string& aniKey) {
    ChangeCommonSkeletonAssetWithSkin(code, DefaultSkin, aniKey);
}
void SkeletonForUI::ChangeCommonSkeletonAssetWithSkin(const std::string& code, const std::string& skin,
                                                      const std::string& aniKey) {
    Change(Data::ResHelper::GetCharacterSkeletonAsync, code, skin, aniKey, false);
}

void SkeletonForUI::Change(Load load, const std::string& code, const std::string& skin,
                           const std::string& aniKey, bool poses) {
    std::string wanted = code + "/" + skin;
    if (wanted == wanted_) return;
    wanted_ = wanted;
    // On a hidden object no routine starts.
    Show(this, load, wanted, code, skin, aniKey, poses).Detach();
}
engine::Task<> SkeletonForUI::Show(engine::Ref<SkeletonForUI> self, Load load, std::string wanted,
                                   std::string code, std::string skin, std::string aniKey, bool poses) {
    engine::SkeletonAsset asset = co_await load(code);
    if (!self || self->wanted_ != wanted) co_return;
    if (!asset) {
        self->wanted_.clear();
        co_return;
    }
    self->ChangeSkeletonAsset(asset, skin, aniKey);
    if (poses) self->PoseAnimation();
}

void SkeletonForUI::ChangeSkeletonAsset(const engine::SkeletonAsset& asset, const std::string& skin,
                                        const std::string& aniKey) {
    if (!skeleton) return;
    skeleton->Data = asset;
    skeleton->InitialSkin = skin;
    skeleton->Initialize();
    skeleton->Play(aniKey, true);
    oneShot_.clear();
}
void SkeletonForUI::ReleaseSkeleton() {
    wanted_.clear();
    if (!skeleton) return;
    skeleton->Data = nullptr;
    skeleton->Initialize();
}

// --- what it does

// Asked of the skeleton itself: a listener would be gone after a change of art.
bool SkeletonForUI::IsShowingOff() const { return !oneShot_.empty() && skeleton->Playing() == oneShot_; }

void SkeletonForUI::ChangeAni(const std::string& aniKey, bool bLoop) {
    if (!skeleton || IsShowingOff() || !skeleton->Play(aniKey, bLoop)) return;
    oneShot_ = bLoop ? "" : aniKey;
    if (!bLoop) skeleton->Queue("Idle", true);
}
void SkeletonForUI::PoseAnimation() { ChangeAni("Pose", false); }
void SkeletonForUI::OnPointerClick(const engine::PointerEvent&) {
    if (isOnClickEnable) PoseAnimation();
}

// --- how it looks

void SkeletonForUI::SetScale(float scale) { GetTransform().SetLocalScale({scale, scale, 1}); }
void SkeletonForUI::SetPosition(float x, float y) {
    GetTransform().SetLocalPosition({mStartLocalPosition.x + x, mStartLocalPosition.y + y, 0});
}
void SkeletonForUI::FlipX(bool b) {
    if (skeleton) skeleton->FlipX = b;
}
void SkeletonForUI::SetColor(engine::Color color) {
    if (skeleton) skeleton->Color = color;
}

}  // namespace Kazven::UI
