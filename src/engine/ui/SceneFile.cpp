#include "engine/ui/SceneFile.h"

#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/Words.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Markup.h"
#include "engine/ui/Widget.h"

#include <charconv>
#include <map>
#include <optional>
#include <ranges>
#include <set>

namespace SceneFile {

static std::filesystem::path folder = "scenes";
static std::optional<Markup> markup;
static std::map<std::string, std::unique_ptr<Object>> templates;

void SetFolder(std::filesystem::path newFolder) {
    folder = std::move(newFolder);
    markup.reset();
    templates.clear();
}

// ---- fields

// Parse returns false for a text that is no value of its kind.

template <class Number> static bool Parse(std::string_view text, Number& value) {
    return std::from_chars(text.data(), text.data() + text.size(), value).ptr == text.data() + text.size();
}
static bool Parse(std::string_view text, bool& value) {
    value = text == "true" || text == "1";
    return value || text == "false" || text == "0";
}
static bool Parse(std::string_view text, std::string& value) { return value = text, true; }
static bool Parse(std::string_view text, Vec2& value) {
    const size_t blank = text.find(' '); // a single number stands for both
    return Parse(text.substr(0, blank), value.x) &&
           Parse(blank == text.npos ? text : text.substr(blank + 1), value.y);
}
static bool Parse(std::string_view text, Color& value) {
    value = Color::Read(text);
    return text.starts_with('#') && (text.size() == 7 || text.size() == 9) &&
           text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
}

/// Reads an attribute into a value of its kind.
template <class T> static void ReadValue(const Element& element, std::string_view name, T& value) {
    const std::string_view text = element.Get(name);
    if (!Parse(text, value))
        LogError(element.location + ": " + std::string(name) + " can't be \"" + std::string(text) + "\"");
}

/// The number of a name among "first second third"; none if it isn't there.
static std::optional<int> Choice(std::string_view choices, const std::string& name) {
    const auto names = Words(choices);
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) return {};
    return int(found - names.begin());
}

/// A field that refers to an object which may be built later than the field's owner.
struct Pending {
    Reference reference;
    Object* owner;
    std::string path;
    std::string location;
};

/// A path from an object: "Row/Icon" below it, "../Icon" beside it.
static Object* Follow(Object* object, std::string_view path) {
    while (path.starts_with("..") && object) {
        object = object->Parent().Get();
        path.remove_prefix(std::min<size_t>(3, path.size()));
    }
    return object ? object->Find(path).Get() : nullptr;
}

// ---- objects

/// Builds the objects of one file.
struct Builder {
    std::unique_ptr<Object> root;
    std::vector<Pending> references;
    FieldList fields; // of the object that is being set up: a new list for each would take longer

    LayoutItem Build(Element element, Object* parent);
    void SetUp(Object& object, const Element& element);
    void AddComponents(Object& object, const Element& element);
    void SetFields(Object& object, const Element& element);
    void SetField(const Field& field, const std::string& text, Object& object, const Element& element);
    void Connect();
};

// What an element says about its object and its layout; all else are fields of its components.
static const std::set<std::string_view> objectNames{"name", "class", "hidden", "layer", "scale", "rotation"};
static const std::set<std::string_view> layoutNames{
    "at", "size", "width", "height", "left", "right", "top", "bottom", "pad", "gap", "flow", "pack", "over"};

void Builder::AddComponents(Object& object, const Element& element) {
    if (element.kind != "Object") {
        if (ComponentType::Find(element.kind)) {
            object.Add(element.kind);
        } else {
            LogError(element.location + ": there is no kind " + element.kind);
            object.Add("Widget");
        }
    }
    for (const std::string& name : Words(element.Get("class"))) {
        static std::set<std::string> missing; // each is logged only once
        if (ComponentType::Find(name))
            object.Add(name);
        else if (missing.insert(name).second)
            LogError(element.location + ": there is no class " + name);
    }
}

