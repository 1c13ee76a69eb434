#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;
using testing::Not;
using testing::ThrowsMessage;

static std::vector<std::string> calls;

struct CallRecorder : Component {
    WeakRef<Object> friendObject;
    int fromScene = 0;
    int counted = 0;

    void OnCreate() override { Say("create"); }
    void OnShow() override { Say("show"); }
    void OnStart() override { Say("start"); }
    void OnHide() override { Say("hide"); }
    void OnDestroy() override { Say("destroy"); }
    void Fields(FieldList& field) override {
        field("friendObject", friendObject);
        field("fromScene", fromScene);
    }
    void Say(const char* what) { calls.push_back(object().name + " " + what); }
};

struct ObjectTest : testing::Test {
    Object& root = World::Scene();
    void SetUp() override { calls.clear(); }
    void TearDown() override { World::Reset(); }
};

TEST_F(ObjectTest, ATreeIsCreatedParentsFirstAndShownThroughParents) {
    auto tree = Object::NewDetached("panel");
    tree->Add<CallRecorder>();
    tree->NewChild("row")->Add<CallRecorder>();
    tree->SetActive(false);
    EXPECT_THAT(calls, ElementsAre());

    root.AddChild(std::move(tree));
    EXPECT_THAT(calls, ElementsAre("panel create", "row create"));
    calls.clear();

    const WeakRef<Object> panel = root.Find("panel");
    panel->SetActive(true);
    panel->SetActive(true);
    World::StartComponents();
    EXPECT_THAT(calls, ElementsAre("panel show", "row show", "panel start", "row start"));
    calls.clear();

    panel->Find("row")->SetActive(false);
    panel->SetActive(false);
    panel->SetActive(true);
    World::StartComponents();
    EXPECT_THAT(calls, ElementsAre("row hide", "panel hide", "panel show"));
}

TEST_F(ObjectTest, ADestroyedObjectReadsAsNoneAtOnceAndLeavesItsList) {
    const WeakRef<Object> list = root.NewChild("list");
    const WeakRef<Object> first = list->NewChild("0");
    const WeakRef<CallRecorder> recorder = &first->Add<CallRecorder>();
    list->NewChild("1");

    first->Destroy();
    EXPECT_EQ(list->ChildCount(), 1);
    EXPECT_FALSE(first);
    EXPECT_FALSE(recorder);
    EXPECT_THROW(recorder->counted = 1, NoneError);
    EXPECT_THAT(calls, ElementsAre("0 create", "0 show", "0 hide", "0 destroy"));
}

TEST_F(ObjectTest, ACopyKeepsSceneValuesAndPointsIntoItself) {
    const WeakRef<Object> row = root.NewChild("row");
    const WeakRef<Object> icon = row->NewChild("icon");
    icon->SetPosition({3, 4});
    CallRecorder& original = row->Add<CallRecorder>();
    original.friendObject = icon;
    original.fromScene = 7;
    original.counted = 9;
    row->SetPosition({10, 20});
    row->SetScale(2);
    row->SetActive(false);

    const WeakRef<Object> copy = row->CopyTo(root);
    EXPECT_FALSE(copy->Active());
    EXPECT_EQ(copy->Position(), Vec2());
    EXPECT_EQ(copy->Scale(), Vec2(1, 1));
    EXPECT_EQ(copy->Find("icon")->Position(), Vec2(3, 4));
    const WeakRef<CallRecorder> made = copy->Get<CallRecorder>();
    EXPECT_EQ(made->friendObject, copy->Find("icon"));
    EXPECT_EQ(made->fromScene, 7);
    EXPECT_EQ(made->counted, 0);
}

TEST_F(ObjectTest, UsingWhatWasNotFoundNamesThePath) {
    CallRecorder& recorder = root.NewChild("UI")->Add<CallRecorder>();
    recorder.object().NewChild("Label");
    const auto names = [](const std::string& path) {
        return ThrowsMessage<NoneError>(EndsWith("; maybe because there is nothing at '" + path + "'"));
    };
    EXPECT_THAT([&] { recorder.Find("Top/Label")->SetActive(true); }, names("Top/Label"));
    EXPECT_THAT([&] { recorder.Find<CallRecorder>("Label")->counted = 1; }, names("Label"));
    EXPECT_THAT([&] { recorder.Find("Label")->Child(0)->SetActive(true); }, Not(names("Label")));
}

TEST_F(ObjectTest, PathsReachHiddenObjectsAndMissingOnesAreNone) {
    const WeakRef<Object> label = root.NewChild("UI")->NewChild("Top")->NewChild("Label");
    root.Find("UI")->SetActive(false);
    EXPECT_EQ(root.Find("UI/Top/Label"), label);
    EXPECT_FALSE(root.Find("UI/Bottom/Label"));
    EXPECT_FALSE(root.Find("UI")->Child(1));
    EXPECT_EQ(World::Find("Label"), label);
    EXPECT_EQ(label->Path(), "UI/Top/Label");

    const WeakRef<Object> ground = root.Find("UI")->NewChild("");
    const WeakRef<Object> name = ground->NewChild("Name");
    EXPECT_EQ(root.Find("UI/Name"), name) << "a ground without a name is no step of the path";
    EXPECT_EQ(name->Path(), "UI/Name");
}

