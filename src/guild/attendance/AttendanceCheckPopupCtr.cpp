#include "guild/attendance/AttendanceCheckPopupCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Shop_Item_Ctr.h"

COMPONENT(AttendanceCheckPopupCtr);
COMPONENT(SpecialAttendancePopupCtr);

std::vector<Model::reward_item> GuildAttendanceRewards(Model::CheckIn type, int guild_level) {
    const auto bonus = float(Guilds::Level(guild_level)->guild_coin_ratio_bonus);
    auto rewards = Data().GuildSystem->AttendanceRewards(type);
    for (Model::reward_item& reward : rewards) {
        const auto count = float(reward.item_count);
        if (reward.item_id == Item::GuildFlag) reward.item_count = int(count + count * bonus * 0.01f);
    }
    return rewards;
}

void AttendanceCheckPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    const std::string buttons = "Panel/Main/Buttons/";
    Bind(normalAttendanceButtonSprite, buttons + "NormalAttendance");
    Bind(specialAttendanceButtonSprite, buttons + "SpecialAttendance");
    Bind(adAttendanceButtonSprite, buttons + "AdAttendance");
    Bind(price, buttons + "SpecialAttendance/Price");
    BindClick(this, buttons + "NormalAttendance", &AttendanceCheckPopupCtr::ClickNormalAttendanceButton);
    BindClick(this, buttons + "SpecialAttendance", &AttendanceCheckPopupCtr::ClickSpecialAttendanceButton);
    BindClick(this, buttons + "AdAttendance", &AttendanceCheckPopupCtr::ClickGuildAdBtn);
}

static void ShowAttendance(Sprite& button, Model::CheckIn type, bool isDone) {
    Guilds::SetEnabled(button, !isDone);
    const auto rewards = GuildAttendanceRewards(type, Data().Guild->guild_level);
    const auto boxes = button.object().GetInChildren<Shop_Item_Ctr>();
    for (size_t i = 0; i < rewards.size(); ++i)
        boxes.at(i)->SetData(rewards[i].item_id, rewards[i].item_count);
}

void AttendanceCheckPopupCtr::Open() {
    ShowOffers();
    GuildPopup::Open();
}

void AttendanceCheckPopupCtr::ShowOffers() {
    const auto own = Guilds::OwnMember();
    ShowAttendance(*normalAttendanceButtonSprite, Model::NormalCheckIn, own->attendance_normal);
    ShowAttendance(*specialAttendanceButtonSprite, Model::SpecialCheckIn, own->attendance_special);
    ShowAttendance(*adAttendanceButtonSprite, Model::AdCheckIn, own->attendance_ad);
    const int cost = Data().GuildSystem->attendance_special_cost;
    price->Show(Data().GuildSystem->attendance_special_cost_item_id, cost, std::to_string(cost));
}

void AttendanceCheckPopupCtr::ClickNormalAttendanceButton() {
    if (request) return;
    SoundManager::Click();
    GuildAttendance(Model::NormalCheckIn);
}

void AttendanceCheckPopupCtr::ClickSpecialAttendanceButton() {
    if (request) return;
    SoundManager::Click();
    GuildUi().specialAttendancePopupCtr->Open();
}

void AttendanceCheckPopupCtr::ClickGuildAdBtn() {
    if (request) return;
    // The player may check in even if no advert could be loaded.
    AdsManager::Ins().Ads_Play(State::ADS_TYPE::GUILD_AD,
                               request.Until(this, [this](bool) { GuildAttendance(Model::AdCheckIn); }));
}

void AttendanceCheckPopupCtr::GuildAttendance(Model::CheckIn type, Callback<> done) {
    const auto own = Guilds::OwnMember();
    if (!own) return; // the player was expelled during the advert
    const auto answered = [this, type, done, opening = ThisOpening(),
                           level = Data().Guild->guild_level](int code) {
        done();
        if (opening) Close();
        OnAnswered(type, level, code);
    };
    DataUpdateManager::Ins().GuildAttendance(own->guild_uid, own->member_uid, type,
                                             request.Until(this, answered));
}

void AttendanceCheckPopupCtr::OnAnswered(Model::CheckIn type, int guild_level, int code) {
    if (GuildScreen().CloseIfExpelled(code == 0)) return;
    if (Showing()) ShowOffers(); // it was opened anew meanwhile
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
    if (code == 1) Guilds::RewardPopup(GuildAttendanceRewards(type, guild_level));
    if (code == -1 && type == Model::SpecialCheckIn)
        ShowMessage("GUILD_SPECIAL_ATTENDANCE_FAULE_NOT_ENOUGH_DIA");
}

// ---- for diamonds

void SpecialAttendancePopupCtr::Open() {
    Ask(Message::GetMessage("GUILD_ATTENDANCE_SPECIAL_QUESTION",
                            {std::to_string(Data().GuildSystem->attendance_special_cost)}));
}

void SpecialAttendancePopupCtr::OnConfirm() {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    AttendanceCheckPopupCtr& attendance = *GuildUi().attenddanceCheckPopupCtr;
    if (CanPay(rules.attendance_special_cost_item_id, rules.attendance_special_cost))
        return attendance.GuildAttendance(Model::SpecialCheckIn,
                                          request.Until(this, &SpecialAttendancePopupCtr::CloseAnswered));
    // Refused here: a request that would leave a balance below 0 is never sent to the server.
    Close();
    attendance.Close();
    ShowMessage("GUILD_SPECIAL_ATTENDANCE_FAULE_NOT_ENOUGH_DIA");
}
