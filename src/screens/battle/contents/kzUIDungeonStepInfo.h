#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Text.h"
#include "stats/decks/Deck.h"

namespace engine {
class RecyclingList;
}

namespace Kazven::Data {
struct StageInfo;
}

namespace Kazven::UI {

class OutlookLine;

// A step of a dungeon, a floor or a stage: how strong its boss is, and whether it has been won.
class kzUIDungeonStepItem final : public engine::Component {
public:
    engine::Ref<engine::Text> textStepName, textAtk, textDef;
    engine::Ref<engine::SceneObject> ObjComplete, ObjBlock, ObjOpen, ObjSelect;
    engine::Color ColorText, ColorSelect, ColorBlock;
    engine::Callback<void()> CB_Click;

    // `step` counts from 1; `currentStep` is the last one that was won.
    void SetData(const std::string& stepName, int step, bool isSelect, int bossId,
                 const Data::StageInfo& stage, int currentStep);
    void OnClick();
    void Describe(engine::Fields& f) override;
};

// The steps of one content, and the team that it is fought with.
class kzUIDungeonStepInfo : public engine::Component {
public:
    using List = std::vector<const Data::StageInfo*>;

    engine::Ref<engine::Text> textAtk, textDef, textPreset;
    engine::Ref<engine::RecyclingList> RefListView;
    engine::Ref<OutlookLine> RefOutlook;                         // none where nobody loses
    engine::Callback<void(const Data::StageInfo&)> OnClickInfo;  // of the screen: another step is chosen

    void SetData(List infoList, int initSelect);
    void RefreshList();
    void RefreshDeckPower();
    void OnClickPreset();  // the team's editor
    void Describe(engine::Fields& f) override;

protected:
    struct Step {
        std::string name;
        int number;  // from 1
        int boss;    // 0: one of the common monsters
        int won;     // the last step that was
    };
    virtual Step StepOf(const Data::StageInfo& info) const = 0;
    struct Preset {
        int deck;
        std::shared_ptr<Data::I_PresetData> owner;  // nothing: the team is chosen elsewhere
        std::vector<int> datas;
    };
    virtual Preset UsedPreset() const = 0;

    static std::string StepName(int step);

    List _infoList;

private:
    void FillRow(engine::SceneObject& row, int idx);
    const Data::Deck& Team() const;
    void RefreshOutlook();

    int _selectIdx = 0;
};

// The monster that a step shows: its boss, or one of those who come.
int ShownMonster(const Data::StageInfo& info);

}  // namespace Kazven::UI
