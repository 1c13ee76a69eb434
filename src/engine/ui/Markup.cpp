/*
 * Turns XML files into trees of elements and resolves the styles and includes in them. The
 * constructor reads Styles.xml and keeps its children by kind. Read gives the plain tree of a
 * file; Expand then replaces one element step by step until its kind is no style. For a style,
 * Styled collects the parameters, merges the use over a copy of the style and fills the parameters
 * in. Expand doesn't expand the element's children, so they need calls of their own.
 */
#include "engine/ui/Markup.h"

#include "engine/File.h"
#include "engine/Log.h"

#include <algorithm>
#include <optional>
#include <pugixml.hpp>

std::string_view Element::Get(std::string_view name) const {
    // The result points into the element and ends with the attribute. An absent attribute and an
    // empty one look alike here; Has tells them apart.
    const auto found = attributes.find(name);
    return found == attributes.end() ? std::string_view() : found->second;
}

// ---- files

/// Turns positions in a file into line numbers. They must be asked for in rising order.
struct LineCounter {
    std::string_view text;
    size_t at = 0;
    int line = 1;

    int Of(ptrdiff_t offset) {
        for (; at < size_t(offset); ++at) line += text[at] == '\n';
        return line;
    }
};

static Element Convert(const pugi::xml_node& node, const std::string& file, LineCounter& lines) {
    Element element;
    element.kind = node.name();
    // Asked before the children are converted: their offsets are higher, and the counter can't go
    // back.
    element.location = file + ":" + std::to_string(lines.Of(node.offset_debug()));
    for (const auto& attribute : node.attributes()) element.attributes[attribute.name()] = attribute.value();
    for (const auto& child : node.children()) {
        // Replaces an attribute "text" of the tag; of several pieces of text, the last one stays.
        if (child.type() == pugi::node_pcdata) element.attributes["text"] = child.value();
        if (child.type() == pugi::node_element) element.children.push_back(Convert(child, file, lines));
    }
    return element;
}

Element Markup::Read(const std::string& name) const {
    const std::string file = name + ".xml";
    Element root{.kind = "Object", .location = file};
    pugi::xml_document document;
    if (const auto text = ReadFile(folder_ / file)) {
        const auto result =
            document.load_buffer(text->data(), text->size(), pugi::parse_default | pugi::parse_trim_pcdata);
        LineCounter lines{*text};
        if (result)
            root = Convert(document.document_element(), file, lines);
        else
            LogError(file + ":" + std::to_string(lines.Of(result.offset)) + ": " + result.description());
    } else {
        LogError("There is no scene file " + (folder_ / file).string());
    }
    // Also names the empty element of a file that couldn't be read. "menus/Shop" becomes "Shop".
    root.attributes.try_emplace("name", std::filesystem::path(name).filename());
    return root;
}

Markup::Markup(std::filesystem::path folder)
    : folder_(std::move(folder)) {
    for (Element& style : Read("Styles").children) {
        // A copy, since the style is moved in the next line. If the name is taken, try_emplace
        // leaves the style unmoved, so its location can still be logged, and the first style
        // stays.
        std::string name = style.kind;
        if (!styles_.try_emplace(name, std::move(style)).second)
            LogError(style.location + ": a second style " + name);
    }
}

// ---- styles

/// The values of a style's parameters, by name; none for one that the screen doesn't give.
using Values = std::map<std::string, std::optional<std::string>, std::less<>>;

/// Calls `found` with the name of each "{name}" in a text.
template <class Found> static void ForEachParameter(std::string_view text, Found found) {
    // Goes through "{w} {h}" as "w", then "h". A brace that is never closed ends the search.
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        const size_t close = text.find('}', open);
        if (close == text.npos) return;
        found(text.substr(open + 1, close - open - 1));
    }
}

static void FindParameters(const Element& element, Values& values) {
    for (const auto& [name, text] : element.attributes)
        ForEachParameter(text, [&](std::string_view parameter) { values.emplace(parameter, std::nullopt); });
    for (const Element& child : element.children) FindParameters(child, values);
}

