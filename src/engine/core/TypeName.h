#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// As the source has it: "Kazven::UI::UIQuest".
std::string TypeName(const std::type_info& type);

}  // namespace engine
