#include "MainSceneTest.h"
#include "core/Lookup.h"
#include "shell/services/EffectManager.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/Shop_Item_Ctr.h"

using testing::ElementsAre;

struct SmallWidgetsTest : MainSceneTest {};

TEST_F(SmallWidgetsTest, AHeldItemPictureTellsWhatItIs) {
    const WeakRef<Object> picture = World::Find("UI")->NewChild("picture");
    auto& sprite = picture->Add<Sprite>();
    sprite.SetSprite("710101");
    picture->SetPosition({500, 600});
    picture->Add("ToolTipItem");
    Frames(1);
    Input::Press({500, 600});
    Seconds(0.45);
    EXPECT_FALSE(IsShown("CenterUI/ToolTipPanel"));
    Seconds(0.1);
    EXPECT_TRUE(IsShown("CenterUI/ToolTipPanel"));
    EXPECT_EQ(TextOf("ToolTip/Title_Label"), Message::GetMessage("r_item_name_710101"));
    const Vec2 position = World::Find("ToolTipPanel/ToolTip")->WorldPosition();
    EXPECT_EQ(position.x, 320);
    EXPECT_LT(position.y, 600);
    Input::Release({0, 0});
    EXPECT_FALSE(IsShown("CenterUI/ToolTipPanel"));
}

TEST_F(SmallWidgetsTest, ATappedItemPictureOpensWhatThereIsToKnowOfIt) {
    playsTheGame = false; // there is no picture "1"
    const WeakRef<Object> picture = World::Find("UI")->NewChild("picture");
    auto& sprite = picture->Add<Sprite>();
    picture->Add("PopUpItem");
    const std::pair<const char*, const char*> pictures[] = {
        {"icon_menu", ""}, {"1", ""}, {"710101", "Diamond"}, {"751101", "Gift lantern"}, {"1000011", "Dawn"}};
    for (const auto& [sprite_name, itemName] : pictures) {
        sprite.SetSprite(sprite_name);
        Tap("UI/picture");
        EXPECT_EQ(IsShown("UI/Item_Detail_Popup") ? TextOf("Item_Detail_Popup/Info/LabelName") : "",
                  itemName);
        if (*itemName) PressBack();
    }
}

TEST_F(SmallWidgetsTest, RewardLinesVanishTogetherAWhileAfterTheLastOne) {
    GetRewardLineCtr& lines = *Ui().getRewardLineCtr;
    const auto shown = [&] {
        std::vector<std::string> texts;
        for (int i = 0; i < lines.object().ChildCount(); ++i)
            if (lines.object().Child(i)->Active())
                texts.push_back(lines.object().Child(i)->Find("Label")->Get<Label>()->Text());
        return texts;
    };
    for (int round = 0; round < 2; ++round) {
        for (int count : {1, 2, 3, 4}) lines.GetObject({Item::Gold, count, false});
        EXPECT_THAT(shown(), ElementsAre("Gold x2", "Gold x3", "Gold x4"));
        Seconds(1);
        lines.GetObject({Item::SpeedBuff, 1, false});
        Seconds(0.6); // 1.1 of 1.2 seconds are counted
        EXPECT_EQ(shown().size(), 3u);
        Seconds(0.2);
        EXPECT_THAT(shown(), ElementsAre());
    }
}

