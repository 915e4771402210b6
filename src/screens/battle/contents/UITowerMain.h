#pragma once

#include "screens/battle/contents/DungeonScreen.h"

namespace Kazven::Data {
struct TowerStageInfo;
}

namespace Kazven::UI {

// One floor after the other, each with a condition of its own. Every defeat helps the next attempt.
class UITowerMain final : public DungeonScreen {
public:
    engine::Ref<engine::Text> textClearDesc;
    std::vector<engine::Ref<engine::SceneObject>> ObjConditions;  // marks by ETowerClearType
    std::vector<engine::Ref<engine::Text>> textBuffs;

    void SetTowerBuffInfo();
    void OnClickStart();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

private:
    void OnClickInfo(const Data::StageInfo& info);

    const Data::TowerStageInfo* _selectInfo = nullptr;
};

}  // namespace Kazven::UI
