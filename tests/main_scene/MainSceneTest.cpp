#include "MainSceneTest.h"
#include "battle/BattleUnit.h"
#include "core/Lookup.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/bars/ResourceInfoCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/GetRewardLineCtr.h"

using testing::ElementsAre;

// ---- tabs and screens

TEST_F(MainSceneTest, ATabButtonLightsUpOpensItsTabAndClosesTheOthers) {
    const struct {
        const char *button, *tab, *sprite;
        bool hasHandle;
    } tabs[] = {
        {"ButtonFriend", "UnitList", "btn_partner_on", false},
        {"ButtonEquip", "OrvanEquip", "btn_equipment_on", false},
        {"ButtonContents", "Contents", "btn_contents_on", false},
        {"ButtonQuest", "Quest", "btn_quest_on", true},
        {"ButtonOoparts", "Relics", "btn_treasure_on", true},
        {"ButtonShop", "Shop", "btn_shop_on", true},
        {"ButtonOrvan", "OrvanInfo", "btn_Character_on", false},
    };
    EXPECT_TRUE(IsShown("UI/OrvanInfo"));
    Listen({UNIT_POPUP_CLOSE});
    for (const auto& tapped : tabs) {
        events.clear();
        Tap(std::string("BottomUI/Button/") + tapped.button);
        EXPECT_EQ(events.size(), 1u);
        for (const auto& each : tabs) {
            const bool isOpen = &each == &tapped;
            EXPECT_EQ(IsShown(std::string("UI/") + each.tab), isOpen) << tapped.tab << " " << each.tab;
            EXPECT_EQ(SpriteOf(std::string("BottomUI/Button/") + each.button) == each.sprite, isOpen);
        }
        EXPECT_EQ(Ui().chatBtnTxt->Area().Width(), tapped.hasHandle ? 630 : 760);
    }
}

TEST_F(MainSceneTest, TheBackKeyClosesPopupsBeforeTheMenuAndThenAsksToQuit) {
    Tap("TopRightInfo/ButtonMenu");
    EXPECT_TRUE(IsShown("UI/Menu"));
    EXPECT_TRUE(PopupManager::Ins().PopupCommonMsg("text"));
    PressBack();
    EXPECT_FALSE(World::Find("PF_CommonMsg"));
    EXPECT_TRUE(IsShown("UI/Menu"));
    PressBack();
    EXPECT_FALSE(IsShown("UI/Menu"));
    PressBack();
    EXPECT_TRUE(World::Find("PF_CommonMsg_GameQuit"));
}

TEST_F(MainSceneTest, EachButtonOpensItsScreen) {
    const struct {
        const char* button;
        WeakRef<ScreenCtr>& screen;
    } buttons[] = {
        {"TopInfo/OrvanIconSprite", Ui().profileCtr},
        {"TopRightInfo/ButtonGacha", Ui().gachaPopupCtr},
        {"TopRightInfo/ButtonEventShop", Ui().event_shop_popup_Ctr},
        {"TopRightInfo/ButtonWelcomePackage", Ui().welcome_shop_popup_Ctr},
        {"TopRightInfo/ButtonInventory", Ui().inventoryCtr},
        {"Menu/Popup/FrogShop", Ui().frogShopCtr},
        {"Menu/Popup/Story", Ui().storyPopupCtr},
        {"Menu/Popup/Ranking", Ui().rankingCtr},
        {"Menu/Popup/Setting", Ui().settingCtr},
        {"Menu/Popup/Help", Ui().helpCtr},
        {"Menu/Popup/Attendance", Ui().attendanceCtr},
        {"Menu/Popup/Mail", Ui().mailCtr},
        {"Menu/Popup/Mission", Ui().missionCtr},
    };
    for (const auto& [button, screen] : buttons) {
        if (std::string_view(button).starts_with("Menu") && !IsShown("UI/Menu"))
            Tap("TopRightInfo/ButtonMenu");
        const FakeScreen& fake = Replace(screen);
        Tap(button);
        EXPECT_EQ(fake.opened, 1) << button;
    }

    Listen({OPEN_SAVING});
    Tap("Menu/Popup/Saving");
    EXPECT_THAT(events, ElementsAre(OPEN_SAVING));
    EXPECT_FALSE(IsShown("UI/Menu"));
    EXPECT_TRUE(SceneManager::Ins().BackButtonList.empty());
}