TEST_F(ObjectTest, PositionsFollowTheParents) {
    const WeakRef<Object> parent = root.NewChild("parent");
    const WeakRef<Object> child = parent->NewChild("child");
    child->SetPosition({10, 0});
    EXPECT_EQ(child->WorldPosition(), Vec2(10, 0));
    parent->SetPosition({100, 50});
    parent->SetScale(2);
    parent->SetRotation(90);
    EXPECT_NEAR(child->WorldPosition().x, 100, 1e-4);
    EXPECT_NEAR(child->WorldPosition().y, 70, 1e-4);
    child->SetWorldPosition({100, 90});
    EXPECT_NEAR(child->Position().x, 20, 1e-4);
}

struct SelfDestroyer : Component {
    void OnCreate() override { object().Destroy(); }
};

TEST_F(ObjectTest, AnObjectMayDestroyItselfWhileTheTreeIsCreated) {
    auto tree = Object::NewDetached("scene");
    tree->NewChild("second")->Add<SelfDestroyer>();
    tree->NewChild("last")->Add<CallRecorder>();
    root.AddChild(std::move(tree));
    EXPECT_EQ(root.Find("scene")->ChildCount(), 1);
    EXPECT_THAT(calls, ElementsAre("last create", "last show"));
}

/// Does something in the middle of a change of the tree.
struct TreeChanger : Component {
    std::function<void()> onShow = [] {}, onHide = [] {};
    void OnShow() override { onShow(); }
    void OnHide() override { onHide(); }
};

TEST_F(ObjectTest, HandlersMayChangeTheTreeThatTellsThem) {
    Object& list = *root.NewChild("list");
    TreeChanger& first = list.NewChild("first")->Add<TreeChanger>();
    Object& second = *list.NewChild("second");
    list.SetActive(false);
    first.onShow = [&] { first.object().Destroy(); };
    list.SetActive(true);
    EXPECT_TRUE(second.Showing());

    TreeChanger& third = second.NewChild("third")->Add<TreeChanger>();
    second.NewChild("fourth")->Add<CallRecorder>();
    third.onHide = [&] { third.object().Destroy(); };
    calls.clear();
    list.SetActive(false);
    EXPECT_THAT(calls, ElementsAre("fourth hide"));
}

TEST_F(ObjectTest, EachComponentHearsOfAChangeOnce) {
    TreeChanger& changer = root.NewChild("panel")->Add<TreeChanger>();
    changer.object().SetActive(false);
    changer.onShow = [&] { changer.object().Add<CallRecorder>(); };
    changer.object().SetActive(true);
    EXPECT_THAT(calls, ElementsAre("panel create", "panel show"));

    changer.object().SetActive(false);
    calls.clear();
    changer.onShow = [&] { changer.object().SetActive(false); };
    changer.object().SetActive(true);
    EXPECT_THAT(calls, ElementsAre()) << "it never showed for the others";
}

struct Survivor : Component {
    void OnCreate() override { World::MakePersistent(object()); }
};

TEST_F(ObjectTest, WhatMovesAwayWhileItIsMadeShowsAsItsNewPlaceDoes) {
    Object& hidden = *root.NewChild("hidden");
    hidden.SetActive(false);
    auto service = Object::NewDetached("service");
    service->Add<Survivor>();
    hidden.AddChild(std::move(service));
    EXPECT_TRUE(World::Persistent().Find("service")->Showing());
}

struct Binder : Component {
    WeakRef<CallRecorder> field;
    void OnCreate() override { Bind(field, "Top/Gold"); }
};

TEST_F(ObjectTest, AMissingWidgetIsLogged) {
    const int before = LoggedErrors();
    EXPECT_FALSE(root.NewChild("screen")->Add<Binder>().field);
    EXPECT_EQ(LoggedErrors(), before + 1);
}

struct Popup : Component {
    int closed = 0;
    void Close() { ++closed; }
    void ClickRow(Object*) { object().Destroy(); }
    void Fail() { throw std::runtime_error("as it should"); }
};

TEST_F(ObjectTest, CallbacksKnowTheirOwner) {
    Popup& popup = root.NewChild("popup")->Add<Popup>();
    Popup& other = root.NewChild("other")->Add<Popup>();
    const Callback<> close(&popup, &Popup::Close);
    EXPECT_EQ(close, Callback<>(&popup, &Popup::Close));
    EXPECT_FALSE(close == Callback<>(&other, &Popup::Close));
    EXPECT_FALSE(close == Callback<>(&popup, &Popup::Fail));

    popup.object().SetActive(false);
    close();
    EXPECT_EQ(popup.closed, 1);

    const int before = LoggedErrors();
    Callback<>(&popup, &Popup::Fail)();
    EXPECT_EQ(LoggedErrors(), before + 1);

    Callback<Object*>(&popup, &Popup::ClickRow)(nullptr);
    EXPECT_FALSE(close);
    close();
    EXPECT_EQ(popup.closed, 1);
}
