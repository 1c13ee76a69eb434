/*
 * Shows one dungeon level and offers the ways into it. Each init stores the level and looks up the
 * player's record, then fills the texts that depend on the level and the buttons that depend on
 * lock, record and tickets. The buttons start nothing themselves: they post events with the
 * level's data, which the join and sweep popups receive. Paths by advert post their event from the
 * callback given to the ticket object.
 */
#include "modes/dungeon/GolemDungeonInfoCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "modes/shared/Tickets.h"
#include "shell/services/SoundManager.h"

COMPONENT(GolemDungeonInfoCtr);

void GolemDungeonInfoCtr::OnCreate() {
    Bind(labelTitle, "LabelTitle");
    Bind(labelHp, "LabelHp");
    Bind(labelTime, "LabelTime");
    Bind(labelAppear, "LabelAppear");
    Bind(rates, "Reward");
    Bind(best, "Best");
    Bind(buttonJoin, "ButtonJoin");
    Bind(buttonSweep, "ButtonSweep");
    Bind(buttonSweep10, "ButtonSweep10");
    Bind(buttonJoinAd, "ButtonJoinAd");
    Bind(buttonSweepAd, "ButtonSweepAd");
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    // These handlers play the click themselves, once their checks have passed. Only the join by
    // advert has no check, so its sound is bound with it.
    BindClick(this, "ButtonJoin", &GolemDungeonInfoCtr::Join);
    BindClick(this, "ButtonSweep", &GolemDungeonInfoCtr::Sweep);
    BindClick(this, "ButtonSweep10", &GolemDungeonInfoCtr::Sweep10);
    BindClickWithSound(this, "ButtonJoinAd", &GolemDungeonInfoCtr::JoinAd);
    BindClick(this, "ButtonSweepAd", &GolemDungeonInfoCtr::SweepAd);
}

// ---- what it shows

void GolemDungeonInfoCtr::init(std::shared_ptr<Model::r_dungeon> level) {
    r_dungeon = level;
    // Looked up again on each init, so that a first run makes the sweeps available after a
    // refresh.
    p_dungeon = DungeonRecord(*level);
    RefInfoUpdate();
    PlayerInfoUpdate();
}

// Goes from the chapter's id to its row and from there to the continent. The text shows the
// continent's name and the row's own chapter number, not the id. Both rows must exist.
static std::string ConditionText(int chapter_id) {
    const auto chapter = FindOne(Data().r_stage_list, &Model::r_stage::chapter_id, chapter_id);
    const auto continent =
        FindOne(Data().r_continent_list, &Model::r_continent::continent_id, chapter->continent_id);
    return Message::GetMessage("DUNGEON_CONDITION", {Message::GetMessage(continent->continent_name_tk),
                                                     std::to_string(chapter->chapter)});
}

void GolemDungeonInfoCtr::RefInfoUpdate() {
    const Model::r_dungeon& level = *r_dungeon;
    labelTitle->SetText(Message::GetMessage(level.dungeon_name_tk));
    labelHp->SetText("HP:" + Num::MarkNum(Num::FromDigits(level.foeboss_hp, level.foeboss_hp_mark)));
    labelTime->SetText(Message::GetMessage("COOL_TIME_VALUE", {std::to_string(DungeonSeconds(level))}));
    labelAppear->SetText(Num::Fixed(CrystalGolemChance(level), 2) + "%");
    // Also set for an open level, where the inactive lock hides it.
    labelLock->SetText(ConditionText(level.need_chapter_id));
    rates->Show(DungeonRates(level));
}

void GolemDungeonInfoCtr::PlayerInfoUpdate() {
    const bool isOpen = !IsDungeonLocked(*r_dungeon);
    const bool hasTicket = dungeonTickets.Any(), byAdvert = dungeonTickets.OffersAdvert();
    goLock->SetActive(!isOpen);
    best->ShowNumbers(p_dungeon ? KillsOf(*p_dungeon) : GolemKills());

    // The plain buttons and those for adverts exclude each other: an open level shows one pair, a
    // locked one neither.
    for (const auto& button : {buttonJoin, buttonSweep}) button->object().SetActive(isOpen && !byAdvert);
    for (const auto& button : {buttonJoinAd, buttonSweepAd}) button->object().SetActive(isOpen && byAdvert);
    buttonSweep10->object().SetActive(isOpen);
    // Shows the number of tickets, but at least x1. Without tickets the button thus reads x1 and
    // is shown as disabled.
    buttonSweep10->SetAmount("x" + Num::MarkNum(std::max<BigInteger>(dungeonTickets.Count(), 1)));
    buttonJoin->ShowEnabled(hasTicket);
    // A sweep repeats the best run, so it needs a record as well as a ticket, while joining needs
    // only the ticket.
    for (const auto& button : {buttonSweep, buttonSweep10}) button->ShowEnabled(p_dungeon && hasTicket);
    // The advert takes the place of the ticket, so only the record counts here.
    buttonSweepAd->ShowEnabled(bool(p_dungeon));
}

// ---- its buttons, of which a locked level shows none

void GolemDungeonInfoCtr::Join() {
    // Checked again at the click, so that a button shown as disabled does nothing and makes no
    // sound.
    if (!dungeonTickets.Any()) return;
    SoundManager::Click();
    PostJoin(GOLEMDUNGEON_JOIN_POPUP_OPEN);
}

// Sweeps once for each ticket, whatever the number: 7 tickets ask for 7 runs.
void GolemDungeonInfoCtr::Sweep10() { AskSweep(int(dungeonTickets.Count())); }

void GolemDungeonInfoCtr::AskSweep(int runs) {
    if (!p_dungeon || !dungeonTickets.Any()) return;
    SoundManager::Click();
    PostSweep(GOLEMDUNGEON_SWEEP_POPUP_OPEN, runs);
}

void GolemDungeonInfoCtr::JoinAd() {
    dungeonTickets.PayByAdvert({this, [this] { PostJoin(GOLEMDUNGEON_JOIN_AFTER_AD); }});
}

void GolemDungeonInfoCtr::SweepAd() {
    if (!p_dungeon) return;
    SoundManager::Click();
    // An advert pays for a single run, so the count is fixed at 1.
    dungeonTickets.PayByAdvert({this, [this] { PostSweep(GOLEMDUNGEON_SWEEP_AFTER_AD, 1); }});
}

void GolemDungeonInfoCtr::PostJoin(EVENT_TYPE type) {
    // Time and chance are calculated when the event is posted, so a run gets the options as they
    // are then. The join popup reads the three values by position.
    Post(type, this, {r_dungeon, DungeonSeconds(*r_dungeon), CrystalGolemChance(*r_dungeon)});
}

void GolemDungeonInfoCtr::PostSweep(EVENT_TYPE type, int runs) {
    // The sweep popup reads level, record and runs in this order and dereferences the record,
    // which is why both callers check it first.
    Post(type, this, {r_dungeon, p_dungeon, runs});
}
