#pragma once

#include <deque>
#include <vector>

#include "engine/ui/Text.h"

namespace engine {
class Animator;
}

namespace Kazven::UI {

class kzUIStageRewardTextPool;

// A gain that rises from the stage's name and fades.
class kzUIStageRewardText final : public engine::Component {
public:
    engine::Ref<engine::Text> textLabel;
    engine::Ref<engine::Animator> anim;

    void SetPool(kzUIStageRewardTextPool& pool) { _pool = &pool; }
    void SetData(int id, double count, engine::Color color);
    void OnAnimEvent();  // it has faded
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<kzUIStageRewardTextPool> _pool;
};

class kzUIStageRewardTextPool final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> ObjPoolItem;
    engine::Color itemTextColor;  // of all but gold and what pets drink

    // Gains that come together rise one after the other; those of one item as one.
    void ShowStageRewardText(int id, double count);
    void AddQueue(kzUIStageRewardText& handler);
    void Clear();
    void Update() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowLine(int id, double count);

    struct Gain {
        int id;
        double count;
    };
    std::deque<Gain> waiting_;
    float sinceLast_ = 0;  // seconds
    std::deque<engine::Ref<kzUIStageRewardText>> _pool;
    std::vector<engine::Ref<kzUIStageRewardText>> _using;
};

}  // namespace Kazven::UI
