#include <unordered_map>

#include "engine/objects/Object.h"
#include "engine/objects/TreeBuilder.h"
#include "engine/objects/Types.h"

namespace engine {
namespace {

using Copies = std::unordered_map<const Tracked*, Tracked*>;  // the copy of each original

std::unique_ptr<Object> CopyTree(const Object& original, Copies& copies) {
    auto copy = TreeBuilder::New(original.name);
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->position = original.position;
    copy->rotation = original.rotation;
    copy->scale = original.scale;
    copy->layout = original.layout;
    copy->origin = original.origin;
    copy->SetActive(original.IsActive());
    copies[&original] = copy.get();
    for (const auto& component : original.Components()) {
        Component& added = copy->Add(component->Type());
        added.SetEnabled(component->IsEnabled());
        copies[component.get()] = &added;
    }
    for (const auto& child : original.Children()) TreeBuilder::Place(CopyTree(*child, copies), copy.get());
    return copy;
}

Tracked* CopyOf(const Copies& copies, const Tracked* original) {
    const auto found = copies.find(original);
    return found == copies.end() ? nullptr : found->second;
}

bool HasReferences(const ValueType& type) {
    switch (type.kind) {
        case Kind::Reference:
        case Kind::Calls:
        case Kind::Record:
            return true;
        case Kind::List:
            return HasReferences(*type.element);
        default:
            return false;
    }
}

// Makes a copied value point into the copied tree wherever it pointed into the original one.
void Redirect(const ValueType& type, void* value, const Copies& copies) {
    if (type.kind == Kind::Reference) {
        if (Tracked* copy = CopyOf(copies, type.getReference(value))) type.setReference(value, copy);
    } else if (type.kind == Kind::Calls) {
        for (AuthoredCall& call : type.calls(value)->calls) {
            if (Tracked* copy = CopyOf(copies, call.target.Get())) call.target = copy;
            if (auto* object = std::get_if<Ref<Object>>(&call.constant)) {
                if (auto* copy = CopyOf(copies, object->Get())) *object = static_cast<Object*>(copy);
            }
        }
    } else if (type.kind == Kind::Record) {
        if (const TypeInfo* record = type.Record()) {
            record->VisitFields(value, [&](const FieldInfo& field, void* at) { Redirect(*field.type, at, copies); });
        }
    } else if (type.kind == Kind::List && HasReferences(*type.element)) {
        for (std::size_t i = 0; i < type.size(value); ++i) Redirect(*type.element, type.at(value, i), copies);
    }
}

bool CopyPublicFields(const Component& from, Component& to, const Copies& copies) {
    std::vector<std::pair<const FieldInfo*, const void*>> values;
    from.Type().VisitFields(from.Type().fromComponent(const_cast<Component&>(from)),
                            [&](const FieldInfo& field, void* value) { values.emplace_back(&field, value); });
    auto next = values.begin();  // the fields of a common base come first in both
    to.Type().VisitFields(to.Type().fromComponent(to), [&](const FieldInfo& field, void* copy) {
        if (next == values.end() || next->first != &field) return;
        field.type->copy(next++->second, copy);
        Redirect(*field.type, copy, copies);
    });
    return next == values.end();
}

std::unique_ptr<Object> Copy(const Object& original) {
    Copies copies;
    auto copy = CopyTree(original, copies);
    for (const auto& [from, to] : copies) {
        if (const auto* component = dynamic_cast<const Component*>(from)) {
            CopyPublicFields(*component, static_cast<Component&>(*to), copies);
        }
    }
    copy->name += "(Clone)";
    return copy;
}

}  // namespace

Object& Instantiate(const Object& original, Object* parent) { return TreeBuilder::Place(Copy(original), parent); }

Object& Instantiate(const Object& original, Object* parent, Vector3 worldPosition) {
    auto copy = Copy(original);
    copy->position = parent ? Vector3(Inverse(parent->ToWorld()) * Vector4(worldPosition, 1)) : worldPosition;
    copy->rotation = {0, 0, 0};
    return TreeBuilder::Place(std::move(copy), parent);
}

bool CopyPublicFields(const Component& from, Component& to) { return CopyPublicFields(from, to, {}); }

}  // namespace engine
