/*
 * Turns JSON texts into prototype trees of scene objects and keeps them by address, so a later
 * lookup gets the same tree. Find answers from the loaded trees or reads the file and hands it to
 * Parse, which registers an empty root before a Builder works on it; templates can thus refer to
 * each other in a circle, while placing one inside itself is refused. The Builder first creates
 * objects, copies and components, then runs queued fills for fields and overrides, since a
 * reference may point anywhere in the tree. Style entries are resolved during the build, so the
 * style must be set before.
 */
#include "engine/templates/Templates.h"

#include <filesystem>
#include <map>
#include <set>

#include "engine/assets/Catalogue.h"
#include "engine/core/App.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/objects/ObjectTree.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

// What outlives a single parse. An address can stand in `files` without being loaded, and in
// `loaded` without a file when its text went straight to Parse.
class TemplateStore final : public Service {
public:
    TemplateStore() {
        auto& catalogue = Get<Catalogue>();
        for (const std::string& address : catalogue.Addresses("template"))
            files[address] = catalogue.FileOf(address);
        if (!catalogue.Find("style")) return;
        // Stands for a file that could not be read; ParseJson gets the same string for its own
        // message when there was a text.
        std::string error = "cannot be read";
        auto text = ReadFile(catalogue.FileOf("style"));
        if (auto parsed = text ? ParseJson(*text, &error) : std::nullopt)
            style = *parsed;
        else
            Log::Error("Template", "the style file: " + error);
    }

    // The address is the file name without its extension, so subfolders do not keep equal names
    // apart: a later file replaces an earlier one, also one from the catalogue. Trees already
    // loaded stay as they are. With the error code, a folder that cannot be opened counts as empty
    // instead of throwing.
    void AddFolder(const std::filesystem::path& folder) {
        std::error_code missing;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing))
            if (entry.path().extension() == ".json") files[entry.path().stem().string()] = entry.path();
    }

    std::map<std::string, std::filesystem::path, std::less<>> files;
    std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> loaded;
    // An address is in here from the creation of its root until its last fill has run; during that
    // time it is in `loaded` as well.
    std::set<std::string, std::less<>> loading;  // not filled yet
    Value style;
};

// Replaces "$name" texts by the style's entries, anywhere in a value. Entries may name others, but not for
// ever.
Value Styled(const Value& value, int depth = 0) {
    constexpr int Deepest = 16;
    // Depth counts nesting and "$" steps together. An entry "$a" that is itself "$a" is looked up
    // at depths 0 to 16 and comes back as the text "$a" at 17, so a circle ends without a message.
    if (depth > Deepest) return value;
    if (value.IsText() && value.GetText().starts_with('$')) {
        const Value& entry = Templates::Style(std::string_view(value.GetText()).substr(1));
        // An unknown name stays as its text, dollar sign included, and the field that reads it
        // decides whether that is an error.
        return entry.IsNothing() ? value : Styled(entry, depth + 1);
    }
    if (value.IsList()) {
        ValueList list;
        for (const Value& element : value.GetList()) list.push_back(Styled(element, depth + 1));
        return list;
    }
    if (value.IsMap()) {
        ValueMap map;
        for (const auto& [key, member] : value.GetMap()) map.Set(key, Styled(member, depth + 1));
        return map;
    }
    return value;
}

// The fields that a template gives a component: those of the style that it is like, then its own.
ValueMap FieldsOf(const Value& entry, FieldContext& context) {
    const std::string& like = entry["like"].GetText();
    ValueMap fields;
    if (const Value& style = Templates::Style(like); style.IsMap())
        fields = Styled(style).GetMap();
    else if (!like.empty())
        context.Error("the style file has no group '" + like + "'");
    // Runs after the group was taken over, so the component's own entries win over those of the
    // style.
    for (const auto& [key, value] : entry.GetMap())
        if (key != "like") fields.Set(key, Styled(value));
    return fields;
}

// Most begin with a capital letter; one that does may be misspelt, which is told later.
bool IsClassName(const std::string& key) {
    // The second test lets registered classes through whose names do not begin with A to Z.
    return (!key.empty() && key[0] >= 'A' && key[0] <= 'Z') || ComponentClass::Find(key);
}

