#include "core/model/ItemIds.h"
#include "core/state/TextRules.h"
#include "net/DataUpdateManager.h"

/// Replaces the player's account. The reply's level and experience are those of the last sync, so this
/// device's stay if they are higher.
static void ApplyAccount(Reply& reply) {
    const auto row = reply.document.Single<Model::p_account>();
    if (!row) return;
    reply.OnCommit([row] {
        const Model::p_account& now = *Data().p_account;
        row->player_level = std::max(row->player_level, now.player_level);
        row->player_exp = std::max(row->player_exp, now.player_exp);
        Data().p_account = row;
        row->SetLevelBounds();
        for (const auto& member : Data().p_guild_member_list)
            if (member->player_uid == row->player_uid) member->player_name = row->nickname;
    });
}

// ---- name and character

void DataUpdateManager::CheckNickname(const std::string& nickname, Callback<int> end) {
    if (const int fault = NickNameClientCheck(nickname)) return end(fault);
    Request("api/User/CheckNicknameEX").Add("nickname", nickname).Concurrent().Send(end, 0);
}

void DataUpdateManager::SetNicknameGender(int gender, const std::string& nickname, Callback<int> end) {
    Request("api/User/SetNicknameGenderEX")
        .Player()
        .Add("gender", std::to_string(gender))
        .Add("nickname", nickname)
        .OnSuccess(ApplyAccount)
        .Send(end, 0);
}

void DataUpdateManager::UpdateGender(const BigInteger& price, int gender, Callback<int> end) {
    Request("api/User/UpdateGenderEX")
        .Player()
        .Balance("dia", TotalWithout(Item::Dia, price))
        .Add("gender", gender)
        .OnSuccess(ApplyAccount)
        .Send(end, 0);
}

void DataUpdateManager::UpdateNickname(const BigInteger& price, const std::string& nickname,
                                       Callback<int> end) {
    Request("api/User/UpdateNicknameEX")
        .Player()
        .Balance("dia", TotalWithout(Item::Dia, price))
        .Add("nickname", nickname)
        .OnSuccess(ApplyAccount)
        .Send(end, 0);
}

// ---- profile

void DataUpdateManager::SetIntro(const std::string& intro, Callback<int> end) {
    Request("api/Profile/SetIntroEX")
        .Player()
        .Add("intro", intro)
        .CodeIn("RT")
        .OnSuccess([intro](Reply& reply) { reply.OnCommit([intro] { Data().p_account->intro = intro; }); })
        .Send(end, 0);
}

void DataUpdateManager::SetOpenProfileState(int type, Callback<int> end) {
    Request("api/Profile/OpenProfileStateEX")
        .Player()
        .Add("type", type)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([type](Reply& reply) {
            reply.OnCommit([type] {
                Model::p_account& account = *Data().p_account;
                int& open = type == 0   ? account.open_profile_info
                            : type == 1 ? account.open_profile_battle
                                        : account.open_profile_contents;
                open = open <= 0;
            });
        })
        .Send(end, 0);
}

void DataUpdateManager::EquipCharIcon(int costume, Callback<int> end) {
    Request("api/Profile/ChangeIconEX")
        .Player()
        .Add("icon_id", costume)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess(
            [costume](Reply& reply) { reply.OnCommit([costume] { Data().p_account->char_icon = costume; }); })
        .Send(end, 0);
}

void DataUpdateManager::GetStageReward(int continent, int chapter, Callback<int> end) {
    Request("api/Profile/GetStageRewardEX")
        .Player()
        .Add("continent_id", continent)
        .Add("chapter_id", chapter)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.ReplaceRows(Data().p_stage_reward_list, &Model::p_stage_reward::continent_id,
                              &Model::p_stage_reward::chapter_id);
        })
        .Send(end, 0);
}

void DataUpdateManager::GetTestInfo(int player, PlayerInfoCallback end) {
    struct Info {
        std::shared_ptr<Model::p_account> account;
        std::shared_ptr<Model::p_info> info;
        Model::List<Model::p_option> options;
    };
    const auto read = std::make_shared<Info>();
    Request("api/Profile/GetOtherPlayerInfoEX")
        .Add("player_uid", player)
        .Concurrent()
        .DroppedIfBusy(is_commu)
        .WithoutCode()
        .OnReply([read](Reply& reply) {
            const auto accounts = reply.OtherAccounts();
            read->account = accounts.empty() ? nullptr : accounts.back();
            if (read->account) read->account->SetLevelBounds();
            read->info = reply.document.Single<Model::p_info>();
            read->options = reply.document.Rows<Model::p_option>();
        })
        .Send([=](int code) { end(code, read->account, read->info, read->options); },
              [=] { end(0, nullptr, nullptr, {}); });
}
