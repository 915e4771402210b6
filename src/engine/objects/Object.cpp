/*
 * Builds and throws the error that a Ref raises when it is used while empty.
 */
#include "engine/objects/Object.h"

#include <stdexcept>

#include "engine/core/TypeName.h"

namespace engine {

void ThrowEmptyRef(const std::type_info& pointer) {
    std::string type = TypeName(pointer);
    type.pop_back();  // the "*"
    throw std::logic_error("used an empty reference to " + type);
}

}  // namespace engine
