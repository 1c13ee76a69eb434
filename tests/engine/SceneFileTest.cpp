/*
 * Builds small scene files in a temporary folder and checks the objects that come out. The fixture
 * first writes Styles.xml and points SceneFile at the folder; Build then writes the given text as
 * Test.xml and loads it, so a second Build in a test replaces the first text. Checks go by path
 * through Find, by the widgets' areas in the world, or by what was logged.
 */
#include "TempFolder.h"
#include "UiTest.h"

#include "engine/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;

/// A folder of scene files made for one test.
struct SceneFileTest : UiTest {
    const TempFolder folder;

    SceneFileTest() {
        // Button has holes for a text and a price; BuyButton builds on it and fills both. A Label
        // whose hole stays unfilled is left out, unless the screen itself writes one of that name.
        Write("Styles", R"(<Styles>
            <Widget is="Widget"/>
            <Row is="Widget" flow="row"/>
            <Column is="Widget" flow="column"/>
            <Button is="Widget" size="200 100" class="TouchArea">
              <Label name="Label" text="{text}"/>
              <Label name="Price" text="{price}"/>
            </Button>
            <BuyButton is="Button" price="5" text="Buy"/>
          </Styles>)");
        SceneFile::SetFolder(folder.path);
    }

    void Write(const std::string& name, const std::string& text) {
        std::ofstream(folder.path / (name + ".xml")) << text;
    }
    Object& Build(const std::string& text) {
        Write("Test", text);
        return Load("Test");
    }
};

// The path must lead to an object with a Widget, since both results are used unchecked. In world
// coordinates y points up, and a root of 1000 by 600 spans -500 to 500 and -300 to 300.
static Rect AreaOf(const Object& root, std::string_view path) {
    const WeakRef<Object> object = root.Find(path);
    return object->WorldTransform() * object->Get<Widget>()->Area();
}

TEST_F(SceneFileTest, ThingsStandWhereTheirAttributesSay) {
    const Object& root = Build(R"(<Widget size="1000 600">
        <Widget name="middle" size="100 50"/>
        <Widget name="corner" left="10" top="20" size="100 50"/>
        <Widget name="stretched" left="10" right="30" bottom="0" height="40"/>
        <Widget name="moved" size="100" at="5 -7"/>
        <Row name="row" top="0" height="100" gap="20" pad="10">
          <Widget name="fixed" width="160"/>
          <Widget name="a"/>
          <Widget name="b" height="20"/>
          <Widget name="overA" over="a"/>
        </Row>
        <Column name="column" width="100" top="100" gap="10">
          <Widget name="a" height="50"/>
          <Widget name="b" height="30"/>
        </Column>
        <Column left="10" width="100" pad="5">
          <Row height="40"><Widget name="deep"/></Row>
        </Column>
      </Widget>)");
    EXPECT_EQ(errors, LoggedErrors());
    EXPECT_EQ(AreaOf(root, "middle"), Rect(-50, -25, 50, 25));
    // 10 from the left edge at -500 and 20 down from the top edge at 300; a size of 100 by 50 then
    // reaches -390 and 230.
    EXPECT_EQ(AreaOf(root, "corner"), Rect(-490, 230, -390, 280));
    EXPECT_EQ(AreaOf(root, "stretched"), Rect(-490, -300, 470, -260));
    EXPECT_EQ(AreaOf(root, "moved"), Rect(-45, -57, 55, 43));
    EXPECT_EQ(AreaOf(root, "row/fixed"), Rect(-490, 210, -330, 290));
    // The pad leaves 980 of the row's 1000. Without fixed, 160, and two gaps of 20 there remain
    // 780, so a and b get 390 each; overA takes no share and covers a.
    EXPECT_EQ(AreaOf(root, "row/a"), Rect(-310, 210, 80, 290));
    EXPECT_EQ(AreaOf(root, "row/b"), Rect(100, 240, 490, 260));
    EXPECT_EQ(AreaOf(root, "row/overA"), AreaOf(root, "row/a"));
    EXPECT_EQ(AreaOf(root, "column/a"), Rect(-50, 150, 50, 200));
    EXPECT_EQ(AreaOf(root, "column/b"), Rect(-50, 110, 50, 140));
    EXPECT_EQ(AreaOf(root, "deep"), Rect(-485, -20, -395, 20))
        << "groups without a name are no step of a path";
}

