#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/data/Value.h"

// MessagePack, the binary form of values. Whole numbers take the shortest form; Float and Double always stand
// as such, whole or not.
namespace engine {

std::vector<uint8_t> WriteMessagePack(const Value& value);

// The first value in the bytes; nothing when they are damaged, claim more than they hold or nest more than 64
// levels deep. Whole numbers beyond Long become Double. Binary data and extensions, which have no counterpart,
// become an empty map.
std::optional<Value> ReadMessagePack(std::span<const uint8_t> bytes);

}  // namespace engine
