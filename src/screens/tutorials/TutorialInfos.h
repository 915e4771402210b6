#pragma once

#include <string>
#include <vector>

#include "data/framework/BaseServerData.h"
#include "data/goals/TutorialStepInfo.h"
#include "engine/math/Vec.h"
#include "foundation/enums/EContentsTutoType.h"

namespace Kazven::Data {

class Row;

// How far the player has come with the guide. One for each player.
class TutorialProgress : public BaseServerData {
public:
    int CurrTutoStep = 0;  // place in the list of goals; past its end the guide is over
    int CurrProgress = 0;

    std::string UID() const override { return "TutorialProgress"; }
    EDataType DataType() const override { return EDataType::Tutorial; }
    void ProceedStep();

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// A tour that was played.
class ContentsTutoSaved : public BaseServerData {
public:
    EContentsTutoType type = EContentsTutoType::PetSkill;

    ContentsTutoSaved() = default;  // to be loaded
    explicit ContentsTutoSaved(EContentsTutoType type) : type(type) {}
    std::string UID() const override { return engine::EnumName(type); }
    EDataType DataType() const override { return EDataType::ContentsTuto; }

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

// A tour of a content: when it begins, and what it pays; a row of ContentsTutorialGroupTable.
struct ContentsTutorialGroupInfo {
    EContentsTutoType type = EContentsTutoType::PetSkill;
    std::string prefabKey;    // its template
    bool isExistUI = false;   // waits for a screen instead of a quiet battle
    std::string existUIName;  // that screen
    EBehaviour conditionType = EBehaviour::none;
    int conditionKeyID = 0, conditionValue = 0;
    std::vector<Reward> rewardList;

    explicit ContentsTutorialGroupInfo(const Row& row);
};

// A step of a tour; a row of ContentsTutorialTable.
struct ContentsTutorialInfo {
    EContentsTutoType type = EContentsTutoType::PetSkill;
    int step = 0;
    std::string prefab, prefab_sub;  // what it shows of the template
    int dialogKey = 0;               // what is said; 0: nothing
    engine::Vec2 dialogPos;
    std::string funcName, param1, param2;

    explicit ContentsTutorialInfo(const Row& row);
};

// A line of a dialogue, with its speaker; a row of ContentsTutorialDialogueTable.
struct DialogueInfo {
    int Id = 0;
    std::string loc_dialoguekey, loc_namekey;
    std::string ResCode;  // of the speaker; empty: nobody is seen
    float PosX = 0, PosY = 0, Scale = 0;
    std::string AniKey;

    explicit DialogueInfo(const Row& row);
    std::string Name() const;
    std::string Dialogue() const;
};

}  // namespace Kazven::Data