void Builder::SetField(const Field& field, const std::string& text, Object& object, const Element& element) {
    if (const auto* reference = std::get_if<Reference>(&field.value)) {
        references.push_back({*reference, &object, text, element.location});
        return;
    }
    if (const auto* enumeration = std::get_if<Enumeration>(&field.value)) {
        if (const auto choice = Choice(enumeration->choices, text))
            enumeration->Set(*choice);
        else
            LogError(element.location + ": " + std::string(field.name) + " is one of " +
                     std::string(enumeration->choices));
        return;
    }
    std::visit(
        [&](auto value) {
            if constexpr (std::is_pointer_v<decltype(value)>) ReadValue(element, field.name, *value);
        },
        field.value);
}

void Builder::SetFields(Object& object, const Element& element) {
    fields.fields.clear();
    for (const auto& component : object.Components()) component->Fields(fields);

    // Backwards, because "color" would undo "alpha".
    for (const auto& [name, text] : std::views::reverse(element.attributes)) {
        bool isKnown = objectNames.contains(name) || layoutNames.contains(name);
        if (isKnown && name != "gap") continue; // tables have it as a field, too
        for (const Field& field : fields.fields) {
            if (field.name != name) continue;
            SetField(field, text, object, element);
            isKnown = true;
        }
        if (!isKnown) LogError(element.location + ": " + element.kind + " has no " + name);
    }
}

/// Whether an element only arranges its children. It then becomes no object, and is left out of their paths.
static bool IsLayoutOnly(const Element& element) {
    const auto isLayout = [](const auto& attribute) { return layoutNames.contains(attribute.first); };
    return element.kind == "Widget" && std::ranges::all_of(element.attributes, isLayout);
}

/// Builds an element with its descendants. The children of one that becomes no object get `parent` instead.
LayoutItem Builder::Build(Element element, Object* parent) {
    // "@KEY" is the key of a translated text. Only here: players may write such a thing too.
    if (element.Get("text").starts_with('@')) {
        element.attributes["key"] = element.Get("text").substr(1);
        element.attributes.erase("text");
    }
    Object* object = nullptr;
    if (!parent || !IsLayoutOnly(element)) {
        std::unique_ptr<Object> made = Object::NewDetached(std::string(element.Get("name")));
        object = made.get();
        object->layer = parent ? parent->layer : 0;
        SetUp(*object, element);
        if (parent)
            parent->AddChild(std::move(made));
        else
            root = std::move(made);
    }
    LayoutItem item{object, object ? object->Get<Widget>().Get() : nullptr, std::move(element)};
    for (Element& child : item.element.children)
        item.children.push_back(Build(markup->Expand(std::move(child)), object ? object : parent));
    item.element.children.clear();
    return item;
}

void Builder::SetUp(Object& object, const Element& element) {
    AddComponents(object, element);
    SetFields(object, element);
    const auto valueOf = [&](std::string_view name, auto value) {
        if (element.Has(name)) ReadValue(element, name, value);
        return value;
    };
    if (valueOf("hidden", false)) object.SetActive(false);
    object.layer = valueOf("layer", object.layer);
    object.SetRotation(valueOf("rotation", 0.f));
    object.SetScale(valueOf("scale", Vec2{1, 1}));
}

void Builder::Connect() {
    for (const Pending& pending : references) {
        Object* target = Follow(pending.owner, pending.path);
        pending.reference.set(target);
        if (!pending.reference.get())
            LogError(pending.location + ": no object or component of the right kind at " + pending.path);
    }
}

std::unique_ptr<Object> Read(const std::string& name) {
    if (!markup) markup.emplace(folder);
    Builder builder;
    LayoutItem item = builder.Build(markup->Expand(markup->Read(name)), nullptr);
    Arrange(item, Rect::Around({}, Canvas::Size));
    builder.Connect();
    return std::move(builder.root);
}

const Object* Template(const std::string& name) {
    const auto known = templates.find(name);
    if (known != templates.end()) return known->second.get();
    std::unique_ptr<Object>& made = templates[name];
    if (std::filesystem::exists(folder / (name + ".xml"))) made = Read(name);
    return made.get();
}

WeakRef<Object> Copy(const std::string& name, Object& parent) {
    const Object* original = Template(name);
    return original ? original->CopyTo(parent) : nullptr;
}

} // namespace SceneFile
