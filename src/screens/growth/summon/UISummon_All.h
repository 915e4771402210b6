#pragma once

#include <vector>

#include "engine/skeleton/SkeletonGraphic.h"
#include "screens/growth/summon/Summons.h"
#include "ui/UIWithAction.h"

namespace engine {
class Animator;
}

namespace Kazven::UI {

class UISummon_All;
class UITab_2;

// One kind of summon: what it costs, once and ten times.
class UISummon_Base : public engine::Component {
public:
    ESummonType Type = ESummonType::NONE;
    engine::Ref<PayableButton> RefBtnOne, RefBtnTen;
    engine::Ref<engine::SceneObject> ObjNotiOne, ObjNotiTen;
    engine::Ref<engine::Animator> AnimTen;  // its "Ready" is on while there are ten tickets

    void Init(UISummon_All& parents) { _parents = parents; }
    virtual void Refresh();
    void OnClickSummon(int cnt);
    void Describe(engine::Fields& f) override;

protected:
    void ShowResult(Summoned drawn);

    engine::Ref<UISummon_All> _parents;
};

// Where books, staffs and pets are summoned, for tickets or diamonds: a page for each kind.
class UISummon_All final : public UIWithAction {
public:
    engine::Ref<UITab_2> RefTab;  // in the order of ESummonType, as the pages
    std::vector<engine::Ref<UISummon_Base>> m_listSummonHandler;
    engine::Ref<engine::SkeletonGraphic> Art;  // behind all pages

    static int GetTab(EContents type);
    // Kinds that are not open have no tab. In place of a pickup that is over the pets show.
    void InitPage(int selectTab);
    void ShowTab(int type);
    void RefreshNoti();

    void OnGotoContents(EContents contents) override { InitPage(GetTab(contents)); }
    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    bool _CheckListCountValid(int index) const;

    int mCurrentTab = -1;
};

}  // namespace Kazven::UI
