#pragma once

#include "engine/routines/Callback.h"
#include "foundation/enums/EContents.h"
#include "ui/UIWithAction.h"

namespace Kazven::UI {

class UILabAlchemy;
class UILabDecomposition;
class UILabResearch_TotalList;
class UITab_2;

// The panel of the research tree.
class UILabResearch final : public engine::Component {
public:
    engine::Ref<UILabResearch_TotalList> RefTotalList;
    engine::Callback<void()> REFRESHNOTI_CB;

    void Initialize();
    void ShowLabResearch();
    void Describe(engine::Fields& f) override;
};

// The laboratory: research, alchemy, and pets that go home.
class UILabMain final : public UIWithAction {
public:
    engine::Ref<UITab_2> RefTab;
    engine::Ref<UILabResearch> RefReserch;
    engine::Ref<UILabAlchemy> RefAlchemy;
    engine::Ref<UILabDecomposition> RefDecomposition;
    int ForceSelect = 0;      // the tab to begin with
    bool bForceInit = false;  // who has opened the screen has initialised it, too

    static int GetTab(EContents type) { return type == EContents::LabAlchemy ? 1 : 0; }
    void Initialize();
    void RefreshNoti();
    void CheckLockOpen();

    void ShowLabResearch();
    void ShowLabAlchemy();
    void ShowDecomposition();

    void OnStart() override;
    void OnGotoContents(EContents contents) override;
    void Describe(engine::Fields& f) override;

private:
    void ShowPanel(int tab);
};

}  // namespace Kazven::UI
