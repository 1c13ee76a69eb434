#include "shell/widgets/TabRow.h"

#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

void TabRow::Bind(Component& screen, const std::vector<std::string>& paths, const Look& look,
                  Callback<int> chosen, SoundManager::Tap sound) {
    look_ = look;
    for (const std::string& path : paths) {
        const int place = int(tabs_.size());
        Tab& tab = tabs_.emplace_back();
        screen.Bind(tab.button, path);
        screen.Bind(tab.label, path + "/Label");
        SetClick(tab.button->object(), {&screen, [this, place, chosen, sound](Object*) {
                                            if (sound == SoundManager::Clicks) SoundManager::Click();
                                            Select(place);
                                            chosen(place);
                                        }});
    }
}

void TabRow::Select(int lit) {
    for (int i = 0; i < int(tabs_.size()); ++i) {
        const auto& [button, label] = tabs_[i];
        const bool isLit = i == lit;
        const std::string_view before = isLit ? "_off" : "_on";
        std::string sprite = button->SpriteName();
        if (const size_t place = sprite.find(before); place != std::string::npos)
            sprite.replace(place, before.size(), isLit ? "_on" : "_off");
        button->SetSprite(sprite);
        label->SetColor(Color::Hex(isLit ? look_.on : look_.off));
        label->SetOutline(Color::Hex(isLit ? look_.lineOn : look_.lineOff));
    }
}
