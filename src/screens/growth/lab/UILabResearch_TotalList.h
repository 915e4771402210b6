#pragma once

#include <queue>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
class Animator;
class RecyclingList;
}  // namespace engine

namespace Kazven::Data {
struct Lab_ResearchInfo;
struct Lab_ResearchInfoGroup;
}  // namespace Kazven::Data

namespace Kazven::UI {

class PayableButton;
class UILabResearch_TotalList;

// A column of the research tree. Lines lead from the column on its left to what they open here.
class UILabResearch_TotalItem final : public engine::Component {
public:
    // A place for a research.
    struct Slot {
        engine::Ref<engine::SceneObject> ObjItem, ImgSelect;
        engine::Ref<engine::Image> ImgBack, ImgIcon, ImgIconCool;  // Cool shows while the research is closed
        engine::Ref<engine::Button> BtnItem;
        engine::Ref<engine::Text> TextLv;
        engine::Ref<engine::Animator> Done;  // its state "Done" celebrates a new level
        void Describe(engine::Fields& f);
    };
    std::vector<Slot> ObjItems;  // by `pos_Y` of the research
    engine::Color ColorComplete, ColorDisable;

    void SetItem(UILabResearch_TotalList& tree, const Data::Lab_ResearchInfoGroup& group);
    void RefreshSelf();
    void SetSelectEmpty() { SetItemSelect(-1); }
    void SetItemSelect(int idx);
    void SetIconImgAmount(int idx, float amount);
    engine::RectTransform* GetItemRt(int i) const;  // nothing outside the column
    void Celebrate(int idx);

    void OnDisable() override { ClearArrow(); }
    void Describe(engine::Fields& f) override;

private:
    void SetEmpty();
    void SetPosItem(int i, const Data::Lab_ResearchInfo& info);
    void MakeArrow(const Slot& to, const Data::Lab_ResearchInfo& from, int needed);
    void ClearArrow();
    const Slot* At(int i) const;

    const Data::Lab_ResearchInfoGroup* group_ = nullptr;
    std::vector<engine::Ref<engine::Image>> arrows_;
    engine::Ref<UILabResearch_TotalList> parent;
};

// The research tree, and what the chosen research is good for.
class UILabResearch_TotalList final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgIcon;
    engine::Ref<engine::Text> TextLv_Current, TextLv_Next, TextEffect_Current, TextEffect_Next;
    engine::Ref<engine::SceneObject> ObjNext;  // what the next level brings
    engine::Ref<PayableButton> RefBtnStart;
    engine::Ref<engine::RecyclingList> refListView;
    engine::Ref<engine::SceneObject> RtArrowLayout;  // behind the columns; scrolls with them
    engine::Ref<engine::SceneObject> ObjArrow;
    engine::Color ColorArrowEnable, ColorArrowDisable;
    engine::Callback<void()> REFRESHNOTI_CB;

    void Initialize();
    void Show();  // chooses what can be researched next
    const Data::Lab_ResearchInfo* GetAvailableGroup() const;
    void RefreshList();
    void RefreshInfo();
    void OnClickItem(const Data::Lab_ResearchInfo& info, UILabResearch_TotalItem& item);
    void OnClickStart();

    // Lines are used again.
    engine::Ref<engine::Image> MakeArrow();
    // The research has just reached the level that opens another one.
    bool HasJustOpened(const Data::Lab_ResearchInfo& from, int needed) const;
    void ReturnArrow(engine::Ref<engine::Image> img);

    void Describe(engine::Fields& f) override;

private:
    void OnGetListItem(engine::SceneObject& row, int idx);

    const std::vector<Data::Lab_ResearchInfoGroup>* _researchGroupList = nullptr;  // of the laboratory
    const Data::Lab_ResearchInfo* mSelectInfo = nullptr;
    const Data::Lab_ResearchInfo* risen_ = nullptr;  // while the list shows that it has a new level
    engine::Ref<UILabResearch_TotalItem> mSelectItem;
    std::queue<engine::Ref<engine::Image>> _arrowQueue;
};

}  // namespace Kazven::UI
