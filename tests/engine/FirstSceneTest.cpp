#include "UiTest.h"

#include "engine/ui/Fades.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"

/// A controller written like a screen of the game: it binds its widgets once, makes its rows from the first
/// one and answers taps.
struct FirstSceneCtr : Component {
    WeakRef<Table> table;
    WeakRef<TextInput> input;
    WeakRef<Label> title;

    void OnCreate() override {
        Bind(table, "ScrollView/Table");
        Bind(input, "Input");
        Bind(title, "Top/LabelTitle");
        BindClick(this, "Yes", &FirstSceneCtr::ClickYes);
        for (int i = 0; i < 30; ++i) FillRow(i);
        table->Reposition();
    }
    void FillRow(int i) {
        const WeakRef<Object> row = i < table->object().ChildCount()
                                        ? table->object().Child(i)
                                        : table->object().Child(0)->CopyTo(table->object());
        row->name = std::to_string(i);
        row->Find("Name")->Get<Label>()->SetText("Row " + row->name);
        SetClick(*row->Find("Button"), {this, &FirstSceneCtr::ClickRow});
    }
    void ClickRow(Object* button) {
        const WeakRef<Label> count = button->Find("Label")->Get<Label>();
        count->SetText(std::to_string(std::stoi(count->Text()) + 1));
        FadeTo(*count, 0.5f, 0.2f);
    }
    void ClickYes(Object*) { title->SetText(input->Value()); }
};

struct FirstSceneTest : UiTest {
    WeakRef<Object> scene = &Load("../tests/scenes/First");
    std::string TextOf(std::string_view path) { return scene->Find(path)->Get<Label>()->Text(); }
    void SetUp() override { scene->Add<FirstSceneCtr>(); }
};

TEST_F(FirstSceneTest, AScreenIsFilledScrolledTappedAndTypedInto) {
    Tap("Table/2/Button");
    const WeakRef<Widget> button = scene->Find("ScrollView/Table/2/Button")->Get<Widget>();
    TapAt(button->object().WorldTransform() *
          Vec2{0, button->Area().top - 1}); // which sinks away below the finger
    EXPECT_EQ(TextOf("ScrollView/Table/2/Button/Label"), "2");
    EXPECT_EQ(TextOf("ScrollView/Table/3/Button/Label"), "0");
    Frames(13);
    EXPECT_EQ(scene->Find("ScrollView/Table/2/Button/Label")->Get<Label>()->Alpha(), 0.5f);

    const WeakRef<ScrollView> list = scene->Find("ScrollView")->Get<ScrollView>();
    Input::Press({0, -400});
    for (int y = -400; y <= 300; y += 50) {
        Input::Move({0, float(y)});
        Frames(1);
    }
    Input::Release({0, 300});
    Frames(60);
    EXPECT_GT(list->Offset(), 1000);

    Tap("First/Input");
    Input::Type("용사");
    Tap("First/Yes");
    EXPECT_EQ(TextOf("Top/LabelTitle"), "용사");
    EXPECT_EQ(LoggedErrors(), errors);
    if (const char* file = std::getenv("SHOT")) Screenshot(file);
}

TEST_F(FirstSceneTest, ALineThatIsTooLongScrollsUnderItsCaret) {
    const WeakRef<TextInput> input = scene->Find("Input")->Get<TextInput>();
    const WeakRef<Label> label = scene->Find("Input/Label")->Get<Label>();
    const Rect room = label->object().WorldTransform() * label->Area();
    const auto caret = [&] { return input->CaretArea().left; };
    input->SetLimit(0);
    Tap("First/Input");
    Input::Type("begin" + std::string(100, '-') + "end");
    EXPECT_EQ(label->Height(), room.Height());
    EXPECT_NEAR(caret(), room.right, 3);
    if (const char* file = std::getenv("SHOT")) Screenshot(file);
    for (int i = 0; i < 50; ++i) Input::Key(TextInput::Key::Left);
    EXPECT_NEAR(caret(), room.Centre().x, 3);
    Input::Key(TextInput::Key::Home);
    EXPECT_NEAR(caret(), room.left, 3);
    const Rect ink = label->object().WorldTransform() * label->Ink();
    EXPECT_TRUE(room.Grown(3).Including(ink) == room.Grown(3));
}
