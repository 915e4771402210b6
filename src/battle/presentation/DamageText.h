#pragma once

#include <memory>
#include <string>

#include "engine/math/Vec.h"
#include "engine/ui/Text.h"
#include "foundation/ObjectPool.h"

namespace Kazven::Ingame {

class DamageText;
class DamageTextPool;
struct DamageFontInfo;

class DamageTextObject final : public Core::PlacedPoolObject<DamageTextPool, DamageTextObject> {
public:
    engine::Ref<DamageText> damageText;

protected:
    void SetReferences() override;
};

class DamageTextPool final : public Core::ObjectPool<DamageTextPool, DamageTextObject, engine::Vec3> {};

// The number of one hit. Its template lets it leap up and fade.
class DamageText final : public engine::Component {
public:
    engine::Ref<engine::Text> RefText;
    engine::Ref<engine::SceneObject> ObjCri;  // shows with critical hits
    engine::Color CriticalColor;
    float Size = 42, CriticalSize = 54, MinorSize = 27;
    std::weak_ptr<DamageTextObject> PoolObject;

    void Print(const std::string& text, bool isCri, const DamageFontInfo& style);
    void UpdateText();  // once a frame
    float Age() const { return mTimer; }
    bool IsMinor() const { return mIsMinor; }

    void OnEnable() override { mTimer = 0; }
    void Describe(engine::Fields& f) override;

private:
    float mTimer = 0;  // seconds
    bool mIsMinor = false;
};

}  // namespace Kazven::Ingame