// A template to be placed in another one has to be complete. References take any that has a root.
const SceneObject* FindComplete(const std::string& address) {
    // Templates::Find would hand out a half-built root here, because Parse registers it early; a
    // copy of that would lack whatever is not built or filled yet.
    if (!Get<TemplateStore>().loading.contains(address)) return Templates::Find(address);
    Log::Error("Template", address + ": contains itself");
    return nullptr;
}

// One file's part of a tree: paths are looked up below its root.
class Scope final : public FieldContext {
public:
    Scope(std::string file, SceneObject& root) : root(root), file_(std::move(file)) {}

    SceneObject* FindObject(const std::string& path) override {
        // May load the other template on the spot, with a Builder of its own, while this one is in
        // the middle of its fills.
        if (path.starts_with('@')) return Templates::Find(std::string_view(path).substr(1));
        return path == "." ? &root : root.Find(path);
    }
    void Error(const std::string& message) override {
        Log::Error("Template", file_ + ": " + place + message);
    }

    SceneObject& root;
    std::string place;  // of what is being read, for messages

private:
    std::string file_;
};

// Builds one template below a root that Parse has made, and perhaps already filled with a copy.
// The queued fills hold `this` and references to objects, so they must run before the Builder
// goes, which Build sees to.
class Builder {
public:
    Builder(std::string file, SceneObject& root) : scope_(std::move(file), root) {}

    void Build(const Value& json) {
        BuildObject(json, scope_.root);
        Change(json, scope_.root);
        // Order decides who wins: the fills of a placed child are queued before the changes of the
        // object around it, so outer "set" entries come last. A fill must not queue another, as
        // that would change the vector during the loop.
        for (const auto& fill : fills_) fill();
    }

private:
    // Has to be called again at the start of each fill, since `place` still names whatever was
    // read last. For an Icon in a Row below the root Panel, with "Image" as `more`, it gives
    // "Panel/Row/Icon Image: ".
    void At(const SceneObject& object, const std::string& more = "") {
        std::string path;
        for (const SceneObject* up = &object; up && up != &scope_.root; up = up->Parent())
            path = "/" + up->Name + path;
        scope_.place = scope_.root.Name + path + (more.empty() ? "" : " " + more) + ": ";
    }

    void BuildObject(const Value& json, SceneObject& object) {
        static const std::set<std::string, std::less<>> Known{
            "name",       "rect",     "position", "rotation", "scale", "active", "tag",  "layer", "children",
            "components", "template", "set",      "wire",     "note",  "add",    "show", "hide"};
        At(object);
        // Capitalised keys pass here even when no such class exists; BuildComponent reports them,
        // so there is one message and not two. Keys such as "set" and "add" are known but left to
        // Change.
        for (const auto& [key, value] : json.GetMap())
            if (!Known.contains(key) && !IsClassName(key)) scope_.Error("there is no such key: " + key);
        if (json["tag"].IsText()) object.Tag = json["tag"].GetText();
        if (json["layer"].IsText()) object.Layer = json["layer"].GetText();
        if (json["active"].IsBool()) object.SetActive(json["active"].AsBool());
        // Before the children, because each child asks whether its parent is a widget.
        Place(json, object);

        // Entries of this list add a new component each time. A class name as key, below, fills
        // the first component of that class if there is one, which is how a copied template's
        // components are changed.
        for (const Value& entry : json["components"].GetList())
            BuildComponent(object, entry["class"].GetText(), nullptr, entry);
        for (const auto& [key, entry] : json.GetMap())
            if (IsClassName(key)) BuildComponent(object, key, ComponentOf(object, key), entry);
        for (const Value& child : json["children"].GetList()) BuildChild(child, object);
    }

    static Component* ComponentOf(const SceneObject& object, const std::string& className) {
        for (const auto& component : object.Components())
            if (component->ClassName() == className) return component.get();
        return nullptr;
    }