TEST_F(SmallWidgetsTest, AnItemBoxShowsWhatANumberNames) {
    const WeakRef<Object> object = World::Find("UI")->NewChild("box");
    object->Add<Sprite>();
    object->NewChild("Icon")->Add<Sprite>();
    object->NewChild("Label")->Add<Label>();
    Shop_Item_Ctr& box = object->Add<Shop_Item_Ctr>();
    const auto seen = [&]() -> std::string {
        if (!object->Active()) return "hidden";
        const WeakRef<Object> label = object->Find("Label");
        return SpriteOf("box/Icon") + (label->Active() ? " " + label->Get<Label>()->Text() : "");
    };
    const BigInteger count = 12'345;
    const struct {
        std::function<void()> set;
        const char* seen;
    } cases[] = {
        {[&] { box.SetData(Item::Dia, count); }, "710101 x12345"},
        {[&] { box.SetData(Item::Gold, count); }, "710103 x12.34a"},
        {[&] { box.SetData(Item::AdvertPass, count); }, "710322"},
        {[&] { box.SetData(Item::Gold); }, "710103"},
        {[&] { box.SetData(Item::Gold, std::string("9")); }, "710103 x9"},
        {[&] { box.SetData(751101, count); }, "751101"}, // equipment has no count
        {[&] { box.SetData(0, count); }, "hidden"},
        {[&] { box.SetData(4711, count); }, "hidden"},
    };
    for (const auto& each : cases) {
        each.set();
        EXPECT_EQ(seen(), each.seen);
    }
    const auto item = FindOne(data.r_item_list, &Model::r_item::item_id, Item::Gold);
    item->item_rare = 3;
    box.SetData(item);
    EXPECT_EQ(seen(), "710103 x1000");
    box.SetData(Item::Gold, count);
    EXPECT_EQ(SpriteOf("UI/box"), "item_box3");
}

TEST_F(SmallWidgetsTest, TheSparksOfAnEnhancementFlyFromTheButton) {
    Object& ui = *World::Find("UI");
    const WeakRef<Object> button = ui.NewChild("row")->NewChild("button");
    button->Parent()->SetPosition({600, 0});
    button->SetPosition({-300, -400});
    const WeakRef<Object> effect = PrefabManager::Ins().PF_EnhanceEffect->CopyTo(ui);
    effect->SetPosition({-100, 300});
    EffectManager::Ins().SettingEnhanceEffect(*effect, *button, 1);
    const WeakRef<Particles> sparks = effect->Get<Particles>();
    sparks->Play();
    Frames(2);
    const Vec2 begin = sparks->Bounds().Centre();
    Frames(20);
    const Vec2 end = sparks->Bounds().Centre();
    EXPECT_NEAR(begin.x, 300, 150); // they begin around the button, and have flown a little
    EXPECT_NEAR(begin.y, -400, 150);
    EXPECT_GT(end.y, begin.y + 100);
}

TEST_F(SmallWidgetsTest, AnEffectFollowsABoneForAWhile) {
    Skeleton& figure = World::Find("UI")->NewChild("figure")->Add<Skeleton>();
    figure.data = SkeletonData({"<figure/>"}, R"(<skeleton><bone name="Hand"/>
        <animation name="Reach" length="2"><move bone="Hand" x="0 0, 1 100, 2 100"/></animation></skeleton>)");
    figure.Rebuild();
    figure.Play("Reach", false);
    const WeakRef<Object> effect = figure.object().NewChild("effect");
    const Vec2 offset{0, -15};
    EffectManager::Ins().Tracking(*effect, figure, "Hand", 1, true, offset, false);
    Seconds(0.5);
    EXPECT_NEAR(effect->Position().x, 50, 10);
    EXPECT_EQ(effect->Position().y, -15);
    Seconds(0.6);
    EXPECT_FALSE(effect->Active());

    EffectManager::Ins().Tracking(*effect, figure, "no such bone", 1, true, offset, false);
    EXPECT_EQ(effect->Position(), offset);
}

TEST_F(SmallWidgetsTest, ATranslatedLabelFollowsAChangeOfTheLanguage) {
    const WeakRef<Object> object = World::Find("UI")->NewChild("text");
    const Label& label = object->Add<Label>();
    auto& translation = object->Add<LabelTranslationCtr>();
    translation.SetTranslation("PLAYER_LEVEL_CONDTIOIN", {"80"});
    translation.SetTranslation("");
    EXPECT_EQ(label.Text(), "From player level 80");
    Preferences::SetText("GameLang", "zh-CN");
    Post(LANGUAGE_CHANGE);
    EXPECT_EQ(label.Text(), "玩家等级达到80");
}
