#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Templates: trees of objects described in JSON, loaded once by address and copied with Instantiate.
//
//     { "rect": { "from": "Center", "place": [0, 0], "size": [600, 400] },
//       "Image": { "Picture": "AtlasKit/panel" },
//       "children": [
//         { "name": "Title", "rect": { "place": [28, 20], "size": ["fill", 48] },
//           "Text": { "like": "title", "Text": "Hello", "Color": "$Honey" } },
//         { "name": "Close", "template": "ButtonPrimary",
//           "rect": { "from": "LowerRight", "place": [28, 28] },
//           "Button": { "OnClick": { "target": ".", "operation": "Close" } },
//           "set": { "Label:Text.Text": "Close" } } ] }
//
// Objects have a "name", "children", and if wanted "active", "tag", "layer", "rotation", "scale" and a
// "note".
//
// Rectangles: "place" counts from the parent's upper left corner to that of the widget; with "from" (Upper,
// LowerRight, Center …) from there inwards. A size of "fill" fills the parent but for the place on both
// sides. "margins": [left, top, right, bottom] fills both ways. Or in full: "anchors": [min x, min y, max x,
// max y], "pivot", "position", "size". Objects without "rect" whose parent is no widget have a "position" in
// the world.
//
// Components stand under their class names with the fields they describe; where there are two of a class, in
// a list "components": [{ "class": … }]. "like" first takes over the fields of that group in the style file.
// A text "$name" stands for that entry of the style file.
//
// "template" places a copy of another template. Components named there change its root's; "set" changes
// fields further down, "path:Class.Field", and what places an object, "path:rect", "path:rotation" and
// "path:scale"; "add" puts children below a path; "show" and "hide" list paths of objects. Paths inside values
// are the outer template's, "." is its root; "@Address" is another template, which may refer back.
namespace Templates {

// The prototype of an address, for Instantiate; loaded on first use. Nothing, and one log line, when it is
// missing or not JSON. Single faulty fields are logged, too, and left at their defaults.
SceneObject* Find(std::string_view address);

// Builds a prototype from text; for tests and tools. `name` stands in front of messages.
SceneObject* Parse(std::string_view name, std::string_view json);

// Further templates besides those of the catalogue: files "<address>.json" anywhere below `folder`.
void AddFolder(const std::string& folder);
std::vector<std::string> Addresses();

void SetStyle(Value style);
const Value& Style(std::string_view name);

}  // namespace Templates

}  // namespace engine