TEST_F(MainSceneTest, TheChatTakesThePlaceOfTheTabUntilItCloses) {
    const FakeScreen& chat = Replace(Ui().chatCtr);
    Ui().QuestOpen();
    Tap("ChatPanel/ChatBtn");
    EXPECT_EQ(chat.opened, 1);
    EXPECT_FALSE(IsShown("UI/Quest"));
    Ui().ChatBottomObjON();
    EXPECT_TRUE(IsShown("UI/Quest"));
}

TEST_F(MainSceneTest, TheShopIsRefreshedEveryFiveSecondsWhileItIsTheOpenTab) {
    const FakeScreen& shop = Replace(Ui().shopCtr);
    Tap("BottomUI/Button/ButtonShop");
    Seconds(4);
    Tap("ResourceInfo/Dia/PlusBtn"); // the five seconds begin anew
    Seconds(4);
    EXPECT_EQ(shop.refreshed, 0);
    Seconds(7);
    EXPECT_EQ(shop.refreshed, 2);
    Tap("BottomUI/Button/ButtonQuest");
    Seconds(6);
    EXPECT_EQ(shop.refreshed, 2);
}

// ---- side modes

TEST_F(MainSceneTest, SideModesOpenWithThePlayersLevel) {
    const struct {
        const char* entry;
        WeakRef<ScreenCtr>& screen;
        int level;
    } modes[] = {{"Dungeon", Ui().golemDungeonCtr, 1},
                 {"Guild", Ui().guildCtr, 80},
                 {"Arena", Ui().arenaCtr, 120},
                 {"Expedition", Ui().expeditionCtr, 160},
                 {"Explore", Ui().exploreCtr, 200}};
    const auto opens = [&](const auto& mode, int level) {
        const FakeScreen& screen = Replace(mode.screen);
        data.p_account->player_level = level;
        Ui().ContentsOpen();
        Tap(std::string("Contents/List/") + mode.entry);
        return screen.opened == 1;
    };
    for (const auto& mode : modes) {
        EXPECT_EQ(opens(mode, std::max(mode.level - 1, 1)), mode.level == 1) << mode.entry;
        EXPECT_TRUE(opens(mode, mode.level)) << mode.entry;
    }
    EXPECT_EQ(TextOf("Contents/List/Arena/Lock/TitleBG/Label"), "From player level 120");

    data.contents_open_check->explore_open = 0;
    EXPECT_FALSE(opens(modes[4], 200));
    EXPECT_EQ(TextOf("Contents/List/Explore/Label"), "Coming soon");
}

TEST_F(MainSceneTest, TheGuildOpensAfterTheServersAnswerAndClicksAreFreeEitherWay) {
    const FakeScreen& guild = Replace(Ui().guildCtr);
    data.Guild = std::make_shared<Model::p_guild>();
    for (const Server::Fault& fault : {Server::Fault{.status = 500}, {}}) {
        server->host->SetFault("api/GuildRaid/GetGuildRaidBossDataEX", fault);
        Ui().GuildOpen();
        EXPECT_TRUE(IsShown("SceneManager/ClickPrevention"));
        EXPECT_EQ(guild.opened, 0);
        EXPECT_TRUE(WaitUntil([&] { return !IsShown("SceneManager/ClickPrevention"); }));
    }
    EXPECT_EQ(guild.opened, 1);
}

TEST_F(MainSceneTest, TheGuildsEntryShowsTheBossOfTheRunningRaid) {
    data.contents_open_check->guild_raid_open = 1;
    data.b_guild_raid_data =
        std::make_shared<Model::b_guild_raid>(1, 181231, Now().AddHours(-1), Now().AddHours(1));
    Ui().ContentsOpen();
    EXPECT_FALSE(IsShown("List/Guild/RaidIcon")) << "without a guild";

    data.Guild = std::make_shared<Model::p_guild>();
    Ui().ContentsOpen();
    const WeakRef<Object> icon = World::Find("List/Guild/RaidIcon/SubjugationIcon");
    EXPECT_EQ(icon->Get<Sprite>()->SpriteName(), "181231_laid_ch");
    for (int i = 0; i < 4; ++i) EXPECT_EQ(icon->Child(i)->Showing(), i == 1);

    data.b_guild_raid_data->close_time = Now();
    Ui().ContentsOpen();
    EXPECT_FALSE(icon->Showing());
    EXPECT_FALSE(IsShown("List/Guild/RedDot"));
}

