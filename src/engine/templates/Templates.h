#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Value.h"
#include "engine/objects/SceneObject.h"

namespace engine {

// Templates: trees of objects described in JSON, loaded once by address and copied with Instantiate.
//
//     { "name": "Title", "rect": { "anchors": [0.5, 1, 0.5, 1], "pivot": [0.5, 1], "position": [0, -20],
//     "size": [400, 80] },
//       "components": [ { "class": "Text", "Text": "Hello", "Color": "$Ink", "Size": "$body" } ],
//       "children": [ { "template": "Button", "name": "Close",
//                       "set": { "Label:Text.Text": "Close" },
//                       "wire": { ".:Button.OnClick": { "target": "..", "operation": "Close" } } } ] }
//
// - "rect" makes a widget: anchors are [min x, min y, max x, max y] or two numbers for both; "stretch": true
// fills the
//   parent, with "margins": [left, top, right, bottom]. Without it "position", "rotation" and "scale" place a
//   plain object.
// - "active", "tag", "layer" as on SceneObject.
// - A child may place another template and override fields of it: "path:Class.Field". Paths in a template are
// relative
//   to its own root; those in "set" and "wire" name the target inside the placed template, while paths in
//   their values are the outer template's.
// - A text "$name" stands for that entry of the style file.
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
