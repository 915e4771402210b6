#pragma once

#include <vector>

#include "screens/growth/DealtResult.h"

namespace Kazven::UI {

// What alchemy has brought.
class kzUILabAlchemyResultPopup final : public UIDealtResult {
public:
    void ShowResult(std::vector<Data::Reward> rewards);
    void OnClickAlchemy(int cnt);
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
