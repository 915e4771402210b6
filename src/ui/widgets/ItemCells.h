#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kazven::Data {
class Item;
struct ItemInfo;
struct MonsterInfo;
}  // namespace Kazven::Data

// Further cells that show one thing each; most screens use UIItemCommon.
namespace Kazven::UI {

// A monster: its picture, and a mark for bosses.
class UIItemMonsterInfo final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon;
    engine::Ref<engine::SceneObject> ObjBoss;

    void SetItem(const Data::MonsterInfo& info);
    void OnClickItem();
    void SetActive(bool b) { Owner().SetActive(b); }
    void Describe(engine::Fields& f) override;

private:
    const Data::MonsterInfo* mMonsterInfo = nullptr;
};

// Name and count of a reward in a line.
class UIRewardListItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextName, TextCount;
    void SetReward(int itemId, double itemCnt);
    void Describe(engine::Fields& f) override;
};

// An item with a line below: its count, a level or a name.
class UI_Icon_Name : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TextItem;
    const Data::ItemInfo* CommonItemInfo = nullptr;
    std::shared_ptr<const Data::Item> CommonItem;  // the owned record, or one made for display

    void SetItemInfo(const Data::ItemInfo* data, double count);
    void SetItemInfo(int itemId, double count);
    void SetItemInfo(const std::shared_ptr<const Data::Item>& item);
    void SetItemName(const std::string& strName);
    void SetItemNameColor(engine::Color color);
    void ShowToolTip();
    void Describe(engine::Fields& f) override;

protected:
    virtual void OnSetItemInfo() {}
};

// The same in its frames, with the grade of equipment.
class UICommonItem : public UI_Icon_Name {
public:
    engine::Ref<engine::Image> ImgSelect, ImgRank, ImgBottom;
    engine::Ref<engine::SceneObject> ObjGrade;
    engine::Ref<engine::Text> TextMin, TextMax, TextGrade;

    void SetMinMaxCount(int mincount, int maxcount);
    void SetBottomActive(bool bActive);
    void SetSelectItem(bool b);
    void ShopPackageToolSet();  // an empty cell, as packages show it
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

protected:
    void OnSetItemInfo() override;
};

class UIRankBoxItem final : public UICommonItem {
public:
    engine::Ref<engine::SceneObject> ObjAttr;
    engine::Ref<engine::Image> ImgAttr, ImgRankIcon;
    void SetActiveRankFrame(bool bActive);
    void Describe(engine::Fields& f) override;

protected:
    void OnSetItemInfo() override;
};

// Holds one object.
class Slot final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ItemOnSlot, BtnSlot;
    std::string UidOnSlot;  // set by who puts something in

    void PutItem(engine::SceneObject& itemUI);
    void PullItem();
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
