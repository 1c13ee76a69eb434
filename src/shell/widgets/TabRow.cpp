/*
 * Turns objects of a screen into tabs and recolours the whole row at each selection. Bind only
 * prepares the buttons, so the screen has to call Select itself for the first tab.
 */
#include "shell/widgets/TabRow.h"

#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

void TabRow::Bind(Component& screen, const std::vector<std::string>& paths, const Look& look,
                  Callback<int> chosen, SoundManager::TapSound sound) {
    look_ = look;
    for (const std::string& path : paths) {
        // The index goes on from the tabs already there: a second Bind after three tabs starts at
        // 3.
        const int index = int(tabs_.size());
        Tab& tab = tabs_.emplace_back();
        screen.Bind(tab.button, path);
        screen.Bind(tab.label, path + "/Label");
        // The handler keeps a pointer to this row, so the row must stay where it is for as long as
        // its buttons can be tapped.
        SetClick(tab.button->object(), {&screen, [this, index, chosen, sound](Object*) {
                                            if (sound == SoundManager::Clicks) SoundManager::Click();
                                            Select(index);
                                            // The row is already redrawn when the screen hears of
                                            // the tap. A direct call of Select doesn't reach this
                                            // callback.
                                            chosen(index);
                                        }});
    }
}

void TabRow::Select(int tab) {
    // An index outside the row, such as -1, leaves all tabs unselected.
    for (int i = 0; i < int(tabs_.size()); ++i) {
        const auto& [button, label] = tabs_[i];
        const bool isSelected = i == tab;
        const std::string_view before = isSelected ? "_off" : "_on";
        std::string sprite = button->SpriteName();
        // "tab_off" becomes "tab_on" when selected, and a name that already fits stays as it is.
        // Only the first match is replaced, so the marker must not occur earlier in a sprite's
        // name.
        if (const size_t position = sprite.find(before); position != std::string::npos)
            sprite.replace(position, before.size(), isSelected ? "_on" : "_off");
        button->SetSprite(sprite);
        label->SetColor(Color::Hex(isSelected ? look_.on : look_.off));
        label->SetOutline(Color::Hex(isSelected ? look_.outlineOn : look_.outlineOff));
    }
}
