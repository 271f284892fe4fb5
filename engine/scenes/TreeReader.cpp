#include "engine/scenes/TreeReader.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Layers.h"
#include "engine/objects/TreeBuilder.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/AssetStore.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

// Enough for any screen. Templates that hold the next one several times would soon fill all memory, and a long row of
// them the stack.
constexpr std::size_t mostObjects = 50'000;
constexpr std::size_t mostOpenTemplates = 30;

// Unlike other errors in a template, it ends the whole tree.
struct EndlessTree : std::runtime_error {
    using runtime_error::runtime_error;
};

template <class T, class Fits>
T* TakeFirst(std::vector<T*>& list, Fits fits) {
    const auto found = std::find_if(list.begin(), list.end(), [&](T* each) { return fits(*each); });
    if (found == list.end()) return nullptr;
    T* taken = *found;
    list.erase(found);
    return taken;
}

bool IsDerived(const TypeInfo& type, const TypeInfo& from) {
    const TypeInfo* base = type.Base();
    return base && (base == &from || IsDerived(*base, from));
}

}  // namespace

TreeReader::TreeReader(const Shared<XmlFile>& file) {
    const std::string_view kind = file->Root().name();
    if (kind != "scene" && kind != "object") {
        throw std::runtime_error(file->Place(file->Root()) + ": neither a <scene> nor an <object>");
    }
    root_ = TreeBuilder::New("");
    ReadObject(*root_, file, file->Root());
}

void TreeReader::ReadObject(Object& object, const Shared<XmlFile>& file, pugi::xml_node element) {
    if (++objects_ > mostObjects) throw EndlessTree(file->Place(element) + ": too many objects");
    if (AssetStore* store = AssetStore::Reading()) object.origin = store->weak_from_this();
    if (element.attribute("template")) ApplyTemplate(object, *file, element);
    ReadPlace(object, *file, element);

    // Elements change the children and components that came from the template, in their order; all others are new.
    std::vector<Object*> children;
    std::vector<Component*> components;
    for (const auto& given : object.Children()) children.push_back(given.get());
    for (const auto& given : object.Components()) components.push_back(given.get());
    for (const pugi::xml_node child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        const std::string_view name = child.name();
        if (name == "object") {
            const std::string childName = child.attribute("name").value();
            Object* known = TakeFirst(children, [&](Object& o) { return !childName.empty() && o.name == childName; });
            ReadObject(known ? *known : TreeBuilder::NewBelow(object, childName), file, child);
            continue;
        }
        const TypeInfo* type = Types::Find(name);
        if (!type || !type->createComponent) {
            Log::Error("{0}: there is no component called \"{1}\"", file->Place(child), name);
            continue;
        }
        Component* component = TakeFirst(components, [&](Component& c) { return &c.Type() == type; });
        if (!component) {
            Component* general = TakeFirst(components, [&](Component& c) { return IsDerived(*type, c.Type()); });
            component = general ? &Specialise(*general, *type) : &object.Add(*type);
        }
        elements_.push_back({component, file, child});
    }
}

// It gets what the template has set, too.
Component& TreeReader::Specialise(Component& general, const TypeInfo& type) {
    Component& special = general.object().Add(type);
    for (ComponentElement& element : elements_) {
        if (element.component == &general) element.component = &special;
    }
    TreeBuilder::Replace(general, special);
    return special;
}

void TreeReader::ApplyTemplate(Object& object, const XmlFile& file, pugi::xml_node element) {
    const std::string path = element.attribute("template").value();
    if (std::find(openTemplates_.begin(), openTemplates_.end(), path) != openTemplates_.end()) {
        Log::Error("{0}: the template \"{1}\" contains itself", file.Place(element), path);
        return;
    }
    if (openTemplates_.size() == mostOpenTemplates) {
        throw EndlessTree(file.Place(element) + ": too many templates in one another");
    }
    openTemplates_.push_back(path);
    try {
        Shared<XmlFile>& templateFile = templates_[path];
        if (!templateFile) {
            const std::string templatePath = Resources::FileOf(path, typeid(Template));
            if (templatePath.empty()) throw std::runtime_error("there is no such file");
            templateFile = std::make_shared<XmlFile>(templatePath);
        }
        ReadObject(object, templateFile, templateFile->Root());
    } catch (const EndlessTree&) {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{0}: the template \"{1}\" can't be used: {2}", file.Place(element), path, error.what());
    }
    openTemplates_.pop_back();
}

