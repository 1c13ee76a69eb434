#include "engine/motion/Particles.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/World.h"

#include "TempFolder.h"
#include <fstream>
#include <gmock/gmock.h>

struct ParticlesTest : testing::Test {
    Object& effect = *World::Scene().NewChild("effect");

    ParticlesTest() {
        const TempFolder folder;
        std::ofstream(folder.path / "particles.xml")
            << "<particles>"
               "<kind name='Still' sprite='dot' burst='1' life='10' size='10'/>"
               "<kind name='Stream' sprite='dot' burst='1' rate='100' duration='1' life='1' size='10'/>"
               "<kind name='Aimed' sprite='dot' burst='3' life='1' size='10' at='1 0' radial='-1'/>"
               "</particles>";
        ParticleKind::Load(folder.path);
        effect.SetPosition({100, 0});
    }
    ~ParticlesTest() override { World::Reset(); }

    Particles& Add(std::string kind, bool manual = false) {
        auto object = Object::NewDetached(kind);
        Particles& particles = object->Add<Particles>();
        FieldList fields;
        particles.Fields(fields);
        for (const Field& field : fields.fields) {
            if (field.name == "kind") *std::get<std::string*>(field.value) = kind;
            if (field.name == "manual") *std::get<bool*>(field.value) = manual;
        }
        effect.AddChild(std::move(object));
        return particles;
    }
    static void Pass(double seconds) {
        World::StartComponents();
        Clock::Advance(seconds);
        World::CallEveryFrame();
    }
};

TEST_F(ParticlesTest, AnAimedBurstFliesFromItsStartToTheMiddleAndEnds) {
    Particles& particles = Add("Aimed");
    particles.SetShape({200, 200}, 90);
    particles.SetRadialSpeed(200);
    particles.Play();
    EXPECT_NEAR(particles.Bounds().Centre().y, 200, 0.1);
    Pass(0.5);
    EXPECT_NEAR(particles.Bounds().Centre().y, 100, 0.1);
    Pass(0.49);
    EXPECT_NEAR(particles.Bounds().Centre().y, 2, 0.1);
    Pass(0.1);
    Pass(0.1);
    EXPECT_EQ(particles.Bounds(), Rect());

    const uint64_t looks = World::LooksVersion();
    Pass(1);
    EXPECT_EQ(World::LooksVersion(), looks); // a screen without particles rests
}

TEST_F(ParticlesTest, HidingEndsThemAndHiddenOnesDoNotBegin) {
    Particles& particles = Add("Stream", true);
    for (const bool playsHidden : {false, true}) {
        if (!playsHidden) particles.Play();
        Pass(0.1);
        EXPECT_EQ(particles.Bounds() == Rect(), playsHidden);
        effect.SetActive(false);
        if (playsHidden) particles.Play();
        effect.SetActive(true);
        Pass(0.1);
        EXPECT_EQ(particles.Bounds(), Rect());
    }
}

TEST_F(ParticlesTest, TheyStayWithTheSpaceTheyAreGiven) {
    Particles& own = Add("Still");
    Particles& grounded = Add("Still");
    Object& ground = *World::Scene().NewChild("ground");
    ground.SetScale(2);
    grounded.SetSpace(&ground);
    grounded.Play();
    EXPECT_EQ(grounded.Bounds().Centre(), (Vec2{100, 0}));
    effect.SetPosition({300, 0});
    ground.SetPosition({-50, 0});
    EXPECT_EQ(own.Bounds().Centre(), (Vec2{300, 0}));
    EXPECT_EQ(grounded.Bounds().Centre(), (Vec2{50, 0}));
    ground.Destroy(); // falls back to its own
    EXPECT_EQ(grounded.Bounds().Centre().y, 0);
}
