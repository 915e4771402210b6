#pragma once

#include <string>
#include <vector>

#include "data/framework/Reward.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
class ParticleSystem;
}

namespace Kazven::Data {
struct ItemInfo;
}

namespace Kazven::UI {

// The cell that shows an item and how many: picture, frame and letter of its rank, stars of equipment. A touch
// tells what it is. Any part may be missing.
//
//     engine::Instantiate(*ObjItem, Contents.get()).GetComponent<UIItemCommon>()->SetItem(reward);
class UIItemCommon : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgSelect, ImgRank;
    std::vector<engine::Ref<engine::SceneObject>> ImgStars;  // four
    engine::Ref<engine::Text> TextName, TextCount;
    engine::Ref<engine::Button> Btn;

    // An id that no table knows changes nothing.
    void SetItem(int itemID, double count);
    void SetItem(const Data::Reward& reward) { SetItem(reward.id, reward.count); }
    virtual void SetItem(const Data::ItemInfo* info, double count);

    void SetCountText(const std::string& strCnt);
    void SetSelectedItem(bool bActive);
    void SetBtn(bool bActive);  // whether it can be touched
    void SetActive(bool b) { Owner().SetActive(b); }
    virtual void OnClickItem();

    void Describe(engine::Fields& f) override;

protected:
    const Data::ItemInfo* mItemInfo = nullptr;  // the row shown
};

// The same with an effect that tells the rank.
class UIItemCommon_Vfx final : public UIItemCommon {
public:
    engine::Ref<engine::SceneObject> tfEffect;  // where effects lie
    // Templates of the effects of C, B, A, S, SS, SSS and EX.
    std::vector<engine::Ref<engine::SceneObject>> Effects;

    void PlayVfx();
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::ParticleSystem> made_[7];
};

}  // namespace Kazven::UI