    // Fills `component`, or a new one of that class.
    void BuildComponent(SceneObject& object, const std::string& className, Component* component,
                        const Value& entry) {
        if (!component) {
            const ComponentClass* type = ComponentClass::Find(className);
            if (!type) return scope_.Error("there is no component class '" + className + "'");
            component = &object.AddComponent(*type);
        }
        // Filled when the whole tree stands, so that references find their targets.
        fills_.push_back([this, &object, component, entry] {
            At(object, component->ClassName());
            Fields fields;
            component->Describe(fields);
            if (entry["enabled"].IsBool()) component->SetEnabled(entry["enabled"].AsBool());
            fields.Read(FieldsOf(entry, scope_), scope_, {"class", "enabled", "note"});
        });
    }

    // The copy goes in first and this entry's own keys are laid over it. When the placed template
    // cannot be had, the object stays and is built from those keys alone.
    void BuildChild(const Value& json, SceneObject& parent) {
        const std::string& placed = json["template"].GetText();
        std::string name = json["name"].IsText() ? json["name"].GetText()
                           : placed.empty()      ? "Object"
                                                 : placed;
        SceneObject& object = ObjectTree::CreatePrototypeBelow(name, parent);
        if (!placed.empty()) {
            At(object);
            if (const SceneObject* prototype = FindComplete(placed))
                ObjectTree::CopyInto(*prototype, object);
            else
                scope_.Error("there is no template '" + placed + "'");
        }
        BuildObject(json, object);
        Change(json, object);
    }

    // What a template changes below one that it places.
    void Change(const Value& json, SceneObject& placed) {
        // Added children exist before "show" and "hide" look for paths, so these may name them. A
        // path in both lists ends up hidden, as "show" is worked off first.
        for (const auto& [path, children] : json["add"].GetMap()) {
            At(placed, "add");
            if (SceneObject* object = placed.Find(path))
                for (const Value& child : children.GetList()) BuildChild(child, *object);
            else
                scope_.Error("there is no object '" + path + "'");
        }
        for (const char* kind : {"show", "hide"})
            for (const Value& path : json[kind].GetList()) {
                At(placed, kind);
                if (SceneObject* object = placed.Find(path.GetText()))
                    object->SetActive(kind[0] == 's');
                else
                    scope_.Error("there is no object '" + path.AsText() + "'");
            }
        // Both kinds are handled alike. They wait in the queue so that they overwrite what the
        // components' own fills have set.
        for (const char* kind : {"set", "wire"})
            for (const auto& [target, value] : json[kind].GetMap())
                fills_.push_back(
                    [this, &placed, target = target, value = value] { Override(placed, target, value); });
    }

    // "path:Class.Field", "path:rect", "path:rotation" or "path:scale"
    void Override(SceneObject& placed, const std::string& target, const Value& value) {
        At(placed, target);
        // First colon, last dot: the path itself may be ".". In "Label:Text.Text" the colon is at
        // 5 and the dot at 10, which gives the object Label, the class Text (4 characters from 6)
        // and the field Text from 11.
        size_t colon = target.find(':'), dot = target.rfind('.');
        std::string path = target.substr(0, colon);
        SceneObject* object = path.empty() || path == "." ? &placed : placed.Find(path);
        if (!object) return scope_.Error("there is no object '" + path + "'");
        // These three have no field name and must be caught before the check for a dot.
        if (target.ends_with(":rect")) return PlaceRect(Styled(value), object->MakeRect());
        if (target.ends_with(":rotation")) return Turn(Styled(value), object->GetTransform());
        if (target.ends_with(":scale")) return Scale(Styled(value), object->GetTransform());
        if (colon == std::string::npos || dot == std::string::npos || dot < colon)
            return scope_.Error(
                "a change is written path:Class.Field, path:rect, path:rotation or path:scale");
        std::string type = target.substr(colon + 1, dot - colon - 1);
        Component* component = ComponentOf(*object, type);
        if (!component) return scope_.Error("there is no component " + type);
        Fields fields;
        component->Describe(fields);
        // Paths in the value are looked up from this file's root, not from `placed`.
        fields.Read({{target.substr(dot + 1), Styled(value)}}, scope_);
    }

