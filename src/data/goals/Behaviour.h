#pragma once

#include "data/framework/BaseServerData.h"
#include "foundation/enums/EBehaviour.h"

namespace Kazven::Data {

// How often the player has done something since the account began. Quests keep and save the counters.
class Behaviour : public BaseServerData {
public:
    EBehaviour eBehaviour = EBehaviour::none;
    int Cnt = 0;

    Behaviour() = default;  // to be loaded
    explicit Behaviour(EBehaviour behaviour) : eBehaviour(behaviour) {}
    std::string UID() const override { return engine::EnumName(eBehaviour); }
    EDataType DataType() const override { return EDataType::Behaviour; }

    void Append(int count);
    void Set(int count);

protected:
    void ToDictionary_Child(ValueMap& dicData) const override;
    void Parse_Child(const ValueMap& dicData) override;
};

}  // namespace Kazven::Data
