#pragma once

#include <list>
#include <memory>
#include <string_view>
#include <unordered_map>

#include "data/framework/BaseServerData.h"

namespace Kazven::Data {

// Records marked for the next save, each object once, in the order of marking: of two objects with one key
// the one marked last is written last.
class RecordSet {
public:
    using Record = std::shared_ptr<BaseServerData>;

    void Add(const Record& record) {
        Remove(record.get());
        places_[record.get()] = records_.insert(records_.end(), record);
    }
    void Remove(const BaseServerData* record) {
        auto place = places_.find(record);
        if (place == places_.end()) return;
        records_.erase(place->second);
        places_.erase(place);
    }
    void RemoveKey(std::string_view uid) {
        for (auto record = records_.begin(); record != records_.end();) {
            const Record& at = *record++;
            if (at->UID() == uid) Remove(at.get());
        }
    }

    bool Empty() const { return records_.empty(); }
    size_t Size() const { return records_.size(); }
    auto begin() const { return records_.begin(); }
    auto end() const { return records_.end(); }

private:
    std::list<Record> records_;
    std::unordered_map<const BaseServerData*, std::list<Record>::iterator> places_;
};

}  // namespace Kazven::Data
