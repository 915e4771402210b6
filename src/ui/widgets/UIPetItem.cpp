#include "ui/widgets/UIPetItem.h"

#include "engine/data/Format.h"
#include "engine/templates/Fields.h"
#include "engine/ui/Button.h"
#include "stats/pets/Pet.h"
#include "stats/pets/PetsData.h"
#include "ui/Parts.h"
#include "ui/UIManager.h"

namespace Kazven::UI {

ENGINE_COMPONENT(UIPetItem);
ENGINE_COMPONENT(UIPetStackItem);
ENGINE_COMPONENT(UISimplePetItem);

using namespace Data;

namespace {

void ShowRank(const engine::Ref<engine::Image>& image, const std::vector<engine::Sprite>& byRank,
              ERank rank) {
    auto place = static_cast<size_t>(rank);
    if (place < byRank.size()) Picture(image, byRank[place]);
}

}  // namespace

void UIPetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("ImgAttr", ImgAttr)("ImgRank", ImgRank)("ImgStars", ImgStars);
    f("FrameByRank", FrameByRank)("RankByRank", RankByRank)("FrameEmpty", FrameEmpty);
    f("TextLv", TextLv)("TextName", TextName)("TextStack", TextStack)("SliderStack", SliderStack);
    f("ObjInUse", ObjInUse)("ObjSelect", ObjSelect)("ObjLock", ObjLock)("ObjNew", ObjNew)("Btn", Btn);
}
void UIPetItem::Awake() {
    if (Btn) Btn->OnClick.Add(*this, [this] { OnClick(); });
}

void UIPetItem::SetDragonInfo(const std::shared_ptr<Pet>& character) {
    CharacterData = character;
    const Pet& pet = *character;
    ShowPet(true);
    SetOwned(PetsData::Instance()->ExistPet(pet.Id));
    ShowRank(ImgFrame, FrameByRank, pet.Rank);
    ShowRank(ImgRank, RankByRank, pet.Rank);
    Picture(ImgIcon, UIManager::GetPetIconSprite(pet.Code()));
    Picture(ImgAttr, UIManager::GetAttrIcon(pet.Attr()));
    Write(TextLv, pet.LvDotLv());
    Write(TextName, pet.Name());
    for (size_t i = 0; i < ImgStars.size(); ++i) Show(ImgStars[i], static_cast<int>(i) < pet.Elite);

    const PetEliteInfo* next = PetsData::Instance()->GetPetEliteInfo(pet);
    if (!next) return;
    const char* form = pet.Stack() < next->needCount ? "<color=#E0345C>{0}</color>/{1}" : "{0}/{1}";
    Write(TextStack, engine::Format(form, pet.Stack(), next->needCount));
    if (SliderStack) {
        SliderStack->Max = next->needCount;
        SliderStack->SetValueSilently(pet.Stack());
    }
    OnSetPetInfo();
}
void UIPetItem::SetOwned(bool isOwned) {
    ShowOwned({ImgFrame, ImgIcon, ImgAttr}, isOwned);
    Show(ObjLock, !isOwned);
}
void UIPetItem::ShowPet(bool shown) {
    Show(ImgIcon, shown);
    Show(ImgAttr, shown);
    Show(ImgRank, shown);
    Show(TextLv, shown);
    for (const auto& star : ImgStars) Show(star, false);
}
void UIPetItem::SetEmpty(bool isLocked) {
    ShowPet(false);
    SetOwned(true);
    if (FrameEmpty) Picture(ImgFrame, FrameEmpty);
    Show(ObjLock, isLocked);
    SetSelectItem(false);
}
void UIPetItem::SetInUse(bool isInUse) { Show(ObjInUse, isInUse); }
void UIPetItem::SetSelectItem(bool b) { Show(ObjSelect, b); }
void UIPetItem::SetNew(bool isNew) { Show(ObjNew, isNew); }

void UIPetStackItem::Describe(engine::Fields& f) {
    UIPetItem::Describe(f);
    f("TextStackCount", TextStackCount).Operation("HandleClick", &UIPetStackItem::HandleClick);
}
void UIPetStackItem::SetCost(int cost) {
    if (!CharacterData) return;
    int stack = CharacterData->Stack();
    const char* color = stack < cost ? "red" : "green";
    Write(TextStackCount, cost == 0 ? std::to_string(stack)
                                    : engine::Format("<color={0}>{1}</color> / {2}", color, stack, cost));
}
void UIPetStackItem::HandleClick() { ClickCB(); }

void UISimplePetItem::Describe(engine::Fields& f) {
    f("ImgFrame", ImgFrame)("ImgIcon", ImgIcon)("objEmpty", objEmpty);
}
void UISimplePetItem::Initialize(const Pet* pet) {
    Show(ImgFrame, pet != nullptr);
    Show(ImgIcon, pet != nullptr);
    Show(objEmpty, !pet);
    if (!pet) return;
    Picture(ImgFrame, UIManager::GetCharFrameRank(pet->Rank));
    Picture(ImgIcon, UIManager::GetPetIconSprite(pet->Code()));
}

}  // namespace Kazven::UI
