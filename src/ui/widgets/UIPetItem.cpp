#include "ui/widgets/UIPetItem.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "stats/pets/Pet.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIPetItem);

namespace {

void Show(const engine::Ref<engine::SceneObject>& part, bool shown) {
    if (part) part->SetActive(shown);
}
template <class Part>
void ShowPart(const engine::Ref<Part>& part, bool shown) {
    if (part) part->Owner().SetActive(shown);
}
void Show(const engine::Ref<engine::Image>& image, const std::vector<engine::Sprite>& byRank, ERank rank) {
    auto place = static_cast<size_t>(rank);
    if (image && place < byRank.size()) image->Picture = byRank[place];
}

}  // namespace

void UIPetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgAttr", ImgAttr)("ImgRank", ImgRank)("ImgStars", ImgStars);
    f("FrameByRank", FrameByRank)("RankByRank", RankByRank)("TextLv", TextLv)("TextName", TextName);
    f("FrameEmpty", FrameEmpty)("ObjInUse", ObjInUse)("ObjSelect", ObjSelect)("ObjLock", ObjLock)("ObjNew", ObjNew);
    f("Btn", Btn);
}
void UIPetItem::Awake() {
    if (Btn)
        Btn->OnClick.Add(*this, [this] {
            if (OnClick) OnClick();
        });
}

void UIPetItem::SetPet(const Data::Pet& pet) {
    ShowPet(true);
    Show(ObjLock, false);
    Show(ImgFrame, FrameByRank, pet.Rank);
    Show(ImgRank, RankByRank, pet.Rank);
    if (ImgIcon) ImgIcon->Picture = UIManager::GetPetIconSprite(pet.Code());
    if (ImgAttr) ImgAttr->Picture = UIManager::GetAttrIcon(pet.Attr());
    if (TextLv) TextLv->SetText(pet.LvDotLv());
    if (TextName) TextName->SetText(pet.Name());
    for (size_t i = 0; i < ImgStars.size(); ++i) Show(ImgStars[i], static_cast<int>(i) < pet.Elite);
}
void UIPetItem::ShowPet(bool shown) {
    ShowPart(ImgIcon, shown);
    ShowPart(ImgAttr, shown);
    ShowPart(ImgRank, shown);
    ShowPart(TextLv, shown);
    for (const auto& star : ImgStars) Show(star, false);
}
void UIPetItem::SetEmpty(bool isLocked) {
    ShowPet(false);
    if (ImgFrame && FrameEmpty) ImgFrame->Picture = FrameEmpty;
    Show(ObjLock, isLocked);
    SetSelect(false);
}
void UIPetItem::SetInUse(bool isInUse) { Show(ObjInUse, isInUse); }
void UIPetItem::SetSelect(bool isSelected) { Show(ObjSelect, isSelected); }
void UIPetItem::SetNew(bool isNew) { Show(ObjNew, isNew); }

}  // namespace Kazven::UI