/// The text with its parameters filled in; none when one has no value.
static std::optional<std::string> Filled(const std::string& text, const Values& values) {
    std::optional<std::string> filled = text;
    ForEachParameter(text, [&](std::string_view parameter) {
        const auto value = values.find(parameter);
        if (value == values.end() || !filled) return; // braces of the screen's own text
        const std::string braced = "{" + value->first + "}";
        if (value->second)
            filled->replace(filled->find(braced), braced.size(), *value->second);
        else
            filled.reset();
    });
    return filled;
}

/// Fills in an element's parameters. False when one that the element needs has no value.
static bool Fill(Element& element, const Values& values) {
    bool complete = true;
    for (auto attribute = element.attributes.begin(); attribute != element.attributes.end();) {
        auto filled = Filled(attribute->second, values);
        complete &= filled.has_value();
        if (filled)
            (attribute++)->second = std::move(*filled);
        else
            attribute = element.attributes.erase(attribute);
    }
    // A child that lacks a value goes with all its descendants, but doesn't make its parent
    // incomplete. Fill has to stand before the check of isChangedByScreen, or the children that
    // stay would keep their braces.
    std::erase_if(element.children,
                  [&](Element& child) { return !Fill(child, values) && !child.isChangedByScreen; });
    return complete;
}

/// Changes and extends an element by what its use in a screen says.
static void Merge(Element& element, Element use) {
    // Layout prefers width and height to size, so those of the style would win over the size of
    // the use. They go before the attributes are copied, so that the use can still give its own.
    if (use.Has("size")) {
        element.attributes.erase("width");
        element.attributes.erase("height");
    }
    for (auto& [name, text] : use.attributes) {
        std::string& value = element.attributes[name];
        value = name == "class" && !value.empty() ? value + " " + text : std::move(text);
    }
    for (Element& child : use.children) {
        // Only direct children with the same name are merged; they keep their kind and location. A
        // child without a name is always added.
        const auto same =
            std::find_if(element.children.begin(), element.children.end(), [&](const Element& each) {
                return child.Has("name") && each.Get("name") == child.Get("name");
            });
        if (same == element.children.end()) {
            element.children.push_back(std::move(child));
            continue;
        }
        Merge(*same, std::move(child));
        same->isChangedByScreen = true;
    }
}

Element Markup::Styled(const Element& style, Element use) const {
    Element element = style;
    element.location = use.location;
    element.kind = style.Get("is");
    element.attributes.erase("is");

    // A style's attribute with the name of a parameter gives that parameter's default.
    Values parameters;
    FindParameters(style, parameters);
    for (auto& [name, value] : parameters) {
        // The use comes first, then the style's default, else the parameter stays without a value.
        // With title="Hi" in the style, a use with title="Go" turns "{title}" into "Go". The value
        // is copied before both attributes are erased, so that parameters don't end up as
        // attributes of the element.
        const Element& source = use.Has(name) ? use : style;
        if (source.Has(name)) value = source.Get(name);
        element.attributes.erase(name);
        use.attributes.erase(name);
    }
    Merge(element, std::move(use));
    // After Merge, which marks the children that have to stay. The element itself stays too, only
    // without the attributes that lack a value.
    Fill(element, parameters);
    return element;
}

Element Markup::Expand(Element element) const {
    for (int steps = 0; steps < 20; ++steps) {
        if (element.kind == "Include") {
            Element included = Read(std::string(element.Get("file")));
            element.attributes.erase("file");
            Merge(included, std::move(element));
            element = std::move(included);
            continue;
        }
        const auto style = styles_.find(element.kind);
        if (style == styles_.end()) return element;
        // Found out before Styled changes the kind to that of "is", or else the two would always
        // match and a style built on another would stop after one step.
        const bool isClass =
            style->second.Get("is") == element.kind; // a style may bear the name of its class
        element = Styled(style->second, std::move(element));
        if (isClass) return element;
    }
    // Files that include themselves end here too, as do chains that take more than 20 steps.
    LogError(element.location + ": the style " + element.kind + " is made of itself");
    element.kind = "Widget";
    return element;
}
