#include "BattleScene.h"

TEST_F(BattleScene, ANewPlayerFightsAtOnce) {
    Enter("MainScene");
    Play(10);
    EXPECT_GE(data.p_info->monster_kill, 3);
    EXPECT_GT(data.GetMarkItemAmount(710102), 0);
}

/// To look at: SHOTS=12 FROM=3 EVERY=0.1 gives pictures /tmp/battle/00.png and so on.
TEST_F(BattleScene, DISABLED_Look) {
    const auto number = [](const char* name, double fallback) {
        const char* text = std::getenv(name);
        return text ? std::atof(text) : fallback;
    };
    const auto sees = [what = std::string(std::getenv("WHAT") ? std::getenv("WHAT") : "")](const char* word) {
        return what.find(word) != std::string::npos;
    };
    data.p_stage->continent_id += int(number("CONTINENT", 0));
    if (sees("boss"))
        for (const auto& chapter : data.r_stage_list) chapter->field = 2;
    if (sees("gift")) data.r_gift_appear->need_kill = 1;
    if (sees("rise")) data.p_orvan_skill_list.Set(261001, std::make_shared<Model::p_orvan_skill>());
    if (sees("drop"))
        for (const auto& rate : data.r_drop_rate_list) rate->drop_rate = 100;
    if (sees("away")) data.offline_time = int(data.p_account->player_exp = 20000);
    if (sees("blow"))
        data.p_unit_option_list = {
            std::make_shared<Model::p_option>(State::OPTION::BLOW_UP, 100'000'000, 0, 0)};
    Enter("MainScene");
    Play(number("FROM", 3));
    for (int i = 0; i < int(number("SHOTS", 12)); ++i) {
        Play(number("EVERY", 0.1));
        Shot("/tmp/battle/" + std::string(i < 10 ? "0" : "") + std::to_string(i) + ".png");
    }
}
