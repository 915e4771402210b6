#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "foundation/MonoSingleton.h"

namespace Kazven::Data {
struct ItemInfo;
}

namespace Kazven::UI {

class KazvenUI;

// A few words beside the thing that was touched. They go with it, with the next touch or turn of the
// wheel, and when something covers it.
class ToolTipItem final : public MonoSingleton<ToolTipItem> {
public:
    engine::Ref<engine::SceneObject> TfTooltip, RTArrow;
    engine::Ref<engine::Text> textTitle, textDesc, textGet;  // name, description, where it is obtained

    // Without a description the title stands alone. What lies within `reach` above and below stays free.
    void ShowTooltip(const std::string& title, const std::string& desc, const std::string& get,
                     engine::Vec2 position, float reach = 0);
    void HideTooltip();

    // The same beside a widget; nothing happens where no tooltip stands.
    static void Show(const std::string& title, const std::string& desc, const std::string& get,
                     const engine::SceneObject& beside);
    static void ShowItem(const Data::ItemInfo& item, const engine::SceneObject& beside);

    void Update() override;
    void Describe(engine::Fields& f) override;

protected:
    void OnAwake() override { HideTooltip(); }

private:
    engine::Ref<const engine::SceneObject> beside_;
    // What lay on top in its middle then. Outcomes, tours and urgent messages cover it, and are on no stack.
    engine::Ref<const engine::SceneObject> topmost_;
    uint64_t shownAt_ = 0;            // frame
    const KazvenUI* over_ = nullptr;  // the top screen then; it may be gone
};

}  // namespace Kazven::UI