    void Place(const Value& json, SceneObject& object) {
        const Value& rect = json["rect"];
        // A child of a widget becomes one even without a "rect", so the kind passes down the tree;
        // its "position" is then not read.
        bool parentIsWidget = object.Parent() && object.Parent()->GetRect();
        if (rect.IsMap() || parentIsWidget) {
            RectTransform& widget = object.MakeRect();
            if (rect.IsMap()) PlaceRect(Styled(rect), widget);
        } else if (json["position"].IsList()) {
            object.GetTransform().SetLocalPosition(
                {json["position"][0].AsFloat(), json["position"][1].AsFloat()});
        }
        if (!json["rotation"].IsNothing()) Turn(json["rotation"], object.GetTransform());
        if (!json["scale"].IsNothing()) Scale(json["scale"], object.GetTransform());
    }

    void Turn(const Value& degrees, Transform& transform) {
        // Starts from the present angle, so a value that is no number is reported and changes
        // nothing.
        float turned = transform.LocalRotation();
        FieldTraits<float>::Read(turned, degrees, scope_);
        transform.SetLocalRotation(turned);
    }
    // One number, or one for each direction.
    void Scale(const Value& factor, Transform& transform) {
        Vec2 scale = transform.LocalScale().XY();
        FieldTraits<Vec2>::Read(scale, factor.IsNumber() ? ValueList{factor, factor} : factor, scope_);
        transform.SetLocalScale({scale, 1});
    }

    void PlaceRect(const Value& rect, RectTransform& widget) {
        static const std::set<std::string, std::less<>> Known{"anchors", "pivot",   "position", "size",
                                                              "stretch", "margins", "from",     "place"};
        for (const auto& [key, value] : rect.GetMap())
            if (!Known.contains(key)) scope_.Error("a rectangle has no " + key);
        auto pair = [](const Value& list, size_t from = 0) {
            return Vec2{list[from].AsFloat(), list[from + 1].AsFloat()};
        };
        // First of all, because PlaceFrom computes the position from the pivot that the widget has
        // by then.
        if (rect["pivot"].IsList()) widget.SetPivot(pair(rect["pivot"]));
        if (rect["stretch"].AsBool() || rect["margins"].IsList()) {
            const Value& margins = rect["margins"];
            widget.SetAnchors({0, 0}, {1, 1});
            // Margins [10, 20, 30, 40] give the lower left offset (10, 40) and the upper right
            // offset (-30, -20): y grows upwards and the upper corner moves inwards.
            widget.SetOffsets({margins[0].AsFloat(), margins[3].AsFloat()},
                              {-margins[2].AsFloat(), -margins[1].AsFloat()});
        }
        // With "place", the keys "anchors" and "position" are not looked at.
        if (rect["place"].IsList()) return PlaceFrom(rect, widget);
        // Four numbers are two corners; two numbers are one point, used for both.
        if (const Value& anchors = rect["anchors"]; anchors.IsList())
            widget.SetAnchors(pair(anchors), pair(anchors, anchors.GetList().size() == 4 ? 2 : 0));
        if (rect["size"].IsList()) widget.SetSizeDelta(pair(rect["size"]));
        if (rect["position"].IsList()) widget.SetAnchoredPosition(pair(rect["position"]));
    }

    // "place" counts from a point of the parent inwards, as one measures in a picture.
    void PlaceFrom(const Value& rect, RectTransform& widget) {
        static const std::map<std::string, Vec2, std::less<>> Points{
            {"", {0, 1}},         {"UpperLeft", {0, 1}},    {"Upper", {0.5f, 1}}, {"UpperRight", {1, 1}},
            {"Left", {0, 0.5f}},  {"Center", {0.5f, 0.5f}}, {"Right", {1, 0.5f}}, {"LowerLeft", {0, 0}},
            {"Lower", {0.5f, 0}}, {"LowerRight", {1, 0}}};
        auto from = Points.find(rect["from"].GetText());
        if (from == Points.end()) return scope_.Error("there is no place " + rect["from"].AsText());
        // An axis without a number in "size" keeps the size the widget has, for instance that of a
        // copied template.
        Vec2 pivot = widget.Pivot(), size = widget.SizeDelta();
        const Value &place = rect["place"], &wanted = rect["size"];
        Axis x(from->second.x, place[0].AsFloat(), wanted[0], size.x, pivot.x);
        // In the middle, y counts downwards.
        float down = from->second.y == 0.5f ? -1.0f : 1.0f;
        Axis y(from->second.y, place[1].AsFloat() * down, wanted[1], size.y, pivot.y);
        widget.SetAnchors({x.low, y.low}, {x.high, y.high});
        widget.SetSizeDelta({x.size, y.size});
        widget.SetAnchoredPosition({x.position, y.position});
    }

