#pragma once

#include <memory>
#include <string>

#include "engine/data/Value.h"
#include "foundation/enums/EDataType.h"

namespace Kazven::Data {

using engine::Value;
using engine::ValueList;
using engine::ValueMap;

// One saved record: a key, a kind, and the way to and from the dictionary that the cloud database keeps.
class BaseServerData : public std::enable_shared_from_this<BaseServerData> {
public:
    virtual ~BaseServerData() = default;

    // The record's key below its kind's node. One without a key is never written.
    virtual std::string UID() const = 0;
    // Records of kind `None` are never written.
    virtual EDataType DataType() const { return EDataType::None; }

    ValueMap ToDictionary() const {
        ValueMap dicData;
        ToDictionary_Child(dicData);
        return dicData;
    }
    bool Parse(const ValueMap& dicData) {
        Parse_Child(dicData);
        return true;
    }

protected:
    virtual void ToDictionary_Child(ValueMap& dicData) const = 0;
    // Keys are read where present; others leave their fields alone.
    virtual void Parse_Child(const ValueMap& dicData) = 0;
};

}  // namespace Kazven::Data