// ---- marks

TEST_F(MainSceneTest, TheMenuButtonShowsThatSomethingInTheMenuIsNew) {
    const auto isMarked = [&] {
        Frames(1);
        return IsShown("ButtonMenu/RedDot");
    };
    EXPECT_TRUE(isMarked()); // the first day's attendance
    Ui().SetAttedanceNew(false);
    EXPECT_FALSE(isMarked());
    hooks.progressSynced(true, false);
    EXPECT_TRUE(isMarked());
    EXPECT_TRUE(World::Find("Menu/Popup/Mail/Icon")->Active());
    hooks.progressSynced(false, true);
    EXPECT_TRUE(isMarked());
    hooks.progressSynced(false, false);
    EXPECT_FALSE(isMarked());

    World::Find("Menu/Popup/Story/Icon")->SetActive(true);
    EXPECT_TRUE(isMarked());
    Define::Ins().server_type = State::SERVER_TYPE::GLOBAL_DEV; // this edition has no news of the story
    EXPECT_FALSE(isMarked());
    Define::Ins().server_type = State::SERVER_TYPE::DEV;
}

TEST_F(MainSceneTest, RedDotsFollowTheServersClock) {
    const auto isOn = [&](const char* dot) {
        hooks.secondPassed();
        return World::Find(dot)->Active();
    };
    const char *gacha = "ButtonGacha/RedDot", *contents = "ButtonContents/Sprite",
               *hero = "ButtonOrvan/RedDot", *shop = "ButtonShop/RedDot";

    EXPECT_TRUE(isOn(gacha)); // a new player has drawn nothing yet
    const auto draw = [&](int id, int hoursAgo) {
        data.p_gacha_list.push_back(std::make_shared<Model::p_gacha>(id, 1, Now().AddHours(-hoursAgo)));
    };
    draw(9004, 2);
    draw(9104, 2);
    draw(9204, 4);
    data.contents_open_check->ancient_equip_open = 0;
    EXPECT_FALSE(isOn(gacha));
    data.contents_open_check->ancient_equip_open = 1;
    EXPECT_TRUE(isOn(gacha));

    data.p_account->player_level = 99;
    EXPECT_FALSE(isOn(contents));
    data.p_account->player_level = 100; // earlier than exploration itself opens
    EXPECT_TRUE(isOn(contents));

    const auto build = std::make_shared<Model::p_build_effect>();
    build->complete = 0;
    build->complete_time = Now();
    data.p_build_effect_list = {build};
    data.p_account->player_level = 149;
    EXPECT_FALSE(isOn(hero));
    data.p_account->player_level = 150;
    EXPECT_TRUE(isOn(hero));
    build->complete_time = Now().AddSeconds(10);
    EXPECT_FALSE(isOn(hero));

    EXPECT_TRUE(isOn(shop));
    for (const auto& product : data.r_shop_list) {
        const auto bought = std::make_shared<Model::p_shop>();
        bought->shop_id = product->shop_id;
        bought->buyTime = Now();
        data.p_shop_list.push_back(bought);
    }
    EXPECT_FALSE(isOn(shop));
}

TEST_F(MainSceneTest, NewProductsOfTheEventShopAreAnnouncedOnce) {
    const auto product =
        *std::ranges::find_if(data.r_shop_list, [](const auto& each) { return each->sub_category == 21; });
    const auto marked = [&](int daysAgo, int seconds) {
        for (const auto& each : data.r_shop_list) each->open_time = {};
        product->open_time = Now().AddDays(-daysAgo).AddSeconds(seconds);
        const DateTime now = Now();
        Enter("MainScene");
        data.serverTime->reset_time = now;
        return Preferences::GetInt("EVENT_SHOP_New") == 1 && IsShown("ButtonEventShop/NewImg");
    };
    data.serverTime->reset_time = Now().AddDays(100);
    EXPECT_FALSE(marked(7, 0));
    EXPECT_TRUE(marked(7, 60));
    Tap("TopRightInfo/ButtonEventShop");
    EXPECT_FALSE(IsShown("ButtonEventShop/NewImg"));
    Preferences::SetInt("EVENT_SHOP_TOP_0", 0); // the shop has shown it
    EXPECT_FALSE(marked(6, 0));
}

