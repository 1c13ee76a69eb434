#include "engine/ui/MissingContent.h"

#include "engine/ui/DrawList.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <cctype>

/// Whether a text shows a message key or an unfilled "#value". Keys are words joined by underscores, which no
/// real text of the game contains in any language.
static bool HoldsKey(std::string_view text) {
    const auto isInWord = [&](size_t at) { return at < text.size() && std::isalnum(uint8_t(text[at])); };
    for (size_t at = text.find('_', 1); at != text.npos; at = text.find('_', at + 1))
        if (isInWord(at - 1) && isInWord(at + 1)) return true;
    return text.find("#value") != text.npos;
}

/// Says which text or picture a drawable lacks; empty if none.
static std::string WhatIsMissing(const Drawable* drawable) {
    if (const auto* label = dynamic_cast<const Label*>(drawable))
        return !label->Verbatim() && HoldsKey(label->Text()) ? "has no text for " + label->Text() : "";
    const auto* sprite = dynamic_cast<const Sprite*>(drawable);
    return sprite && sprite->IsNameTile() ? "has no picture for " + sprite->SpriteName() : "";
}

std::vector<std::string> MissingContent() {
    std::vector<std::string> found;
    const DrawList& list = DrawList::Current();
    for (const DrawList::Item& item : list.items) {
        const std::string missing = WhatIsMissing(item.drawable);
        if (!missing.empty() && !list.Transparent(item))
            found.push_back(item.drawable->object().Path() + " " + missing);
    }
    return found;
}
