#pragma once

#include "screens/growth/pets/kzUIPetItem.h"
#include "ui/KazvenUI.h"

namespace Kazven::UI {

class kzUIPetInfoGroup;
class kzUIPetList;

// All pets on one side, and on the other what can be done for the selected one.
class kzUIPetManagement final : public KazvenUI {
public:
    engine::Ref<kzUIPetList> RefPetList;
    engine::Ref<kzUIPetInfoGroup> RefPetInfo;

    void Initialize(const PetPtr& initSelect, int initSelectTab);
    static int GetTabType(EContents contents);
    void OnClickPetList(const PetPtr& pet);
    void RefreshList();
    void RefreshInfo();

    void OnGotoContents(EContents contents) override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
