#pragma once

#include "engine/objects/Component.h"

namespace Kazven::Action {

// A motion that templates get ready, play and take back.
class KazvenAction : public engine::Component {
public:
    virtual void Ready() = 0;
    virtual void Play() = 0;
    virtual void Rewind() = 0;

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Action
