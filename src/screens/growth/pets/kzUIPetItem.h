#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "engine/routines/Callback.h"
#include "engine/ui/Text.h"

namespace Kazven::Data {
class Pet;
struct PetInfo;
}  // namespace Kazven::Data

namespace Kazven::UI {

class UIPetItem;

using PetPtr = std::shared_ptr<Data::Pet>;

// The player's pet of that kind; or one that nobody owns, to be looked at.
PetPtr OwnedOrShown(const std::shared_ptr<const Data::PetInfo>& info);

// A pet on its card with the stars of any grade, such as its next one.
class kzUIPetItem : public engine::Component {
public:
    engine::Ref<UIPetItem> Card;

    void SetInfo(const PetPtr& pet);
    void SetInfo(const PetPtr& pet, int Elite);
    void Describe(engine::Fields& f) override;
};

// A cell of the lists of pets. Those that nobody owns are grey.
class kzUIPetListItem : public kzUIPetItem {
public:
    engine::Ref<engine::SceneObject> ObjEquipInfo, ObjNoti;
    engine::Ref<engine::Text> TmpDeckIndex;  // its place in the team
    engine::Callback<void()> CB_Click;

    void SetInfoWithDeck(const PetPtr& pet, int deckType);  // tells its place in that deck
    void SetSelect(bool b);
    void SetNoti(bool b);
    void OnClick();

    void Awake() override;
    void Describe(engine::Fields& f) override;
};

// The cells of the team editor; its tour looks for them.
class kzUIPetListItem_Deck final : public kzUIPetListItem {};

}  // namespace Kazven::UI
