#pragma once

#include <optional>
#include <span>
#include <type_traits>

#include "engine/data/MessagePack.h"
#include "online/gameserver/Packets.h"

// Turns the records of Packets.h into the bodies of packets and back.
namespace Kazven {

namespace PacketDetails {

template <class T>
struct ListElement;
template <class T>
struct ListElement<std::vector<T>> {
    using Type = T;
};
template <class T>
concept IsList = requires { typename ListElement<T>::Type; };
template <class T>
concept IsOptional = requires(T value) { value.has_value(); };

// Collects the fields of a record.
struct Writer {
    engine::ValueList fields;
    void operator()(auto&... field) { (fields.push_back(ToValue(field)), ...); }

    template <class T>
    static engine::Value ToValue(T& field) {
        if constexpr (IsList<T>) {
            engine::ValueList list;
            for (auto& element : field) list.push_back(ToValue(element));
            return list;
        } else if constexpr (std::is_enum_v<T>) {
            return static_cast<int>(field);
        } else if constexpr (std::is_same_v<T, std::string> || std::is_arithmetic_v<T>) {
            return field;
        } else if constexpr (IsOptional<T>) {
            return field ? ToValue(*field) : engine::Value();
        } else {
            Writer writer;
            field.Describe(writer);
            return std::move(writer.fields);
        }
    }
};

// Fills the fields of a record from a list. One that is missing keeps its value; one of another kind, or a
// number that does not fit, spoils the record.
struct Reader {
    const engine::ValueList& list;
    size_t next = 0;
    bool fits = true;
    void operator()(auto&... field) { (Take(field), ...); }

    void Take(auto& field) {
        if (next < list.size()) fits = FromValue(field, list[next]) && fits;
        ++next;
    }

    template <class T>
    static bool FromValue(T& field, const engine::Value& value) {
        if constexpr (std::is_same_v<T, bool>) {
            field = value.AsBool();
            return value.IsBool();
        } else if constexpr (std::is_floating_point_v<T>) {
            field = static_cast<T>(value.AsDouble());
            return value.IsNumber();
        } else if constexpr (std::is_enum_v<T>) {
            std::underlying_type_t<T> number = 0;
            bool read = FromValue(number, value);
            field = static_cast<T>(number);
            return read;
        } else if constexpr (std::is_integral_v<T>) {
            int64_t number = value.AsLong();
            field = static_cast<T>(number);
            return value.IsWhole() && field == number;
        } else if constexpr (std::is_same_v<T, std::string>) {
            field = value.GetText();
            return value.IsText() || value.IsNothing();
        } else if constexpr (IsList<T>) {
            field.clear();
            bool read = value.IsList() || value.IsNothing();
            for (const engine::Value& element : value.GetList()) {
                // One that is absent holds the place of those behind it.
                auto& added = field.emplace_back();
                if (!element.IsNothing()) read = FromValue(added, element) && read;
            }
            return read;
        } else if constexpr (IsOptional<T>) {
            field.reset();
            return value.IsNothing() || FromValue(field.emplace(), value);
        } else {
            Reader reader{value.GetList()};
            field.Describe(reader);
            return value.IsList() && reader.fits;
        }
    }
};

}  // namespace PacketDetails

// A record as the list of its fields.
template <class Record>
engine::Value RecordToValue(Record record) {
    return PacketDetails::Writer::ToValue(record);
}
// Nothing when the value does not match the record.
template <class Record>
std::optional<Record> ValueToRecord(const engine::Value& value) {
    std::optional<Record> record(std::in_place);
    if (!PacketDetails::Reader::FromValue(*record, value)) record.reset();
    return record;
}

template <class Record>
std::vector<uint8_t> WritePacket(Record record) {
    return engine::WriteMessagePack(RecordToValue(std::move(record)));
}
template <class Record>
std::optional<Record> ReadPacket(std::span<const uint8_t> body) {
    auto value = engine::ReadMessagePack(body);
    return value ? ValueToRecord<Record>(*value) : std::nullopt;
}
// The answer to a request that the server has accepted; nothing after a refusal.
template <class Record>
std::optional<Record> ReadAccepted(std::span<const uint8_t> body) {
    auto answer = ReadPacket<Record>(body);
    if (answer && answer->errorCode != ERROR_CODE::SUCCESS) answer.reset();
    return answer;
}

}  // namespace Kazven
