/*
 * Opens on an event that carries an opponent, shows that player and asks the server for a duel.
 * OnEvent stores both sides, and every later step works on that pair. BattleStart sends the
 * request; OnJoined then either closes the popup and announces the duel to the rest of the game,
 * or leaves a refusal to OnRefused, which checks whether the opponent is still there.
 */
#include "modes/arena/ArenaBattlePopupCtr.h"

#include "battle/modes/Duelist.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ArenaBattlePopupCtr);

void ArenaBattlePopupCtr::OnCreate() {
    Bind(card, "");
    Bind(labelIntroduce, "LabelIntroduce");
    Bind(figure, "Figure");
    Bind(buttonBattle, "ButtonBattle");
    BindClick(this, "CloseButton", &ArenaBattlePopupCtr::ClickClose);
    BindClick(this, "ButtonBattle", &ArenaBattlePopupCtr::BattleStart);
    // Registered at creation, because this event is what opens the popup.
    EventManager::Ins().AddListener(ARENA_BATTLE_POPUP_OPEN, {this, &ArenaBattlePopupCtr::OnEvent});
    // A new day posts this event, too, and may bring tickets.
    EventManager::Ins().AddListener(GET_ITEM, {this, &ArenaBattlePopupCtr::ShowTicket});
}

void ArenaBattlePopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    const DataManager& data = Data();
    const int own = data.p_account->player_uid;
    const auto opponent = parameters[0].Record<Model::p_account_arena>();
    attacker = {RowOfPlayer(data.p_arena_ranking_list, own), RowOfPlayer(data.p_arena_account_list, own)};
    // The account comes with the event and only the rank is looked up, so the rank may be null
    // while the account is there.
    deffender = {RowOfPlayer(data.p_arena_ranking_list, opponent->player_uid), opponent};
    if (!attacker.account) return; // there would be nobody to send into the duel
    PlayerInfoUpdate();
    Open();
}

void ArenaBattlePopupCtr::PlayerInfoUpdate() {
    card->Show(*deffender.account);
    const std::string& intro = deffender.account->intro;
    labelIntroduce->SetText(intro.empty() ? Message::GetMessage("PROFILE_NO_INTRO") : intro);
    figure->data = DuelistFigure(*deffender.account);
    // The new data has to be built before an animation can play on it.
    figure->Rebuild();
    figure->Play("Idle", true);
}

void ArenaBattlePopupCtr::ShowTicket() { buttonBattle->Show(Item::ArenaTicket, 1); }

void ArenaBattlePopupCtr::BattleStart() {
    // Clicks are blocked until the answer, so a second tap can't ask for another duel.
    DataUpdateManager::Ins().ArenaJoin(deffender.account->player_uid,
                                       BlockClicksUntil(this, &ArenaBattlePopupCtr::OnJoined));
}

void ArenaBattlePopupCtr::OnJoined(int battle_uid) {
    // Only a positive number is a battle; zero and below mean that none was granted.
    if (battle_uid <= 0) return OnRefused();
    // Stored before the event is posted, so that its listeners already find it.
    Data().arena_battle_uid = battle_uid;
    Close();
    // This is null when the opponent has no entry in the buff list, and the event passes it on as
    // such.
    const auto buff = RowOfPlayer(Data().p_arena_buff_list, deffender.account->player_uid);
    Post(ARENA_BATTLE_JOIN, this, {attacker.account, attacker.rank, deffender.account, deffender.rank, buff});
}

/// Without a ticket, the button already says why. Otherwise the opponent may have left the game, so the
/// opponents are loaded again.
void ArenaBattlePopupCtr::OnRefused() {
    if (Data().GetMarkItemAmount(Item::ArenaTicket) < 1) return;
    const auto loaded = [this] {
        // The tab behind the popup is redrawn with the new opponents. The popup closes only when
        // this one is no longer among them; otherwise it stays open for another try.
        Ui().arenaCtr->Find<ScreenCtr>("ArenaBattle")->Open();
        if (!RowOfPlayer(Data().p_arena_account_list, deffender.account->player_uid)) Close();
        ShowMessage("COMMON_REQUEST_FAILED");
    };
    DataUpdateManager::Ins().GetArenaData({this, loaded}); // a lost request shows that message, too
}
