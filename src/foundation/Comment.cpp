/*
 * Exposes the note's text to the engine's fields as "Notes".
 */
#include "foundation/Comment.h"

#include "engine/templates/Fields.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(Comment);

void Comment::Describe(engine::Fields& f) { f("Notes", Notes); }

}  // namespace Kazven::Utils