void TreeReader::ReadPlace(Object& object, const XmlFile& file, pugi::xml_node element) {
    const auto vector2 = &ValueTypeOf<Vector2>();
    const auto read = [&](pugi::xml_attribute attribute, const ValueType& type, void* value) {
        if (FieldReader::Parse(type, value, attribute.value())) return;
        Log::Error("{0}: {1}=\"{2}\" can't be read", file.Place(element), attribute.name(), attribute.value());
    };
    const auto layout = [&]() -> Layout& {
        if (!object.layout) object.layout.emplace();
        return *object.layout;
    };
    for (const pugi::xml_attribute attribute : element.attributes()) {
        const std::string_view name = attribute.name();
        if (name == "name") {
            object.name = attribute.value();
        } else if (name == "tag") {
            object.tag = attribute.value();
        } else if (name == "layer") {
            object.layer = Layers::Index(attribute.value());
        } else if (name == "active") {
            bool active = true;
            read(attribute, ValueTypeOf<bool>(), &active);
            object.SetActive(active);
        } else if (name == "position") {
            read(attribute, ValueTypeOf<Vector3>(), &object.position);
        } else if (name == "rotation") {  // about z alone, or about all three axes
            float turn = 0;
            if (FieldReader::Parse(ValueTypeOf<float>(), &turn, attribute.value())) {
                object.rotation = {0, 0, turn};
            } else {
                read(attribute, ValueTypeOf<Vector3>(), &object.rotation);
            }
        } else if (name == "scale") {  // the same along all axes, or one for each
            float scale = 1;
            if (FieldReader::Parse(ValueTypeOf<float>(), &scale, attribute.value())) {
                object.scale = {scale, scale, scale};
            } else {
                read(attribute, ValueTypeOf<Vector3>(), &object.scale);
            }
        } else if (name == "size") {
            read(attribute, *vector2, &layout().size);
        } else if (name == "pivot") {
            read(attribute, *vector2, &layout().pivot);
        } else if (name == "anchor") {  // one point of the parent
            read(attribute, *vector2, &layout().anchorMin);
            layout().anchorMax = layout().anchorMin;
        } else if (name == "anchorMin") {
            read(attribute, *vector2, &layout().anchorMin);
        } else if (name == "anchorMax") {
            read(attribute, *vector2, &layout().anchorMax);
        } else if (name == "stretch") {  // "1 0": as wide as the parent; the other axis keeps its anchors
            Vector2 axes;
            read(attribute, *vector2, &axes);
            for (int axis = 0; axis < 2; ++axis) {
                if (axes[axis] == 0) continue;
                layout().anchorMin[axis] = 0;
                layout().anchorMax[axis] = 1;
            }
        } else if (name != "template") {
            Log::Error("{0}: an object has no \"{1}\"", file.Place(element), name);
        }
    }
}

bool TreeReader::ReadMore() {
    if (read_ == elements_.size()) return false;
    const ComponentElement next = elements_[read_++];
    const TypeInfo& type = next.component->Type();
    const FieldReader reader(*next.file, &next.component->object());
    reader.Read(type, type.fromComponent(*next.component), next.element);
    if (const auto enabled = next.element.attribute("enabled")) next.component->SetEnabled(enabled.as_bool());
    return read_ < elements_.size();
}

float TreeReader::Progress() const {
    return elements_.empty() ? 1 : static_cast<float>(read_) / static_cast<float>(elements_.size());
}

}  // namespace engine