    // One axis of a widget that hangs on the parent's lower (0), middle (0.5) or upper (1) end.
    struct Axis {
        float low, high, size, position;

        Axis(float point, float place, const Value& wanted, float has, float pivot)
            : low(point), high(point), size(wanted.IsNumber() ? wanted.AsFloat() : has) {
            if (wanted.GetText() == "fill") {
                low = 0, high = 1;
                // The size is relative to the anchors, which now span the parent: a place of 28
                // gives -56, so 544 in a parent of 600. With pivot 0 the position is 28, with
                // pivot 0.5 it is 0.
                size = -2 * place;
                position = (pivot - 0.5f) * size;
            } else if (point == 0.5f) {
                // Puts the widget's middle at `place`: size 100, pivot 0 and place 10 give -40,
                // the lower edge.
                position = place + (pivot - 0.5f) * size;
            } else {
                // Puts the near edge `place` inwards from the parent's end. At the upper end, size
                // 48, pivot 0.5 and place 20 give -44, so the edge lies at -20.
                position = point == 0 ? place + pivot * size : (pivot - 1) * size - place;
            }
        }
    };

    Scope scope_;
    std::vector<std::function<void()>> fills_;
};

}  // namespace

namespace Templates {

SceneObject* Parse(std::string_view name, std::string_view json) {
    auto& store = Get<TemplateStore>();
    std::string error;
    auto parsed = ParseJson(json, &error);
    if (!parsed || !parsed->IsMap()) {
        Log::Error("Template", std::string(name) + ": " + (parsed ? "is no JSON object" : error));
        return nullptr;
    }
    std::string address(name);
    // Those that it refers to may refer to it in turn.
    SceneObject& root = *(store.loaded[address] = ObjectTree::CreatePrototype(address));
    // Before the base is looked up, so that a template naming itself as its base is caught.
    store.loading.insert(address);
    const std::string& placed = (*parsed)["template"].GetText();
    if (!placed.empty())
        if (const SceneObject* base = FindComplete(placed)) ObjectTree::CopyInto(*base, root);
    Builder(address, root).Build(*parsed);
    store.loading.erase(address);
    return &root;
}

SceneObject* Find(std::string_view address) {
    auto& store = Get<TemplateStore>();
    // Also returns a root that is still being built; the pointer stays good while the rest is
    // filled in.
    if (auto known = store.loaded.find(address); known != store.loaded.end()) return known->second.get();
    auto file = store.files.find(address);
    std::string name(address);
    if (file == store.files.end()) {
        Log::Error("Template", name + ": there is no such template");
        return nullptr;
    }
    // A failure is not remembered: the next call reads the file and logs again.
    if (auto text = ReadFile(file->second)) return Parse(address, *text);
    Log::Error("Template", name + ": cannot be read");
    return nullptr;
}

void AddFolder(const std::string& folder) { Get<TemplateStore>().AddFolder(folder); }

// In sorted order, loaded or not; names known only through Parse are not among them.
std::vector<std::string> Addresses() {
    std::vector<std::string> all;
    for (const auto& [address, file] : Get<TemplateStore>().files) all.push_back(address);
    return all;
}

// Trees built earlier keep the values they were given, and references got from Style before this
// call must not be used after it.
void SetStyle(Value style) { Get<TemplateStore>().style = std::move(style); }
const Value& Style(std::string_view name) { return Get<TemplateStore>().style[name]; }

}  // namespace Templates

}  // namespace engine
