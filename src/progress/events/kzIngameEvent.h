#pragma once

#include <memory>
#include <string>

#include "data/framework/BaseServerData.h"
#include "progress/events/EventTables.h"

namespace Kazven::Data {

// A player's part in an event. Mark a new one for saving; from then on it marks its changes itself.
// What is over stays: an event that runs some days for each player comes only once.
class kzIngameEvent : public BaseServerData {
public:
    std::string key;
    std::shared_ptr<const kzIngameEventInfo> info;
    int64_t dayTick = 0;     // the last day that it has seen
    int64_t expireTick = 0;  // the first day without it, when it runs some days for each player

    // Nothing for a row of no kind.
    static std::shared_ptr<kzIngameEvent> CreateEventInstance(std::shared_ptr<const kzIngameEventInfo> info);
    // A saved one, brought up to today. Nothing when its row is gone.
    static std::shared_ptr<kzIngameEvent> CreateEventInstance(const ValueMap& dicData);

    std::string UID() const override { return key; }
    EDataType DataType() const override { return EDataType::IngameEvent; }
    bool isValid() const;  // runs now

    // The first look at a new day; true when something has changed. Days without the player don't count.
    bool OnDailyEvent();
    // There is something to claim or to do.
    virtual bool CheckAvailable() const { return false; }

    // Reports, as quests get them.
    virtual void Append(EBehaviour, int /*count*/, int /*id*/) {}
    virtual void Set(EBehaviour, int /*count*/, int /*id*/) {}
    virtual void SyncQuest() {}

protected:
    explicit kzIngameEvent(std::shared_ptr<const kzIngameEventInfo> row);

    void ToDictionary_Child(ValueMap& dicData) const final;
    void Parse_Child(const ValueMap& dicData) final;
    virtual void _ToDictionary_Child(ValueMap&) const {}
    virtual void _Parse_Child(const ValueMap&) {}
    // True when the record has changed; `dayTick` still holds the old day.
    virtual bool OnDailyEvent_Child() { return false; }
    void SaveData();

private:
    int64_t EndFromToday() const;
};

}  // namespace Kazven::Data
