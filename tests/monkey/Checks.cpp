// Checks of what must be true however the game was played.

#include "MonkeyPlayer.h"
#include "engine/Scenes.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"

static bool IsInMainScene() { return Scenes::Current() == SceneManager::S_MAIN_SCENE; }
static bool HasName() { return Data().p_account->nickname != Data().p_account->player_id; }

void MonkeyPlayer::Abort(const std::string& why) {
    Screenshot("Stuck");
    throw std::runtime_error(why);
}

// ---- no error, and no debt

void MonkeyPlayer::CheckErrorsAndBalances() {
    const int logged = LoggedErrors() - std::exchange(errors, LoggedErrors());
    EXPECT_LE(logged, expectedErrors_) << "errors were logged; " << LastSteps();
    expectedErrors_ = std::max(expectedErrors_ - logged, 0);
    for (const auto& [id, item] : Data().item_list)
        if (item->Balance() < 0) Abort("the balance of " + std::to_string(id) + " is negative");
}

// ---- the way back

/// Plays until `isThere` holds: presses the back key where that has something to close, else taps whatever
/// can be tapped. Before the player has a name, the back key would only undo the first choice of one.
void MonkeyPlayer::NavigateTo(const std::string& goal, const std::function<bool()>& isThere) {
    for (int tries = 0; !isThere(); ++tries) {
        if (tries == 3000) Abort("no way leads to " + goal);
        if (IsInMainScene() && HasName() && !SceneManager::Ins().BackButtonList.empty() && tries % 4 != 3)
            Back();
        else
            TapOrHold(Buttons::ChooseAny(dice));
        for (int frame = 0; frame < frameRate / 2 && !isThere(); ++frame) Step();
    }
}

bool MonkeyPlayer::IsAtTheBattle() {
    if (!IsInMainScene() || !HasName()) return false;
    return network.IsIdle() && IsAllClosed() && !mainScene.IsBattleMode() &&
           CanTap("TopRightInfo/ButtonMenu") && CanTap("ButtonQuest");
}

void MonkeyPlayer::CheckBattleAndBackKey() {
    const auto isAtTheBattle = [this] { return IsAtTheBattle(); };
    NavigateTo("the battle", isAtTheBattle);

    LogStep("wait for a kill");
    const BigInteger kills = Data().p_info->monster_kill;
    for (const double end = Clock::RealTime() + 300; Data().p_info->monster_kill == kills;) {
        if (Clock::RealTime() > end) Abort("the battle stands still");
        Play(0.5);
        NavigateTo("the battle", isAtTheBattle); // closes what may have opened by itself
    }

    LogStep("open the menu, and close it with the back key");
    At("TopRightInfo/ButtonMenu").Get<TouchArea>()->Click();
    const auto newest = [] { return SceneManager::Ins().BackButtonList.Newest(); };
    if (!newest()) Abort("the menu doesn't open");
    const BackStack::Action closeMenu = newest();
    Input::Back();
    Step();
    if (newest() == closeMenu) Abort("the back key does nothing");
}

// ---- nothing is lost

/// Waits until no request has been pending for 3 seconds, which is longer than a lost one waits for its
/// next try.
void MonkeyPlayer::WaitUntilIdle() {
    int calls = server.host->RequestCount();
    double since = Clock::RealTime();
    PlayUntil([&] {
        if (!network.IsIdle() || std::exchange(calls, server.host->RequestCount()) != calls)
            since = Clock::RealTime();
        return Clock::RealTime() > since + 3;
    });
}

/// Checks that the server has each mail that the mailbox shows, until it expires. The comparison after a
/// login leaves mail out, as a login doesn't load it.
void MonkeyPlayer::CheckMail() {
    ChangeAccount([&](Server::Account& account) {
        for (const auto& mail : Data().p_mail_list)
            EXPECT_TRUE(mail->expire_time <= ServerNow() ||
                        Server::FindRow(account["p_mail"], "mail_uid", mail->mail_uid))
                << "mail " << mail->mail_uid << " isn't there to be taken; " << LastSteps();
    });
}

void MonkeyPlayer::CheckNewLogin() {
    PlayUntil([] { // so that no day begins before the login without the game's notice
        const DateTime nextDay = Data().p_reset->reset_time;
        return ServerNow() >= nextDay || ServerNow().AddSeconds(60) < nextDay;
    });
    LogStep("sync and log in anew");
    Clock::SetGameSpeed(0); // what the battle would earn after the sync isn't saved
    WaitUntilIdle();
    const BigInteger goldBefore = Balance(Item::Gold);
    Data().RefreshPlayerData();
    WaitUntilIdle();
    const BigInteger goldAfter = Balance(Item::Gold); // the quests pay all the time
    const bool waitsForGuild = !Data().Guild && !Data().p_guild_request_list.empty();
    const bool isNewDay = std::exchange(dayHasBegun_, false) || ServerNow() >= Data().p_reset->reset_time;
    const bool knowsAll = !isNewDay && !waitsForGuild;
    Belongings shown = ShownByTheGame(knowsAll);
    CheckMail();

    Clock::SetGameSpeed(1);
    Relaunch();
    NavigateTo("the main scene", IsInMainScene);
    EXPECT_THAT(Balance(Item::Gold), testing::AllOf(testing::Ge(goldBefore), testing::Le(goldAfter)));
    Belongings loaded = ShownByTheGame(knowsAll);
    loaded["p_item " + std::to_string(Item::Gold)] = shown["p_item " + std::to_string(Item::Gold)];
    if (waitsForGuild) loaded["p_account"][0]["guild_name"] = ""; // the master may have accepted meanwhile
    for (const std::string& row : Differences(shown, loaded))
        ADD_FAILURE() << "the login changes " << row << ": " << Server::Json::diff(shown[row], loaded[row])
                      << "\nfrom " << shown[row] << "\n"
                      << LastSteps();
}