// ---- chat

TEST_F(MainSceneTest, TheChatLineShowsTheLatestLineThatThePlayerWantsToSee) {
    constexpr int world = 3, guild = 1000;
    const auto say = [&](int channel, int second, const char* text, int kind = 1) {
        const auto line = std::make_shared<Model::p_chat_data>();
        line->player_name = "Ann";
        line->channel_num = channel;
        line->chat_time = DateTime(2024, 1, 1, 0, 0, second);
        line->chat_text = text;
        line->isSystemMessage = kind;
        Ui().SetChatBtnTxt(line);
        return Ui().chatBtnTxt->Text();
    };
    EXPECT_EQ(say(world, 1, "hello"), "Ann: hello");
    EXPECT_EQ(say(world, 1, "same time"), "Ann: hello");
    EXPECT_EQ(say(world, 2, "670001", 2), "Ann: (smiles)");
    EXPECT_EQ(say(guild, 3, "smile", 2), "Ann: Emoticon");

    data.optionChat = false;
    EXPECT_EQ(say(world, 4, "unwanted"), "");
    EXPECT_EQ(say(guild, 5, "wanted"), "Ann: wanted");
    data.optionGuildChat = false;
    Ui().RefreshLastChatState();
    EXPECT_EQ(Ui().chatBtnTxt->Text(), "");
    data.optionChat = data.optionGuildChat = true;
    Ui().RefreshLastChatState();
    EXPECT_EQ(Ui().chatBtnTxt->Text(), "Ann: wanted");

    data.p_info->ban_end_time = Now().AddHours(1);
    EXPECT_EQ(say(world, 6, "to others"), "Ann: wanted");
    EXPECT_EQ(say(guild, 7, "to friends"), "Ann: to friends");
}

// ---- the bars

TEST_F(MainSceneTest, AHotTimeRaisesGoldAndElixirForAsLongAsItLasts) {
    const auto row = std::make_shared<Model::r_hot_time>();
    row->increase_value1 = 2;
    row->increase_value2 = 3;
    row->open_time = Now();
    row->close_time = Now().AddSeconds(3);
    data.r_hot_time_list = {row};
    Seconds(1.1);
    EXPECT_TRUE(IsShown("TopRightInfo/HotTime"));
    EXPECT_EQ(World::Find("ButtonWelcomePackage")->Position(), Vec2(-215, -253));
    const BigInteger before = data.GetMarkItemAmount(Item::Gold);
    data.AddGold(100, false);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Gold), before + 200);
    const BigInteger elixir = data.GetMarkItemAmount(Item::Elixir);
    data.AddElixir(100, false);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Elixir), elixir + 300);
    Seconds(3);
    EXPECT_FALSE(IsShown("TopRightInfo/HotTime"));
    const BigInteger after = data.GetMarkItemAmount(Item::Gold); // the battle has gone on
    data.AddGold(100, false);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Gold), after + 100);
}

