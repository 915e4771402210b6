#pragma once

#include <vector>

#include "foundation/enums/ERank.h"
#include "ui/KazvenUI.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Kazven::Data {
struct PetInfo;
}

namespace Kazven::UI {

// How likely a pet is.
class kzUIpetSummonRateItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgIcon, ImgRank;
    engine::Ref<engine::Text> TmpName, TmpRate;

    void SetData(const Data::PetInfo& info, double rate, bool isPickup);
    void Describe(engine::Fields& f) override;
};

// All pets of a rank, and how likely the rank is.
class kzUIPetSummonRateTitle final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgRank;
    engine::Ref<engine::Text> tmpRate;
    engine::Ref<engine::SceneObject> ObjListItem, RtContents;

    // The pet of the pickup counts twice among those of its rank.
    void SetData(const std::vector<const Data::PetInfo*>& infoList, double totalRate,
                 const Data::PetInfo* pickup);
    void Describe(engine::Fields& f) override;
};

class kzUIPetSummonRatePopup final : public KazvenUI {
public:
    engine::Ref<engine::SceneObject> ObjItem, TfContents;
    bool IsPickup = false;

    void OnStart() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
