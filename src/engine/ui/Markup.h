#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// An element of a scene file. Text between its tags is its attribute "text".
struct Element {
    std::string kind;
    std::map<std::string, std::string, std::less<>> attributes;
    std::vector<Element> children;
    std::string location; // "Main.xml:12", for log lines
    /// Whether it's a style's child that the screen changes. It then stays even if a parameter has no value.
    bool isChangedByScreen = false;

    /// The attribute's text; empty if the element doesn't have it.
    std::string_view Get(std::string_view name) const;
    bool Has(std::string_view name) const { return attributes.contains(name); }
};

/// Reads scene files and replaces included files and styles by what they stand for.
class Markup {
public:
    explicit Markup(std::filesystem::path folder);

    /// The root element of FOLDER/NAME.xml, named after the file unless it has a name. A file that can't be
    /// read is logged and gives an empty element.
    Element Read(const std::string& name) const;
    /// Replaces styles and included files by what they stand for, until the kind is a class's name.
    Element Expand(Element element) const;

private:
    Element Styled(const Element& style, Element use) const;

    std::filesystem::path folder_;
    std::map<std::string, Element, std::less<>> styles_;
};
