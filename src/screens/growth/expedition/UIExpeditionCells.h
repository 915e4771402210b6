#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/routines/Callback.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/enums/EExpeditionConditionType.h"

namespace engine {
class WidgetGroup;
}

namespace Kazven::Data {
struct ExpeditionInfo;
class Pet;
}  // namespace Kazven::Data

namespace Kazven::UI {

// How likely offers of a rank are.
class UIExpedition_RateItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextRank, TextRate;
    std::vector<engine::Ref<engine::SceneObject>> ImgStars;
    engine::Ref<engine::WidgetGroup> Look;  // pale for a rank that does not come yet

    void SetRate(int rank, float weight);  // from 0 on
    void Describe(engine::Fields& f) override;
};

// A level of the expeditions in the table of all of them.
class UIExpedition_RateInfo final : public engine::Component {
public:
    engine::Ref<engine::Text> TextLv, TextName, TextSlotCnt, TextNeedExp;
    std::vector<engine::Ref<engine::Text>> TextRates;  // by rank
    engine::Ref<engine::Image> ImgSelect;

    void SetInfo(const Data::ExpeditionInfo& info, bool isCurrent);
    void Describe(engine::Fields& f) override;
};

// What a pet must be like to go.
class UIExpedition_ConditionItem final : public engine::Component {
public:
    engine::Ref<engine::Text> TextCondition;
    engine::Ref<engine::Image> ImgIcon, ImgStar, ImgOn;

    void SetCondition(EExpeditionConditionType type, int value);
    void SetOnImg(bool on);
    void Describe(engine::Fields& f) override;
};

// A pet that goes, or could.
class UIExpeditionPetItem final : public engine::Component {
public:
    engine::Ref<engine::Image> ImgFrame, ImgPet, ImgAttr, ImgRace;
    engine::Ref<engine::Text> TextLv, TextElite;
    engine::Ref<engine::SceneObject> ObjAvailable;  // it meets what is still missing

    void SetData(int petId, bool available);  // an owned pet; the cell hides for others
    void SetData(const Data::Pet& pet, bool available);
    void SetClickCB(std::function<void()> callback) { CLICK_CB = std::move(callback); }
    void OnClickItem();
    void Describe(engine::Fields& f) override;

private:
    engine::Callback<void()> CLICK_CB;
};

}  // namespace Kazven::UI
