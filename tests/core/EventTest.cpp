/*
 * Drives the event bus with small listener components that write their object's name and the event
 * type into one shared list. The order of that list shows when each handler ran, also for events
 * posted from inside a handler. The list is static, so it is emptied before each test, and the
 * world is reset after it. The last test leaves the bus aside and checks how event parameters
 * convert.
 */
#include "core/state/EventManager.h"
#include "engine/Log.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

static std::vector<std::pair<std::string, EVENT_TYPE>> calls; // by whom

struct Listener : Component {
    std::function<void()> then;

    void Listen(EVENT_TYPE type) { EventManager::Ins().AddListener(type, {this, &Listener::OnEvent}); }
    void OnEvent(EVENT_TYPE type, Component*, const Parameters&) {
        calls.emplace_back(object().name, type);
        // The exchange empties the member before the function runs, so an event that reaches this
        // listener again, even from inside that function, does not repeat it.
        if (then) std::exchange(then, {})();
    }
};

struct EventTest : testing::Test {
    void SetUp() override { calls.clear(); }
    void TearDown() override { World::Reset(); }
    Listener& NewListener(std::string name) { return World::Scene().NewChild(name)->Add<Listener>(); }
    void Post(EVENT_TYPE type) { ::Post(type, nullptr); }
};

TEST_F(EventTest, HandlersRunInOrderTogetherWithThoseRegisteredMeanwhile) {
    Listener &a = NewListener("a"), &b = NewListener("b");
    a.Listen(GET_GOLD);
    b.Listen(GET_GOLD);
    b.Listen(GET_GOLD);
    b.Listen(GET_DIA);
    // This runs within a's first call. The nested GET_DIA reaches b at once, before b's turn for
    // GET_GOLD; b registered twice and so is called twice; a's new registration comes last but
    // still within the same Post.
    a.then = [&] {
        a.Listen(GET_GOLD);
        Post(GET_DIA);
        Post(MAIL_REFRESH); // nobody listens
    };
    Post(GET_GOLD);
    EXPECT_THAT(calls, ElementsAre(Pair("a", GET_GOLD), Pair("b", GET_DIA), Pair("b", GET_GOLD),
                                   Pair("b", GET_GOLD), Pair("a", GET_GOLD)));
}

TEST_F(EventTest, HandlersRunForHiddenOwnersButNotForDestroyedOnes) {
    Listener &hidden = NewListener("hidden"), &gone = NewListener("gone"), &last = NewListener("last");
    hidden.Listen(GET_GOLD);
    gone.Listen(GET_GOLD);
    last.Listen(GET_GOLD);
    hidden.object().SetActive(false);
    // The object is destroyed after the Post has begun but before its turn, so the handler has to
    // be looked at when it is due, not when the event starts.
    hidden.then = [&] { gone.object().Destroy(); };
    Post(GET_GOLD);
    Post(GET_GOLD);
    EXPECT_THAT(calls, ElementsAre(Pair("hidden", GET_GOLD), Pair("last", GET_GOLD), Pair("hidden", GET_GOLD),
                                   Pair("last", GET_GOLD)));

    EventManager::Ins().RemoveEvent(GET_GOLD);
    Post(GET_GOLD);
    // The count stays at the four calls from before, as RemoveEvent dropped the handlers of both
    // remaining listeners.
    EXPECT_EQ(calls.size(), 4u);
}

TEST_F(EventTest, ANewSceneHasANewBus) {
    NewListener("old").Listen(GET_GOLD);
    World::MakePersistent(NewListener("kept").object());
    World::Find<Listener>()->Listen(GET_GOLD);
    // Registrations end with the old scene's bus, so an object that is kept across scenes has to
    // listen again.
    World::ClearScene();
    Post(GET_GOLD);
    EXPECT_THAT(calls, ElementsAre());
}

TEST_F(EventTest, ParametersReadAsWhatTheyHold) {
    const auto record = std::make_shared<std::string>("a record");
    Listener& component = NewListener("a");
    int called = 0;
    const Parameters params = {7,
                               BigInteger(8),
                               BigInteger::FromText("123456789012345678901"),
                               1.5f,
                               true,
                               "text",
                               record,
                               &component,
                               std::vector{record},
                               Callback<int>(&component, [&](int by) { called += by; }),
                               nullptr,
                               GET_DIA};
    EXPECT_EQ(params[0].Big(), 7);
    EXPECT_EQ(params[0].Float(), 7);
    EXPECT_EQ(params[1].Int(), 8);
    EXPECT_EQ(params[2].Big().Text(), "123456789012345678901");
    // A number too large for int throws instead of being cut down.
    EXPECT_THROW(params[2].Int(), std::exception);
    EXPECT_EQ(params[3].Float(), 1.5f);
    EXPECT_TRUE(params[4].Flag());
    EXPECT_EQ(params[5].Text(), "text");
    EXPECT_EQ(params[6].Record<std::string>(), record);
    EXPECT_EQ(params[7].Component<Listener>().Get(), &component);
    EXPECT_EQ(params[8].List<std::shared_ptr<std::string>>().size(), 1u);
    params[9].Callback<int>()(3);
    EXPECT_EQ(called, 3);
    // A null parameter reads as an empty record or component, whereas a record asked for as the
    // wrong type throws, as below.
    EXPECT_EQ(params[10].Record<std::string>(), nullptr);
    EXPECT_FALSE(params[10].Component<Listener>());
    EXPECT_EQ(params[11].Int(), GET_DIA);

    EXPECT_THROW(params[6].Int(), std::exception);
    EXPECT_THROW(params[6].Record<int>(), std::exception);
    // The twelve parameters have the indices 0 to 11, so 12 is the first one past the end.
    EXPECT_THROW(params[12], std::exception);
}