TEST_F(SceneFileTest, StylesGiveStructureThatTheScreenFillsAndChanges) {
    const Object& root = Build(R"(<Widget>
        <Button name="plain">Yes</Button>
        <Button name="silent"><Label name="Label" font="50"/></Button>
        <BuyButton name="buy"><Label name="Price" text="7" font="50"/><Label name="More"/></BuyButton>
      </Widget>)");
    EXPECT_EQ(root.Find("plain/Label")->Get<Label>()->Text(), "Yes");
    EXPECT_FALSE(root.Find("plain/Price"));
    // The Label written out by the screen keeps the style's Label although no text fills it, so it
    // exists but is empty.
    EXPECT_EQ(root.Find("silent/Label")->Get<Label>()->Text(), "");
    EXPECT_FALSE(root.Find("silent/Price"));
    EXPECT_EQ(root.Find("buy/Label")->Get<Label>()->Text(), "Buy");
    // A child whose name the style knows changes that child, here the text 7 over the price 5; an
    // unknown name adds one, as More does.
    EXPECT_EQ(root.Find("buy/Price")->Get<Label>()->Text(), "7");
    EXPECT_EQ(root.Find("buy/Price")->Get<Label>()->FontSize(), 50);
    EXPECT_TRUE(root.Find("buy/More"));
    EXPECT_EQ(errors, LoggedErrors());
}

struct TestComponent : Component {
    WeakRef<Label> gold;
    WeakRef<Object> other;
    int count = 0;
    void Fields(FieldList& field) override {
        field("gold", gold);
        field("other", other);
        field("count", count);
    }
};
COMPONENT(TestComponent);

TEST_F(SceneFileTest, FieldsReferToObjectsOfTheFileAndOfItsCopies) {
    Write("Row", R"(<Object class="TestComponent" gold="Top/Gold" other=".." count="3">
        <Object name="Top"><Label name="Gold">1</Label></Object>
      </Object>)");
    // The first row takes its name and its hidden state from the Include; the second is given no
    // name and is called Row after its file.
    Object& root = Build(
        R"(<Object><Object name="list"><Include file="Row" name="0" hidden="true"/><Include file="Row"/></Object></Object>)");
    EXPECT_TRUE(root.Find("list/Row"));
    const WeakRef<Object> row = root.Find("list/0");
    EXPECT_FALSE(row->Active());
    const WeakRef<TestComponent> component = row->Get<TestComponent>();
    EXPECT_EQ(component->gold, row->Find("Top/Gold")->Get<Label>());
    EXPECT_EQ(component->other, root.Find("list"));
    EXPECT_EQ(component->count, 3);
    const WeakRef<Object> copy = row->CopyTo(root);
    // References inside the copied tree must move along: the copy's gold is its own Label, not
    // that of the row.
    EXPECT_EQ(copy->Get<TestComponent>()->gold, copy->Find("Top/Gold")->Get<Label>());
}

TEST_F(SceneFileTest, AnAlphaHoldsForTheColourBesideIt) {
    const Object& root = Build(R"(<Label color="#ff0000" alpha="0.5"/>)");
    EXPECT_EQ(root.Get<Label>()->GetColor(), Color::Hex(0xff0000, 0.5f));
}

TEST_F(SceneFileTest, MistakesAreLoggedWithTheirLineAndTheRestStands) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"<Buton name='x'/>", "Test.xml:2: there is no kind Buton"},
        {"<Widget name='x' class='NoSuchCtr'/>", "Test.xml:2: there is no class NoSuchCtr"},
        {"<Widget name='x' colour='#ffffff'/>", "Test.xml:2: Widget has no colour"},
        {"<Label name='x' align='top'/>", "Test.xml:2: align is one of left centre right"},
        {"<Widget name='x' class='TestComponent' gold='Gold'/>",
         "Test.xml:2: no object or component of the right kind at Gold"},
        {"<Include file='Missing' name='x'/>", "There is no scene file"},
        {"<Label name='x' color='red'/>", "Test.xml:2: color can't be \"red\""},
        {"<Widget name='x' scale='big'/>", "Test.xml:2: scale can't be \"big\""},
        {"<Widget name='x' left='abc'/>", "Test.xml:2: abc is no number"},
        {"<Widget name='x' over='Nobody'/>", "Test.xml:2: there is no Nobody beside it"},
    };
    for (const auto& [text, line] : mistakes) {
        testing::internal::CaptureStderr();
        const Object& root = Build(std::string("<Widget>\n") + text + "<Widget name='last'/></Widget>");
        EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr(line));
        EXPECT_TRUE(root.Find("x")) << text;
        EXPECT_TRUE(root.Find("last")) << text;
    }
    testing::internal::CaptureStderr();
    // The closing tag is cut off on the third line, and that is the line to be named.
    Build("<Widget>\n<Widget>\n</Widget");
    EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr("Test.xml:3: "));
}
