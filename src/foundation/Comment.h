#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace Kazven::Utils {

// A note for those who work on a template.
class Comment final : public engine::Component {
public:
    std::string Notes = "Comment Here.";

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Utils
