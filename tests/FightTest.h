#pragma once

#include "GameTest.h"
#include "battle/BattleSceneManager.h"
#include "core/state/Num.h"
#include "shell/MainSceneState.h"
#include "shell/services/LoadAssetBundle.h"

/// The game, with the steps into its fighting modes and what must hold before and after each of them.
struct FightTest : GameTest {
    explicit FightTest(const std::string& start = "grown")
        : GameTest(start) {
        frameRate = 15;
    }

    void OpenMode(const std::string& entry) {
        Tap("BottomUI/Button/ButtonContents");
        Tap("Contents/List/" + entry);
    }
    Object& Level(int index, std::string_view part) {
        return *Row("GolemDungeon/ScrollView/Table", index).Find(part);
    }
    void EnterDungeon(int level = 0) {
        Tap(Level(level, "ButtonJoin"));
        Tap("DungeonJoin/ButtonJoin");
    }
    void EnterExpedition() {
        Tap("CurExpedition/ButtonJoin");
        Tap("ExpeditionJoin/ButtonJoin");
    }
    Object& Opponent(std::string_view nickname) {
        return RowWith("ArenaList/ScrollView/Table", "LabelName", nickname);
    }
    void Challenge(std::string_view nickname) {
        Tap(*Opponent(nickname).Find("ButtonBattle"));
        Tap("Popup/ArenaBattle/ButtonBattle");
    }
    void WaitFor(std::string_view path) {
        PlayUntil([&] { return IsShown(path); }, 80);
        Play(0.6);
    }

    /// The rewards that a RewardRow shows, each as "710104 x12".
    std::vector<std::string> RewardsIn(std::string_view row) {
        std::vector<std::string> slots;
        for (int i = 0; i < RowCount(row); ++i)
            slots.push_back(Row(row, i).Find("Icon")->Get<Sprite>()->SpriteName() + " " +
                            TextIn(Row(row, i), "Label"));
        return slots;
    }
    /// The emoji as which a figure is drawn: it tells figures apart.
    static std::string Face(const SkeletonData& figure) { return figure.Look("emoji", "Char_1"); }
    static std::string Face(const std::string& bundle, int id) {
        const std::string face = Face(LoadAssetBundle::Ins().GetSpine(bundle, std::to_string(id)));
        EXPECT_NE(face, "") << id;
        return face;
    }
    static std::shared_ptr<Model::p_option> Option(State::OPTION option, float value) {
        return std::make_shared<Model::p_option>(option, Num::OptionValueConversionBigInt_Multiply(value), 1,
                                                 0);
    }
    static void Give(State::OPTION option, float value) {
        Data().p_build_option_list.push_back(Option(option, value));
        Data().AllOption();
    }

    void ExpectNoWayOut() {
        for (const TouchArea* area : World::Scene().GetInChildren<TouchArea>()) {
            const bool isShield = area->Area().Width() > 3000;
            EXPECT_TRUE(isShield || !area->Showing() || !CanTap(area->object())) << area->object().Path();
        }
        PressBack();
        EXPECT_FALSE(IsShown("PF_CommonMsg_GameQuit"));
    }
    /// Expects that nothing is open, all bars are there, and the stage's kills pay.
    void ExpectIdleBattle() {
        Play(1.2);
        EXPECT_TRUE(IsAllClosed());
        EXPECT_FALSE(mainScene.IsBattleMode());
        for (const char* bar :
             {"TopInfo/LabelNickname", "TopRightInfo/ButtonMenu", "StagetInfoCtr/StageLabel",
              "ResourceInfo/Gold", "ChatPanel/ChatBtn", "BottomUI/Panel", "Unit/Player", "UI/Contents"})
            EXPECT_TRUE(IsShown(bar)) << bar;
        EXPECT_TRUE(CanTap("BottomUI/Button/ButtonQuest"));
        const auto exp = Data().p_account->player_exp;
        PlayUntil([&] { return Data().p_account->player_exp > exp; }, 30);
    }
};