TEST_F(MainSceneTest, BalancesAndWhatHasJustComeAreShown) {
    data.AddGold(12'345, true);
    EXPECT_EQ(TextOf("ResourceInfo/Gold/Label"), Num::MarkNum(data.GetMarkItemAmount(Item::Gold)));
    EXPECT_EQ(TextOf("ResourceInfo/Gold/LabelGet"), "[98FD60]+12.34a");
    Post(CONSUM_DIA_EFFECT, {30'000});
    EXPECT_EQ(TextOf("ResourceInfo/Dia/LabelGet"), "[005AFF]-30000");
    Seconds(0.3);
    EXPECT_EQ(World::Find("ResourceInfo/Dia/LabelGet")->Get<Label>()->Alpha(), 1);
    Seconds(0.5);
    EXPECT_EQ(World::Find("ResourceInfo/Dia/LabelGet")->Get<Label>()->Alpha(), 0);

    Listen({ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE});
    Ui().resInfo->SetObject(false);
    data.AddElixir(5, true);
    EXPECT_EQ(TextOf("ResourceInfo/Elixir/Label"), "5");
    EXPECT_EQ(TextOf("ResourceInfo/Elixir/LabelGet"), "");
    EXPECT_THAT(events, ElementsAre());
    Ui().resInfo->SetObject(true);

    Tap("ResourceInfo/Gold/PlusBtn");
    EXPECT_TRUE(IsShown("UI/Shop"));
    EXPECT_EQ(SpriteOf("BottomUI/Button/ButtonShop"), "btn_shop_on");
}

TEST_F(MainSceneTest, TheTopBarShowsLevelExperienceAndName) {
    data.p_account->player_exp = 1500;
    data.p_account->cur_exp = 1000;
    data.p_account->next_exp = 3000;
    data.p_account->nickname = "Ann";
    Post(GET_EXP, {250});
    Post(CHANGE_NICKNAME);
    EXPECT_EQ(World::Find("AccountExp/ForeSprite")->Get<Sprite>()->Fill(), 0.25f);
    EXPECT_EQ(TextOf("AccountExp/LabelGet"), "[98FD60]+250");
    EXPECT_EQ(TextOf("TopInfo/LabelNickname"), "Ann");
}

TEST_F(MainSceneTest, ANewDayBeginsOnceTheServerAgrees) {
    data.p_gift->amount = 7;
    Post(GET_GIFT);
    EXPECT_EQ(TextOf("AirGia/Label").substr(0, 2), "7/");
    const auto requests = [&] { return server->host->ReceivedBy("api/User/UserDayResetEX").count; };
    const int before = requests();
    server->host->SetFault("api/User/UserDayResetEX", {.isRequestLost = true});
    data.p_reset->reset_time = Now();
    EXPECT_TRUE(WaitUntil([&] { return requests() >= before + 2; })) << "it asks again";
    EXPECT_EQ(TextOf("AirGia/Label").substr(0, 2), "7/");
    server->host->SetFault("api/User/UserDayResetEX", {});
    EXPECT_TRUE(WaitUntil([&] { return TextOf("AirGia/Label").starts_with("0/"); }));
    EXPECT_GT(data.p_reset->reset_time, Now());
}

TEST_F(MainSceneTest, TheProfilesPictureIsOfACostumeThatThePlayerOwns) {
    const auto costume = FindFirst(data.r_costume_list, [&](const Model::r_costume& each) {
        return each.gender == data.p_account->gender && !data.p_costume_list.Has(each.costume_id);
    });
    costume->costume_amount = 1000;
    data.p_account->char_icon = costume->origin_id;
    Post(EQUIP_CHAR_ICON);
    EXPECT_EQ(SpriteOf("OrvanIconSprite/Sprite"), "100011_S");
    EXPECT_EQ(SpriteOf("TopInfo/OrvanIconSprite"), "topInfo_account");

    data.p_costume_list.Set(costume->costume_id, std::make_shared<Model::p_costume>());
    Post(EQUIP_CHAR_ICON);
    EXPECT_EQ(SpriteOf("OrvanIconSprite/Sprite"), std::to_string(costume->costume_id) + "_S");
    EXPECT_EQ(SpriteOf("TopInfo/OrvanIconSprite"), "topInfo_account_3");
}

TEST_F(MainSceneTest, TheWelcomePackagesCountDownToZeroOrUntilTheyAreSoldOut) {
    const auto package = FindFirst(data.r_shop_list, &Model::r_shop::category, 3);
    std::erase_if(data.r_shop_list, [&](const auto& each) { return each->category == 3 && each != package; });
    package->end_term = 4320;
    const auto labelAfter = [&](int seconds) {
        data.serverTime->reset_time = data.p_account->create_datetime.AddSeconds(seconds);
        data.ServerTimeUpdate(); // the clock goes on in a second
        Frames(1);
        return IsShown("ButtonWelcomePackage") ? TextOf("ButtonWelcomePackage/Label") : "hidden";
    };
    Post(SHOP_BUY_END);
    EXPECT_EQ(labelAfter(90 * 60), "Welcome\n70:30:00");
    EXPECT_EQ(labelAfter(4320 * 60), "Welcome\n00:00:00");
    EXPECT_EQ(labelAfter(4320 * 60 + 1), "hidden");

    Post(GOLEMDUNGEON_END_MAP_CHANGE, {data.p_stage->continent_id});
    EXPECT_FALSE(IsShown("ButtonWelcomePackage")) << "it doesn't come back with the other buttons";
    data.serverTime->reset_time = data.p_account->create_datetime;
    Post(GOLEMDUNGEON_END_MAP_CHANGE, {data.p_stage->continent_id});
    EXPECT_TRUE(IsShown("ButtonWelcomePackage"));
    data.p_shop_list = {
        std::make_shared<Model::p_shop>(Model::p_shop{.shop_id = package->shop_id, .remaining = 0})};
    Post(SHOP_BUY_END);
    EXPECT_FALSE(IsShown("ButtonWelcomePackage"));
}

TEST_F(MainSceneTest, TheCollectorIsReadyAtOnceAndAgainAfterItsCoolDown) {
    const auto hero = std::make_shared<Model::battle_unit>();
    Listen({GET_GIFT_AUTO_ABLE});
    Post(ORVAN_INFO_UPDATE, {hero});
    EXPECT_EQ(events.size(), 0u);
    const auto collector = std::make_shared<Model::p_equip>();
    collector->equip_id = 751101;
    collector->equip_effect_level[0] = 3;
    data.p_equip_list.push_back(collector);
    const auto row = FindOne(data.r_equip_list, &Model::r_equip::equip_id, 751101);
    row->cool_time[0] = 300;
    row->cool_time_glowth[0] = 2.5f;

    Post(ORVAN_INFO_UPDATE, {hero});
    Post(ORVAN_INFO_UPDATE, {hero});
    EXPECT_EQ(events.size(), 1u);
    // A late reply would set the clock back later on.
    EXPECT_TRUE(WaitUntil([] { return DataUpdateManager::Ins().IsIdle(); }));
    data.ServerTimeUpdate();
    Post(GET_GIFT_AUTO);
    EXPECT_TRUE(IsShown("GiftGetAuto"));
    EXPECT_EQ(TextOf("GiftGetAuto/Label"), "04:52");
    Seconds(2.1);
    EXPECT_EQ(TextOf("GiftGetAuto/Label"), "04:50");
    data.serverTime->reset_time = ServerNow().AddSeconds(290); // as after a while in the background
    Seconds(0.1);
    EXPECT_EQ(TextOf("GiftGetAuto/Label"), "00:00");
    EXPECT_EQ(events.size(), 1u);
    Seconds(1);
    EXPECT_EQ(events.size(), 2u);
}

TEST_F(MainSceneTest, TheBarsMakeRoomForBattleModes) {
    Post(GOLEMDUNGEON_JOIN, {data.r_dungeon_list.front(), 60, 12.5f, 1});
    Post(GOLEMDUNGEON_MAP_CHANGE, {data.p_stage->continent_id});
    EXPECT_FALSE(IsShown("TopRightInfo/ButtonMenu"));
    EXPECT_FALSE(IsShown("TopInfo/LabelNickname"));
    EXPECT_EQ(TextOf("Dungeon/LabelAppear"), "12.50%");
    EXPECT_TRUE(IsShown("TopRightInfo/Dungeon"));
    Post(GOLEMDUNGEON_END);
    Post(GOLEMDUNGEON_END_MAP_CHANGE, {data.p_stage->continent_id});
    EXPECT_TRUE(IsShown("TopRightInfo/ButtonMenu"));
    EXPECT_TRUE(IsShown("TopInfo/LabelNickname"));
    EXPECT_FALSE(IsShown("TopRightInfo/Dungeon"));

    Post(ARENA_BATTLE_JOIN, MirrorDuel());
    Seconds(2);
    EXPECT_FALSE(IsShown("TopRightUI/TopRightInfo"));
    Post(ARENA_BATTLE_END);
    const std::string time = TextOf("ButtonWelcomePackage/Label");
    Seconds(1.5);
    EXPECT_NE(TextOf("ButtonWelcomePackage/Label"), time) << "the countdown goes on";
}

TEST_F(MainSceneTest, TheBossButtonSwitchesBetweenFightingAndFarming) {
    data.p_stage->boss_kill = 0;
    Listen({BOSS_KILL_CHANGE});
    Tap("TopRightInfo/ButtonRetreat");
    EXPECT_EQ(data.p_stage->boss_kill, 1);
    EXPECT_EQ(SpriteOf("ButtonRetreat/Icon"), "icon_runAway");
    EXPECT_EQ(events.size(), 1u);
    Tap("TopRightInfo/ButtonRetreat");
    EXPECT_EQ(SpriteOf("ButtonRetreat/Icon"), "icon_getBoss");
}
