/*
 * Lists the guild's treasures with its flag balance and takes one treasure at a time through a
 * level-up. A row's click comes in through LevelUp, the player is asked, Send makes the request,
 * and OnAnswered redraws the list and plays the row's effect on success. The rows' buttons are
 * disabled once the question is open; a refusal or an answer redraws the rows, which brings back
 * the buttons that still apply.
 */
#include "guild/treasure/GuildTreasurePopupCtr.h"

#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"

COMPONENT(GuildTreasurePopupCtr);

void GuildTreasurePopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    Bind(flagCountLabel, "Panel/Main/FlagCount/Label");
    Bind(rows, "Panel/Main/Scrollview");
}

void GuildTreasurePopupCtr::Open() {
    GuildPopup::Open();
    UpdateGuildTreasurePopup();
}

void GuildTreasurePopupCtr::UpdateGuildTreasurePopup() {
    // A refused question or a late answer can lead here after the popup has closed; the next Open
    // draws everything again.
    if (!Showing()) return;
    flagCountLabel->SetText(std::to_string(Data().Guild->guild_flag));
    const auto& treasures = Data().p_guild_treasure_list;
    itemList = rows->Show<TreasureItemCtr>(treasures.size());
    for (size_t i = 0; i < itemList.size(); ++i) itemList[i]->Init(treasures[i]);
}

static std::string LevelUpQuestion(const Model::r_guild_treasure& row) {
    return Message::GetMessage("GUILD_TREASER_LEVEL_UP_POPUP_TEXT",
                               {Message::GetMessage(row.treasure_name_tk),
                                std::to_string(row.glowth_value) + Guilds::TreasureUnit(row)});
}

void GuildTreasurePopupCtr::LevelUp(const Model::p_guild_treasure& treasure, WeakRef<TreasureItemCtr> row) {
    // Further clicks are ignored while an earlier request still waits for its answer.
    if (request) return;
    const bool isAsked = bool(PopupManager::Ins().PopupCommonYesNoTypeDestoryIsNO(
        LevelUpQuestion(*Guilds::TreasureRow(treasure)),
        Message::GetMessage("GUILD_TREASER_LEVEL_UP_POPUP_TITLE"),
        {this, [this, treasure, row](Object*) { Send(treasure, row); }},
        {this, &GuildTreasurePopupCtr::UpdateGuildTreasurePopup}));
    // Without a question, neither callback would come to redraw the rows, so their buttons must
    // stay as they are.
    if (!isAsked) return;
    for (const auto& item : itemList) item->SetButtonDisable();
}

void GuildTreasurePopupCtr::Send(const Model::p_guild_treasure& treasure, WeakRef<TreasureItemCtr> row) {
    if (!Showing()) return; // the player was expelled while the question was open
    // The treasure is the copy taken when the question was asked, so the request names the level
    // that the player saw.
    DataUpdateManager::Ins().GuildTreasureLevelUp(
        treasure.guild_uid, treasure.treasure_uid, treasure.treasure_level,
        request.Until(this, [this, row](int code) { OnAnswered(row, code); }));
}

void GuildTreasurePopupCtr::OnAnswered(WeakRef<TreasureItemCtr> row, int code) {
    if (GuildScreen().CloseIfExpelled(code == -2)) return; // also announces the new bonus to the hero
    // This comes before the code is judged, because a failed request must give the buttons back,
    // too.
    UpdateGuildTreasurePopup();
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
    if (code != 1) return Guilds::ShowRequestLost(); // the right or the flags have gone meanwhile
    row->EnhanceEffectPlay();
}
