#include "screens/menus/social/kzUIUserProfile.h"

#include "data/profile/UserData.h"
#include "engine/templates/Fields.h"
#include "screens/ShortcutManager.h"
#include "stats/witch/WitchsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(kzUIUserProfile);

using namespace Data;

void kzUIUserProfile::Describe(engine::Fields& f) {
    f("imgFrame", imgFrame)("imgIcon", imgIcon)("tmpNick", tmpNick)("textPower", textPower)("textLevel",
                                                                                            textLevel);
    f.Operation("OnCickOpenProfile", &kzUIUserProfile::OnCickOpenProfile);
}
void kzUIUserProfile::SetAllInfo() {
    SetIconInfo();
    SetNickInfo();
    SetPowerInfo();
}
void kzUIUserProfile::SetIconInfo() {
    const User& user = *UserData::Instance()->ThisUser;
    Picture(imgIcon, UIManager::GetPortraitSprite(user.PortraitID));
    Picture(imgFrame, UIManager::GetPortraitFrameSprite(user.PortraitFrameID));
}
void kzUIUserProfile::SetNickInfo() {
    const User& user = *UserData::Instance()->ThisUser;
    // A name that nobody has chosen yet is only a number.
    Write(tmpNick, user.ChangeNickNameCount > 0 ? user.Name : "");
}
void kzUIUserProfile::SetPowerInfo() {
    auto witch = WitchsData::Instance()->CurrentWitch();
    if (!witch) return;
    Write(textPower, witch->StrPowerAtk());
    Write(textLevel, "Lv." + std::to_string(WitchsData::Instance()->GetWitchTotalStatLv()));
}
void kzUIUserProfile::OnCickOpenProfile() {
    ShortcutManager::GotoContents(EContents::Statistics, {}, false, true);
}

}  // namespace Kazven::UI
