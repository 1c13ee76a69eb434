/*
 * Shows the player's own profile in one class and another player's in the other, with one function
 * writing the header of both. The own profile reads the shared game data, and draws its account
 * part again on EQUIP_CHAR_ICON and after a saved intro. The other is drawn from what OpenPlayer
 * is given. Both fill in their contents before they open.
 */
#include "boot/profile/ProfileCtr.h"

#include "boot/ChangeCharNickCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Portrait.h"

COMPONENT(ProfileCtr);
COMPONENT(OtherProfileCtr);

/// Shows what both profiles have above their stats.
static void ShowProfileHeader(const Component& screen, const Model::p_account& account,
                              const std::string& guild) {
    const auto write = [&](const char* path, const std::string& text) {
        screen.Find<Label>(path)->SetText(text);
    };
    write("Account/NickName/LevelLabel", "Lv." + std::to_string(account.player_level));
    write("Account/NickName/Label", account.nickname);
    write("Account/Guild/Label", guild);
    write("Account/Player_Id/Label", account.player_id);
    write("Account/Intro/Txt", account.intro);
    screen.Find("Account/Intro/None")->SetActive(account.intro.empty());
    // An empty name hides the guild. For a player without one, ProfileCtr passes the INDEPENDENT
    // text, whereas OtherProfileCtr passes the account's `guild_name` as it is.
    screen.Find("Account/Guild")->SetActive(!guild.empty());
    screen.Find<Sprite>("Account/Gender/Icon")->SetSprite(account.gender <= 0 ? "icon_boy" : "icon_girl");
}

// ---- the player's own

void ProfileCtr::OnCreate() {
    tabs.Bind(*this, {"Button/StatButton", "Button/StageButton"}, TabRow::windowLook,
              {this, &ProfileCtr::ShowTab});
    Bind(stats, "ScrollView");
    Bind(stages, "Stage");
    Bind(redDot, "Button/StageButton/RedDot");
    Bind(introPopup, "IntroPopup");
    Bind(iconPopup, "ChangeProfileIconPopup");
    BindClick(this, "Close", &PopupCtr::ClickClose);
    BindClickWithSound(this, "Account/NickNameChangeButton", &ProfileCtr::ClickChange);
    BindClickWithSound(this, "Account/GenderChangeBtn", &ProfileCtr::ClickGenderBtn);
    BindClickWithSound(this, "Account/Intro/Icon", &ProfileCtr::ClickIntroBtn);
    // Has to come after the binding of `iconPopup`, since the handler takes the popup itself and
    // not the reference to it.
    SetClick(*Find("Account/SpriteProfile/ChangeBtn"),
             {iconPopup.Get(), &ChangeProfileIconPopupCtr::OpenPopup});
}

void ProfileCtr::Init() {
    EventManager::Ins().AddListener(EQUIP_CHAR_ICON, {this, &ProfileCtr::ShowAccount});
}

void ProfileCtr::Open() {
    ShowAccount();
    stats->ShowOwn();
    tabs.Select(Stats);
    // Called here as well, so that the visible section doesn't depend on whether Select calls
    // back.
    ShowTab(Stats);
    PopupCtr::Open();
}

void ProfileCtr::ShowAccount() {
    const auto& guild = Data().Guild;
    ShowProfileHeader(*this, *Data().p_account,
                      guild ? guild->guild_name : Message::GetMessage("INDEPENDENT"));
    Find<Portrait>("Account/SpriteProfile")->ShowOwn();
}

void ProfileCtr::ShowTab(int tab) {
    stats->object().SetActive(tab == Stats);
    stages->SetActive(tab == Stages);
}

bool ProfileCtr::NewMarkCheck() {
    const auto isClaimed = [](const auto& reward) { return reward->get_reward == 1; };
    const auto isPassed = [](const auto& chapter) {
        return chapter->chapter_id < Data().p_info->last_chapter_id;
    };
    // Compares two counts and doesn't match rewards with chapters. With 7 chapters below the
    // furthest id and 6 claimed rewards, 6 < 7 lights the dot; at 7 of 7 it goes out. This relies
    // on claimed rewards belonging to passed chapters: one from elsewhere would make up for one
    // that is still unclaimed.
    redDot->SetActive(std::ranges::count_if(Data().p_stage_reward_list, isClaimed) <
                      std::ranges::count_if(Data().r_stage_list, isPassed));
    return redDot->Active();
}

static ChangeCharNickCtr& CharNickScreen() {
    return *Ui().changeCharNickCtr->object().Get<ChangeCharNickCtr>();
}

void ProfileCtr::ClickChange() { CharNickScreen().NickPopUpSetting(false); }

void ProfileCtr::ClickGenderBtn() { CharNickScreen().CharPopUpSetting(false); }

// IntroPopupCtr runs ShowAccount after an answer of 1, and the header then takes the intro from
// the account data.
void ProfileCtr::ClickIntroBtn() { introPopup->OpenPopup({this, &ProfileCtr::ShowAccount}); }

// ---- another player's

void OtherProfileCtr::OnCreate() {
    BindClick(this, "Close", &PopupCtr::ClickClose);
    // Through these buttons ProfileCtr changes the player's own account. Here they have no
    // handler, so they are hidden.
    for (const char* button :
         {"NickNameChangeButton", "GenderChangeBtn", "Intro/Icon", "SpriteProfile/ChangeBtn"})
        Find("Account")->Find(button)->SetActive(false);
}

void OtherProfileCtr::OpenPlayer(std::shared_ptr<Model::p_account> account,
                                 std::shared_ptr<Model::p_info> info,
                                 Model::List<Model::p_option> optionList) {
    if (!account || !info) return; // the server has sent no data of this player
    // The header is written whatever the player keeps private. The flags for that are applied to
    // the sections by ShowOther.
    ShowProfileHeader(*this, *account, account->guild_name);
    Find<Portrait>("Account/SpriteProfile")->Show(*account);
    Find<ProfileStatsCtr>("ScrollView")->ShowOther(*account, *info, optionList);
    Open();
}
