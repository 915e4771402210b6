#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/routines/Callback.h"
#include "screens/battle/contents/kzUIContentsResult.h"
#include "stats/pets/PetsData.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace Kazven::UI {

// A pet of the team; it wears a dot when it can grow in the way of its row.
class UIContentsResult_Fali_PetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> iconPet, imgPetFrame;
    engine::Ref<engine::SceneObject> objRedDot;
    engine::Callback<void()> openPopupCb;

    void SetData(const Data::Pet& pet, bool canGrow);
    void BtnGrowthShortcut();
    void Describe(engine::Fields& f) override;
};

struct UIContentsResult_Fali_GrowthPet {
    std::vector<engine::Ref<UIContentsResult_Fali_PetItem>> RefPetItems;
    void Describe(engine::Fields& f) { f("RefPetItems", RefPetItems); }
};

// The witch has not passed her trial. What would make her and her pets stronger opens once the main stage runs.
class UIContentsResult_Fail final : public StageOutcomeScreen {
public:
    std::vector<engine::Ref<engine::Button>> btnGrowthWitch;  // training, books
    std::vector<engine::Ref<engine::SceneObject>> objRedDotArray_Witch;
    std::vector<UIContentsResult_Fali_GrowthPet> RefGrowthPets;  // levels, grades, parts

    void Describe(engine::Fields& f) override;

protected:
    void _SetData(const Ingame::StageOutcome&) override;
    void Answer(Ingame::kzGameDirector& director) override { director.EndStage_Fail(); }

private:
    void Goto(EContents contents, std::function<void()> open = {});
};

}  // namespace Kazven::UI
