#pragma once

#include <memory>
#include <vector>

#include "engine/routines/Task.h"
#include "ui/KazvenUI.h"

namespace engine {
class Text;
}

namespace Kazven::Data {
class Deck;
class I_PresetData;
class Pet;
enum class EDeckType : int;
}  // namespace Kazven::Data

namespace Kazven::UI {

class UIPetItem;

// Which pets fight. A tap takes a pet into the team or sends it home; when all places are taken, the next tap
// says whose place it gets. What is changed here changes on the battlefield at once.
class kzUIPetDeckManagement final : public KazvenUI {
public:
    std::vector<engine::Ref<UIPetItem>> Slots;
    std::vector<engine::Ref<engine::Text>> TextConditions;  // what opens a place
    engine::Ref<engine::SceneObject> TfPets, ObjPetItem;

    // Which preset is edited; `presetData` remembers the choice of one.
    void Initialize(Data::EDeckType select, std::shared_ptr<Data::I_PresetData> presetData,
                    bool showChangePopup, std::vector<int> saveDatas);
    void OnClickRecomend();  // the strongest

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    using PetPtr = std::shared_ptr<Data::Pet>;

    void OnClickPet(const PetPtr& pet);
    void OnClickSlot(size_t idx);
    void Change();
    void Refresh();
    size_t OpenSlots() const;
    Data::Deck& TheDeck() const;
    // Takes those off the field who have left the team, and brings who has joined.
    static engine::Task<> UpdateField();

    Data::EDeckType _curDeckType{};
    std::vector<PetPtr> pets_;  // the strongest first
    std::vector<engine::Ref<UIPetItem>> cells_;
    PetPtr _waitEdit;  // gets the place that is chosen next
};

}  // namespace Kazven::UI
