#include "screens/menus/UIUpdateNotify.h"

#include <algorithm>
#include <cctype>

#include "engine/data/Numbers.h"
#include "engine/ui/RecyclingList.h"
#include "foundation/KZLocalization.h"
#include "foundation/KZUtils.h"
#include "online/gameserver/VirtualServerManager.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIUpdateNotifyTab);
ENGINE_COMPONENT(kzUIUpdateNotify);
ENGINE_COMPONENT(PopupCoupon);

void kzUIUpdateNotifyTab::Describe(engine::Fields& f) {
    f("objOn", objOn)("objOff", objOff)("tmpTitle", tmpTitle)
        .Operation("OnClick", &kzUIUpdateNotifyTab::OnClick);
}
void kzUIUpdateNotifyTab::SetData(const Data::kzNotifyInfo& info, bool isOn) {
    Write(tmpTitle, info.title);
    Show(objOn, isOn);
    Show(objOff, !isOn);
}
void kzUIUpdateNotifyTab::OnClick() { CB_OnClick(); }

void kzUIUpdateNotify::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("refTabList", refTabList)("tmpText", tmpText)("SkeletonLoading", SkeletonLoading);
}
void kzUIUpdateNotify::OnStart() {
    Show(SkeletonLoading, true);
    Write(tmpText, KZLocalization::GetConstString("Empty_Notify"));
    Data::kzNotifyDownloadManager::DownloadNotify([self = engine::Ref(this)](const Data::kzNotify& news) {
        if (!self) return;
        self->noti = news;
        Show(self->SkeletonLoading, false);
        self->ShowNoti();
    });
}
void kzUIUpdateNotify::ShowNoti() {
    if (refTabList)
        refTabList->Show(static_cast<int>(noti.Notis.size()), [this](engine::SceneObject& row, int idx) {
            auto* tab = row.GetComponent<kzUIUpdateNotifyTab>();
            if (!tab) return;
            auto at = static_cast<size_t>(idx);
            tab->SetData(noti.Notis[at], at == select);
            tab->CB_OnClick = [this, at] {
                select = at;
                ShowNoti();
            };
        });
    std::string text;
    if (select < noti.Notis.size())
        for (const std::string& line : noti.Notis[select].message) text += line + "\n";
    Write(tmpText, text.empty() ? KZLocalization::GetConstString("Empty_Notify") : text);
}

void PopupCoupon::Describe(engine::Fields& f) {
    KazvenUI::Describe(f);
    f("Input", Input)
        .Operation("OnEndEdit", &PopupCoupon::OnEndEdit)
        .Operation("OnClickUse", &PopupCoupon::OnClickUse);
}
void PopupCoupon::OnStart() {
    if (Input) Input->Focus();
}
void PopupCoupon::OnEndEdit(const std::string& text) {
    std::string code(engine::Trimmed(text));
    std::ranges::transform(code, code.begin(),
                           [](unsigned char letter) { return static_cast<char>(std::toupper(letter)); });
    if (Input) Input->SetTextSilently(code);
}
void PopupCoupon::OnClickUse() {
    if (!Input) return;
    if (Input->GetText().empty()) {
        Input->Focus();
        return KZUtils::Tell("COUPON_EMPTY");
    }
    VirtualServerManager::SendUseCoupon(
        Input->GetText(), [](int, const engine::Value&, ePacketResult result) {
            UIManager::CloseAll();
            if (result == ePacketResult::SUCCESS)
                KZUtils::Tell("COUPON_USE_SUCCESS");
            else
                UIManager::ShowPopupMessage(
                    KZLocalization::ConstFormat("COUPON_USE_FAIL", engine::EnumName(result)));
        });
}

}  // namespace Kazven::UI
