#pragma once

#include "screens/battle/contents/DungeonScreen.h"

namespace Kazven::Data {
struct ExpDungeonInfo;
}

namespace Kazven::UI {

// Where pets get what they grow by.
class kzUIExpDungeonMain final : public TicketDungeonScreen {
public:
    void OnClickSweep();
    void OnClickStart();

    void OnStart() override;
    void Describe(engine::Fields& f) override;

protected:
    std::shared_ptr<Data::kzTicketDungeonSaveData> Record() const override;
    bool CanSweep() const override;
    bool IsStepOpen() const override;
    void OnClickInfo(const Data::StageInfo& info) override;

private:
    void ConfirmStart();

    const Data::ExpDungeonInfo* _selectInfo = nullptr;
};

}  // namespace Kazven::UI
