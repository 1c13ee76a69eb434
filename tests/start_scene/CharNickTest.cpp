#include "StartTest.h"

#include "boot/ChangeCharNickCtr.h"
#include "core/model/ItemIds.h"
#include "engine/ui/Panel.h"
#include "shell/ScreenCtr.h"
#include "shell/UIManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/AdsManager.h"

/// A new player before the choice of character and nickname.
struct CharNickTest : StartTest {
    CharNickTest() {
        AcceptTerms();
        SignInAsGuest();
        WaitUntilShown("ChangeCharPopup");
    }

    Model::p_account& Account() { return *Data().p_account; }
    ChangeCharNickCtr& Panels() { return *World::Find<ChangeCharNickCtr>(); }
    BigInteger Diamonds() { return Data().GetMarkItemAmount(Item::Dia); }
    void SetDiamonds(int amount) { Data().MinusDia(Diamonds() - amount, false); }
    bool IsOn(std::string_view button) {
        return World::Find(button)->Get<Sprite>()->SpriteName() == "ok_btn2";
    }
    bool Says(const char* key) {
        return IsShown("LabelError") && TextOf("LabelError") == Message::GetMessage(key);
    }
    bool AllClosed() {
        return !IsShown("ChangeCharPopup") && !IsShown("ChangeCharConfirmPopup") &&
               !IsShown("ChangeNickPopup") && !IsShown("ChangeNickConfirmPopup");
    }

    void ChooseCharacter() {
        TapWhenThere("ChangeCharPopup/CharLeft");
        TapWhenThere("ChangeCharPopup/BtnSelect");
    }
    void Type(std::string_view name) {
        World::Find("ChangeNickPopup/Input")->Get<TextInput>()->SetValue("");
        TapWhenThere("ChangeNickPopup/Input");
        Input::Type(name);
    }
    void Submit(std::string_view name) {
        Type(name);
        Input::Key(TextInput::Key::Return);
    }
    void Create(std::string_view name) {
        ChooseCharacter();
        Submit(name);
        TapWhenThere("ChangeNickPopup/BtnNext");
        TapWhenThere("ChangeNickConfirmPopup/BtnCreatComplete");
        ASSERT_TRUE(WaitUntil([&] { return AllClosed(); }));
    }
    void PressBack() {
        Input::Back();
        Frames(1);
    }
};

TEST_F(CharNickTest, TheGameNoLongerSeemsToLoad) {
    Frames(60);
    EXPECT_EQ(AdsManager::Ins().Find("Loading")->Get<Panel>()->Alpha(), 0);
}

TEST_F(CharNickTest, ANameIsCheckedWhileItIsTypedAndThenByTheServer) {
    ChooseCharacter();
    const Label& text = *World::Find("ChangeNickPopup/Input/LabelLineBreak")->Get<Label>();
    EXPECT_LT(text.Alpha(), 1) << "a hint";
    const Vec2 beside{-500, 900};
    EXPECT_EQ(Screen::AreaAt(beside), World::Find("ChangeNickPopup/BlackBG")->Get<TouchArea>());
    Type("abcdefghij");
    EXPECT_EQ(text.Alpha(), 1);
    EXPECT_FALSE(IsShown("LabelError"));
    for (const char* letter : {"k", "l"}) Input::Type(letter); // one letter too many is accepted
    EXPECT_TRUE(Says("NICKNAME_INFO_1"));
    EXPECT_EQ(TextOf("Input/LabelByte"), "11/10");
    Type("미라");
    EXPECT_TRUE(Says("NICKNAME_ERROR_MESSAGE"));

    const std::tuple<const char*, std::optional<int>, const char*> checks[] = {
        {"a", {}, "NICKNAME_INFO_3"},
        {"a b", {}, "NICKNAME_NO_WORD"},
        {"Taken", -5, "NICKNAME_UNAVAILABLE"},
        {"Odd", -9, "NICKNAME_BEFORE_USE"},
        {"Free", {}, "NICKNAME_USABLE"}};
    for (const auto& [name, refusal, key] : checks) {
        SetFault("api/User/CheckNicknameEX", {.refusal = refusal});
        Submit(name);
        EXPECT_TRUE(WaitUntil([&] { return Says(key); })) << name;
        EXPECT_EQ(IsOn("BtnNext"), name == std::string("Free")) << name;
        EXPECT_NE(IsShown("ChangeNickPopup/Hint"), IsOn("BtnNext")) << name;
    }

    SetFault("api/User/CheckNicknameEX", {.isRequestLost = true});
    Submit("Lost");
    EXPECT_TRUE(WaitUntil([&] { return Says("NICKNAME_BEFORE_USE"); }));
    SetFault("api/User/CheckNicknameEX", {});
    Tap("ChangeNickPopup/Input");
    Input::Key(TextInput::Key::Return);
    EXPECT_TRUE(WaitUntil([&] { return Says("NICKNAME_USABLE"); }));

    Type("Unchecked");
    Tap("BtnNext"); // only has the name checked
    EXPECT_TRUE(WaitUntil([&] { return Says("NICKNAME_USABLE"); }));
    EXPECT_FALSE(IsShown("ChangeNickConfirmPopup"));
}

