#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Value.h"
#include "engine/math/Color.h"
#include "engine/math/Vec.h"
#include "engine/objects/SceneObject.h"
#include "engine/routines/Event.h"
#include "engine/templates/Operation.h"

namespace engine {

// Copied objects and components by their originals: references inside a copied tree are moved to the copies.
using CopyMap = std::unordered_map<const Object*, Object*>;

// Helps the fields of one template to find what their texts name, and collects what is wrong.
class FieldContext {
public:
    virtual ~FieldContext() = default;
    // "Panel/Button" below the template's root, "" or "." the root itself, "@Address" another template.
    virtual SceneObject* FindObject(const std::string& path) = 0;
    virtual void Error(const std::string& message) = 0;
};

// How fields of one type are read from a template, copied and moved to copies. Specialise it for a type that
// templates should be able to fill.
template <class T>
struct FieldTraits;

namespace fields {

// What an event hands over, in the kind that an operation takes.
template <class T>
T ArgumentAs(const OperationArgument& argument) {
    if constexpr (std::is_same_v<T, bool>)
        return argument.value.AsBool();
    else if constexpr (std::is_integral_v<T>)
        return static_cast<T>(argument.value.AsLong());
    else if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(argument.value.AsDouble());
    else if constexpr (std::is_same_v<T, std::string>)
        return argument.value.AsText();
    else if constexpr (NamedEnum<T>)
        return EnumValue<T>(argument.value.AsText(), T());
    else if constexpr (std::is_pointer_v<T>)
        return argument.object.get();
    else
        return T(argument.object);
}

}  // namespace fields

struct FieldKind {
    void (*read)(void* field, const Value& from, FieldContext& context);
    void (*copy)(void* to, const void* from);
    void (*remap)(void* field, const CopyMap& copies);
};

// The list of what templates may fill and wire in a component or record. Each class gives it once:
//
//     void UIQuest::Describe(Fields& f) {
//         KazvenUI::Describe(f);
//         f("RefTab", RefTab)("TextTime", TextTime).Operation("OnClickClaimAll", &UIQuest::OnClickClaimAll);
//     }
//
// Field kinds: bool, int, float, double, text, enumerations by name, Vec2, Vec3, colours, pictures,
// references to objects and components (by class, base class or interface), events; vectors of any kind;
// records with a Describe of their own. A reference may stay empty. Instantiate copies exactly the fields
// listed here.
class Fields {
public:
    struct Field {
        std::string_view name;
        void* address;
        const FieldKind* kind;
    };
    struct NamedOperation {
        std::string_view name;
        OperationFunction run;
    };

