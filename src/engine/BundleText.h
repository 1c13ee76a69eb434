#pragma once

#include <string>

/// A text of the content folder that belongs in an asset bundle.
struct BundleText {
    std::string bundle; // empty: it comes with the program
    std::string name;
    std::string text;
};