TEST_F(CharNickTest, TheFirstChoiceEndsOnlyWithASuccess) {
    EXPECT_FALSE(IsOn("BtnSelect"));
    EXPECT_FALSE(IsShown("ChangeCharPopup/CloseButton"));
    PressBack();
    EXPECT_TRUE(IsShown("PF_CommonMsg_GameQuit"));
    PressBack();
    ChooseCharacter();
    TapWhenThere("ChangeNickPopup/CloseButton");
    TapWhenThere("ChangeCharPopup/BtnSelect");
    PressBack();
    TapWhenThere("ChangeCharPopup/BtnSelect");
    Submit("Nora");
    ASSERT_TRUE(WaitUntil([&] { return IsOn("BtnNext"); }));
    const Vec2 next = World::Find("BtnNext")->WorldTransform() * Vec2{0, 40}; // "OK" comes up there
    for (int i = 0; i < 2; ++i) Frames(18), Input::Press(next), Frames(6), Input::Release(next);
    EXPECT_TRUE(World::Find("BtnCreatComplete")->Get<TouchArea>()->Touchable()) << "a double click took it";
    PressBack();
    TapWhenThere("ChangeNickPopup/BtnNext");
    SetFault("api/User/SetNicknameGenderEX", {.refusal = -3});
    TapWhenThere("BtnCreatComplete");
    TapWhenThere("PF_CommonMsg/Panel/CloseButton");
    EXPECT_EQ(Account().nickname, Account().player_id);

    SetFault("api/User/SetNicknameGenderEX", {});
    TapWhenThere("BtnCreatComplete");
    Tap("ChangeNickConfirmPopup/CloseButton"); // steps back before the answer is there
    EXPECT_TRUE(WaitUntil([&] { return AllClosed(); }));
    EXPECT_EQ(Account().nickname, "Nora");
}

TEST_F(CharNickTest, AnotherCharacterCostsDiamonds) {
    Create("Ari");
    const char* change = "ChangeCharPopup/BtnChange";
    for (const int diamonds : {299, 300}) {
        SetDiamonds(diamonds);
        Panels().CharPopUpSetting(false);
        EXPECT_FALSE(IsOn(change)); // the player's own character is selected
        TapWhenThere("CharRight");
        EXPECT_EQ(IsOn(change), diamonds == 300);
    }
    TapWhenThere(change);
    ShowRewards({Reward(Item::Gold, 1)}); // behind the question
    PressBack();
    TapWhenThere(change);

    SetFault("api/User/UpdateGenderEX", {.refusal = -2});
    TapWhenThere("BtnComplete");
    ASSERT_TRUE(WaitUntilShown("PF_CommonMsg"));
    EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), Message::GetMessage("BUY_LAKE_MONEY"));
    PressBack();
    EXPECT_EQ(Diamonds(), 300);

    SetFault("api/User/UpdateGenderEX", {});
    TapWhenThere("BtnComplete");
    EXPECT_TRUE(WaitUntil([&] { return AllClosed(); }));
    EXPECT_EQ(Account().gender, 1);
    EXPECT_EQ(Diamonds(), 0);
}

TEST_F(CharNickTest, AnotherNameCostsDiamonds) {
    Create("Bea");
    const BigInteger before = Diamonds();
    Ui().profileCtr->Open();
    Panels().NickPopUpSetting(false);
    Submit("Cleo");
    TapWhenThere("ChangeNickPopup/BtnChange");
    TapWhenThere("BtnChangeComplete");
    EXPECT_TRUE(WaitUntil([&] { return AllClosed(); }));
    EXPECT_EQ(TextOf("TopInfo/LabelNickname"), "Cleo");
    EXPECT_EQ(Diamonds(), before - 300);
    PressBack(); // the profile, which shows the new name
    PressBack(); // nothing of it is left to close
    EXPECT_TRUE(IsShown("PF_CommonMsg_GameQuit"));
}
