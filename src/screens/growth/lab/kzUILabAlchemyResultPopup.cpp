#include "screens/growth/lab/kzUILabAlchemyResultPopup.h"

#include "items/inventory/ItemsData.h"
#include "items/lab/LabsData.h"
#include "screens/growth/lab/UILabAlchemy.h"
#include "ui/widgets/PayableButton.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUILabAlchemyResultPopup);

void kzUILabAlchemyResultPopup::Describe(engine::Fields& f) {
    UIDealtResult::Describe(f);
    f.Operation("OnClickAlchemy", &kzUILabAlchemyResultPopup::OnClickAlchemy);
}
void kzUILabAlchemyResultPopup::ShowResult(std::vector<Data::Reward> rewards) {
    SetCurrency({Data::ItemsData::ITEM_ID_OBSIDIAN});
    UILabAlchemy::SetBtn(RefBtnReSummon_1, 1);
    UILabAlchemy::SetBtn(RefBtnReSummon_10, 10);
    UILabAlchemy::SetBtn(RefBtnReSummon_30, 30);
    Deal(std::move(rewards));
}
void kzUILabAlchemyResultPopup::OnClickAlchemy(int cnt) {
    std::vector<Data::Reward> rewards = Data::LabsData::Instance()->DoAlchemy(cnt);
    if (!rewards.empty()) ShowResult(std::move(rewards));
}

}  // namespace Kazven::UI