    template <class T>
    Fields& operator()(std::string_view name, T& field) {
        static constexpr FieldKind Kind{
            [](void* field, const Value& from, FieldContext& context) {
                FieldTraits<T>::Read(*static_cast<T*>(field), from, context);
            },
            [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
            [](void* field, const CopyMap& copies) {
                if constexpr (requires { FieldTraits<T>::Remap(*static_cast<T*>(field), copies); })
                    FieldTraits<T>::Remap(*static_cast<T*>(field), copies);
            }};
        fields_.push_back({name, &field, &Kind});
        return *this;
    }

    // An operation that events of templates may call. It takes nothing, or one value or object.
    template <class C, class Result>
    Fields& Operation(std::string_view name, Result (C::*operation)()) {
        operations_.push_back({name, [operation](Component& on, const OperationArgument&) {
                                   (dynamic_cast<C&>(on).*operation)();
                               }});
        return *this;
    }
    template <class C, class Result, class Argument>
    Fields& Operation(std::string_view name, Result (C::*operation)(Argument)) {
        operations_.push_back({name, [operation](Component& on, const OperationArgument& argument) {
                                   (dynamic_cast<C&>(on).*
                                    operation)(fields::ArgumentAs<std::remove_cvref_t<Argument>>(argument));
                               }});
        return *this;
    }

    const std::vector<Field>& All() const { return fields_; }
    const std::vector<NamedOperation>& Operations() const { return operations_; }
    const Field* Find(std::string_view name) const;
    const NamedOperation* FindOperation(std::string_view name) const;

    // Fills the fields that `from` names; "skip" names members that are no fields.
    void Read(const ValueMap& from, FieldContext& context,
              std::initializer_list<std::string_view> skip = {}) const;

private:
    std::vector<Field> fields_;
    std::vector<NamedOperation> operations_;
};

template <class T>
concept DescribedRecord =
    !std::is_base_of_v<Component, T> && requires(T& record, Fields& f) { record.Describe(f); };

namespace fields {

bool Expect(bool right, const char* wanted, const Value& from, FieldContext& context);
void ReadVec(float* parts, size_t count, const Value& from, FieldContext& context);
void ReadWires(std::vector<EventWire>& wires, const Value& from, FieldContext& context);
void RemapWires(std::vector<EventWire>& wires, const CopyMap& copies);

}  // namespace fields

template <>
struct FieldTraits<bool> {
    static void Read(bool& field, const Value& from, FieldContext& context) {
        if (fields::Expect(from.IsBool(), "true or false", from, context)) field = from.AsBool();
    }
};
template <class T>
concept PlainNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;
template <PlainNumber T>
struct FieldTraits<T> {
    static void Read(T& field, const Value& from, FieldContext& context) {
        if constexpr (std::is_integral_v<T>) {
            if (fields::Expect(from.IsWhole(), "a whole number", from, context))
                field = static_cast<T>(from.AsLong());
        } else {
            if (fields::Expect(from.IsNumber(), "a number", from, context))
                field = static_cast<T>(from.AsDouble());
        }
    }
};
template <>
struct FieldTraits<std::string> {
    static void Read(std::string& field, const Value& from, FieldContext& context) {
        if (fields::Expect(from.IsText(), "a text", from, context)) field = from.GetText();
    }
};
template <NamedEnum T>
struct FieldTraits<T> {
    static void Read(T& field, const Value& from, FieldContext& context) {
        auto value = EnumValue<T>(from.GetText());
        if (value)
            field = *value;
        else
            context.Error("'" + from.AsText() + "' is no " + NamesOf(T()).Type());
    }
};
template <>
struct FieldTraits<Vec2> {
    static void Read(Vec2& field, const Value& from, FieldContext& context) {
        fields::ReadVec(&field.x, 2, from, context);
    }
};
template <>
struct FieldTraits<Vec3> {
    static void Read(Vec3& field, const Value& from, FieldContext& context) {
        fields::ReadVec(&field.x, from.GetList().size() == 2 ? 2 : 3, from, context);
    }
};
template <>
struct FieldTraits<Color> {
    static void Read(Color& field, const Value& from, FieldContext& context) {
        if (auto color = Color::Parse(from.GetText()))
            field = *color;
        else
            context.Error("'" + from.AsText() + "' is no colour");
    }
};

template <class T>
struct FieldTraits<Ref<T>> {
    static void Read(Ref<T>& field, const Value& from, FieldContext& context) {
        if (from.IsNothing()) return field = nullptr, void();
        if (!fields::Expect(from.IsText(), "a path", from, context)) return;
        SceneObject* object = context.FindObject(from.GetText());
        if (!object) return context.Error("there is no object '" + from.GetText() + "'");
        if constexpr (std::is_same_v<T, SceneObject>) {
            field = object;
        } else {
            field = object->GetComponent<T>();
            if (!field) context.Error("'" + from.GetText() + "' has no component of the wanted class");
        }
    }
    static void Remap(Ref<T>& field, const CopyMap& copies) {
        const Object* original = nullptr;
        if constexpr (std::is_base_of_v<Object, T>)
            original = field.get();
        else
            original = dynamic_cast<const Object*>(field.get());
        if (auto copy = copies.find(original); copy != copies.end()) field = dynamic_cast<T*>(copy->second);
    }
};

template <class... Args>
struct FieldTraits<Event<Args...>> {
    static void Read(Event<Args...>& field, const Value& from, FieldContext& context) {
        fields::ReadWires(field.Wires, from, context);
    }
    static void Remap(Event<Args...>& field, const CopyMap& copies) {
        fields::RemapWires(field.Wires, copies);
    }
};

template <DescribedRecord T>
struct FieldTraits<T> {
    static void Read(T& field, const Value& from, FieldContext& context) {
        if (!fields::Expect(from.IsMap(), "a record", from, context)) return;
        Fields members;
        field.Describe(members);
        members.Read(from.GetMap(), context);
    }
    static void Remap(T& field, const CopyMap& copies) {
        Fields members;
        field.Describe(members);
        for (const auto& member : members.All()) member.kind->remap(member.address, copies);
    }
};

template <class T>
struct FieldTraits<std::vector<T>> {
    static void Read(std::vector<T>& field, const Value& from, FieldContext& context) {
        if (!fields::Expect(from.IsList(), "a list", from, context)) return;
        field.clear();
        for (const Value& element : from.GetList())
            FieldTraits<T>::Read(field.emplace_back(), element, context);
    }
    static void Remap(std::vector<T>& field, const CopyMap& copies) {
        if constexpr (requires(T& element) { FieldTraits<T>::Remap(element, copies); })
            for (T& element : field) FieldTraits<T>::Remap(element, copies);
    }
};

}  // namespace engine
