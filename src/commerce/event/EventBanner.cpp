/*
 * Fills the banners of the event list with picture, title and tap, and marks those with a reward.
 * EventOpenCtr::Init must run before NewMarkCheck, which reads the quest that Init stores. Titles
 * come from a table by event id; for an event without an entry the labels stay as they are.
 */
#include "commerce/event/EventBanner.h"

#include "commerce/event/EventRules.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/LabelTranslationCtr.h"

#include <map>

COMPONENT(EventOpenCtr);
COMPONENT(EventBannerGlobalCtr);

void EventOpenCtr::Init(std::shared_ptr<Model::r_event> quest, Callback<> openAction) {
    r_event = std::move(quest);
    object().Get<Sprite>()->SetSprite(std::to_string(r_event->event_id));
    // Only some banners need carry the title component; without it the picture stands alone.
    if (const auto title = object().Get<EventBannerGlobalCtr>()) title->SetBanner(r_event->event_id);
    const auto open = [openAction](Object*) {
        // Checked at the tap and before the sound, so a tap during a request is silent and opens
        // nothing.
        if (DataUpdateManager::Ins().is_commu) return; // the panel's request would be dropped
        SoundManager::Click();
        openAction();
    };
    SetClick(object(), {this, open});
    object().SetActive(true);
}

void EventOpenCtr::NewMarkCheck() {
    if (!IsEventListed(*r_event)) object().SetActive(false);
    // Asks by event id, since r_event is only the first quest and the reward may belong to another
    // one.
    Find("New")->SetActive(HasEventReward(r_event->event_id));
}

namespace {

struct BannerLine {
    float fontSize;
    uint32_t top, bottom, outline; // colours
    const char* key;
};

struct BannerTitle {
    // Both lines share this x; their heights are the same for all events and stand in SetBanner.
    float x;
    BannerLine upper, lower;
};

const std::map<int, BannerTitle> bannerTitles = {
    {GameEvent::Guild,
     {195,
      {65, 0x275066, 0x132731, 0xffffff, "EVENT_BANNER_860001_1"},
      {65, 0xffffff, 0xf7f797, 0x00354f, "EVENT_BANNER_860001_2"}}},
    {GameEvent::Days,
     {160,
      {70, 0xffffff, 0xffffff, 0x2370b2, "EVENT_BANNER_860101_1"},
      {65, 0x4d4d51, 0x1e1f24, 0xffffff, "EVENT_BANNER_860101_2"}}},
    {GameEvent::Level,
     {0,
      {65, 0xfefdff, 0xddbeff, 0x471067, "EVENT_BANNER_860102_1"},
      {65, 0xfffefc, 0xffecb4, 0x471067, "EVENT_BANNER_860102_2"}}},
    {GameEvent::Points,
     {103,
      {70, 0xfefa99, 0xeeb55f, 0x48221b, "EVENT_BANNER_860103_1"},
      {80, 0xffffff, 0xffffff, 0x3f2f2a, "EVENT_BANNER_860103_1"}}},
};

// The label's object must carry a LabelTranslationCtr, which gets the key in place of a finished
// text.
void WriteBannerLine(Label& label, const BannerLine& line, Vec2 position) {
    label.SetFontSize(line.fontSize);
    label.SetColor(Color::Hex(line.top));
    label.SetGradient(Color::Hex(line.bottom));
    label.SetOutline(Color::Hex(line.outline));
    label.object().Get<LabelTranslationCtr>()->SetTranslation(line.key);
    label.object().SetPosition(position);
}

} // namespace

void EventBannerGlobalCtr::SetBanner(int event_id) {
    const auto title = bannerTitles.find(event_id);
    if (title == bannerTitles.end()) return;
    // For the guild's event this puts the upper line at (195, 30) and the lower one at (195, -40).
    const auto& [x, upper, lower] = title->second;
    WriteBannerLine(*Find<Label>("txt_0"), upper, {x, 30});
    WriteBannerLine(*Find<Label>("txt_1"), lower, {x, -40});
}
