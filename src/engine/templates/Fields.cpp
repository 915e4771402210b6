/*
 * Matches named values from data with the fields and operations that an object describes.
 * Fields::Read hands each value to the reader of its field's kind, with an error context that adds
 * the field's name. Event wires are read by finding a component that offers the wanted operation,
 * and Run looks that operation up again by name. Mistakes are reported to the context, and reading
 * goes on with the next entry.
 */
#include "engine/templates/Fields.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {

const Fields::Field* Fields::Find(std::string_view name) const {
    auto found = std::ranges::find(fields_, name, &Field::name);
    return found == fields_.end() ? nullptr : &*found;
}

const Fields::NamedOperation* Fields::FindOperation(std::string_view name) const {
    auto found = std::ranges::find(operations_, name, &NamedOperation::name);
    return found == operations_.end() ? nullptr : &*found;
}

namespace {

// Puts the field's name in front of what is wrong with it.
class FieldErrors final : public FieldContext {
public:
    FieldErrors(FieldContext& outer, std::string_view field) : outer_(outer), field_(field) {}
    SceneObject* FindObject(const std::string& path) override { return outer_.FindObject(path); }
    // Contexts can nest, and then the names add up from the outside in, as in "A: B: message".
    void Error(const std::string& message) override { outer_.Error(field_ + ": " + message); }

private:
    FieldContext& outer_;
    std::string field_;
};

}  // namespace

// Names in `skip` are passed over without an error, so that the caller can deal with them.
void Fields::Read(const ValueMap& from, FieldContext& context,
                  std::initializer_list<std::string_view> skip) const {
    for (const auto& [name, value] : from) {
        if (std::ranges::find(skip, name) != skip.end()) continue;
        FieldErrors errors(context, name);
        if (const Field* field = Find(name))
            field->kind->read(field->address, value, errors);
        else
            errors.Error("there is no such field");
    }
}

void EventWire::Run(const OperationArgument& eventValue) const {
    if (!target) return;
    Fields fields;
    // The target is described anew at each run. `fields` has to live as long as `found`, which
    // points into it.
    target->Describe(fields);
    const auto* found = fields.FindOperation(operation);
    if (!found) return Log::Error("Event", target->ClassName() + " has no operation " + operation);
    found->run(*target, passesValue ? eventValue : argument);
}

namespace fields {

bool Expect(bool right, const char* wanted, const Value& from, FieldContext& context) {
    if (!right)
        context.Error("'" + (from.IsList() || from.IsMap() ? WriteJson(from) : from.AsText()) + "' is not " +
                      wanted);
    return right;
}

void ReadVec(float* parts, size_t count, const Value& from, FieldContext& context) {
    const ValueList& numbers = from.GetList();
    // All is checked before the first write, so a bad list leaves the parts untouched: [1, 2, 3]
    // for a count of 2 changes nothing.
    bool right = numbers.size() == count && std::ranges::all_of(numbers, &Value::IsNumber);
    if (!Expect(right, count == 2 ? "a list of two numbers" : "a list of three numbers", from, context))
        return;
    for (size_t i = 0; i < count; ++i) parts[i] = numbers[i].AsFloat();
}

void ReadWires(std::vector<EventWire>& wires, const Value& from, FieldContext& context) {
    // One wire may stand without the list.
    ValueList list = from.IsMap() ? ValueList{from} : from.GetList();
    if (!Expect(from.IsMap() || from.IsList(), "a wire or a list of wires", from, context)) return;
    // Cleared after the check, so a value of the wrong kind leaves the old wires in place.
    wires.clear();
    for (const Value& entry : list) {
        EventWire wire;
        SceneObject* object = context.FindObject(entry["target"].GetText());
        if (!object) {
            context.Error("there is no object '" + entry["target"].GetText() + "'");
            continue;
        }
        wire.operation = entry["operation"].GetText();
        for (const auto& component : object->Components()) {
            // Without a class the first component that has the operation gets the wire; a class
            // narrows the choice when several have it.
            if (entry["class"].IsText() && component->ClassName() != entry["class"].GetText()) continue;
            Fields described;
            component->Describe(described);
            if (!described.FindOperation(wire.operation)) continue;
            wire.target = component.get();
            break;
        }
        if (!wire.target) {
            context.Error("'" + entry["target"].GetText() + "' has no operation '" + wire.operation + "'");
            continue;
        }
        // A fixed value or object shuts out the event's own value when the wire runs.
        if (entry.GetMap().Contains("value")) {
            wire.passesValue = false;
            wire.argument.value = entry["value"];
        }
        if (entry.GetMap().Contains("object")) {
            wire.passesValue = false;
            wire.argument.object = context.FindObject(entry["object"].GetText());
            // A missing object is reported, but the wire is still added, with nothing as its
            // object.
            if (!wire.argument.object)
                context.Error("there is no object '" + entry["object"].GetText() + "'");
        }
        wires.push_back(std::move(wire));
    }
}

void RemapWires(std::vector<EventWire>& wires, const CopyMap& copies) {
    // A wire refers to two things, its target and the object in its argument. Both go through the
    // map, or a copied wire could still act on the original.
    for (EventWire& wire : wires) {
        FieldTraits<Ref<Component>>::Remap(wire.target, copies);
        FieldTraits<Ref<SceneObject>>::Remap(wire.argument.object, copies);
    }
}

}  // namespace fields

}  // namespace engine
