#pragma once

#include <memory>
#include <ranges>
#include <string_view>

#include "data/framework/BaseServerData.h"
#include "engine/data/OrderedMap.h"

namespace Kazven::Data {

// Records marked for the next save, each object once, in the order of marking: of two objects with one key
// the one marked last is written last.
class RecordSet {
public:
    using Record = std::shared_ptr<BaseServerData>;

    auto begin() const { return std::views::values(records_).begin(); }
    auto end() const { return std::views::values(records_).end(); }
    bool Empty() const { return records_.Empty(); }
    size_t Size() const { return records_.Size(); }

    void Add(const Record& record) {
        records_.Remove(record.get());
        records_.Add(record.get(), record);
    }
    void RemoveKey(std::string_view uid) {
        for (size_t i = records_.Size(); i-- > 0;)
            if (const auto* record = records_.begin()[i].first; record->UID() == uid) records_.Remove(record);
    }

private:
    engine::OrderedMap<const BaseServerData*, Record> records_;
};

}  // namespace Kazven::Data
