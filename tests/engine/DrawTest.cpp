#include "ReadPng.h"
#include "TempFolder.h"
#include "engine/Log.h"
#include "engine/art/Atlas.h"
#include "engine/art/Figures.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Text.h"
#include "engine/draw/TexturePages.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <pugixml.hpp>
#include <random>
#include <set>
#include <sstream>

namespace {

const std::string Art = SOURCE_DIR "/content/art";

/// The picture that a canvas shows, read by canvas units.
class Screenshot {
public:
    explicit Screenshot(Canvas& canvas)
        : visible_(canvas.VisibleArea()) {
        const std::string file =
            std::filesystem::temp_directory_path() / ("shot" + std::to_string(getpid()) + ".png");
        canvas.SaveScreenshot(file);
        pixels_ = ReadPng(file);
        std::filesystem::remove(file);
    }

    uint32_t At(Vec2 place) const {
        const int x = int((place.x - visible_.left) / visible_.Width() * float(pixels_->w));
        const int y = int((visible_.top - place.y) / visible_.Height() * float(pixels_->h));
        return RowOf(pixels_, y)[x] & 0xffffff;
    }
    std::string Hue(Vec2 place) const {
        const uint32_t color = At(place);
        const int r = color >> 16, g = color >> 8 & 255, b = color & 255;
        return color == 0 ? "none" : r > std::max(g, b) ? "red" : g > b ? "green" : "blue";
    }

private:
    Rect visible_;
    Surface pixels_;
};

std::vector<Quad> QuadsOf(const std::string& sprite, const Rect& area, const PictureStyle& style = {}) {
    std::vector<Quad> quads;
    AddPicture(quads, Atlas::Common().Get(sprite), area, style);
    return quads;
}

Rect Extent(std::span<const Quad> quads) {
    Rect extent{INFINITY, INFINITY, -INFINITY, -INFINITY};
    for (const Quad& quad : quads)
        for (const Vertex& c : quad.corners) extent = extent.Including({c.at.x, c.at.y, c.at.x, c.at.y});
    return extent;
}

struct DrawTest : testing::Test {
    Canvas canvas{Canvas::Kind::Offscreen, 540, 960};
    DrawTest() { Atlas::Load(Art); }
};

} // namespace

TEST(CanvasTest, ShowsTheWholeCanvasInAnyWindow) {
    struct Case {
        int width, height;
        Vec2 visible, lowerRight;
    };
    for (const Case& c :
         {Case{540, 960, {1080, 1920}, {540, -960}}, Case{960, 960, {1920, 1920}, {960, -960}},
          Case{540, 1200, {1080, 2400}, {540, -1200}}}) {
        const Canvas canvas(Canvas::Kind::Offscreen, c.width, c.height);
        EXPECT_EQ(canvas.VisibleArea().Size(), c.visible);
        EXPECT_EQ(canvas.FromWindow(float(c.width), float(c.height)), c.lowerRight);
        EXPECT_EQ(canvas.FromWindow(float(c.width) / 2, float(c.height) / 2), Vec2());
    }
}

TEST_F(DrawTest, DrawsWhereItIsToldAndOnlyInsideTheClip) {
    canvas.Begin(Color::Hex(0x000000));
    const auto quads = QuadsOf("white", {-100, -100, 100, 100});
    canvas.Draw(quads, {1, 0, 0, 1, 200, 300}, Color::Hex(0xff0000));
    canvas.Draw(quads, {2, 0, 0, 2, 0, -400}, Color::Hex(0xffffff, 0.5f));
    canvas.Clip(Rect{-400, 0, -300, 100});
    canvas.Draw(quads, {1, 0, 0, 1, -300, 0});
    canvas.Clip({});
    const Screenshot shot(canvas);
    EXPECT_EQ(shot.At({200, 300}), 0xff0000u);
    EXPECT_EQ(shot.At({290, 390}), 0xff0000u);
    EXPECT_EQ(shot.At({310, 300}), 0u);
    EXPECT_NEAR(shot.At({190, -590}) & 255, 128, 2);
    EXPECT_EQ(shot.At({-350, 50}), 0xffffffu);
    EXPECT_EQ(shot.At({-250, 50}), 0u);
    EXPECT_EQ(shot.At({-350, -50}), 0u);
}

TEST_F(DrawTest, TurnedAndMirroredPicturesLookLikeUprightOnes) {
    const auto difference = [](uint32_t a, uint32_t b) {
        int largest = 0;
        for (int shift : {0, 8, 16})
            largest = std::max(largest, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
        return largest;
    };
    for (const char* name : {"frame", "btn_head_on_C", "pill", "710101"})
        for (const Color tint : {Color{}, Color::Hex(0xff8040, 0.5f)}) {
            const auto draw = [&](const Transform& place) {
                canvas.Begin(Color::Hex(0x304050));
                canvas.Draw(QuadsOf(name, {-160, -60, 160, 60}), place, tint);
                return Screenshot(canvas);
            };
            const Screenshot upright = draw({});
            for (const Transform& turn :
                 {Transform{0, 1, -1, 0}, {0, -1, 1, 0}, {-1, 0, 0, -1}, {-1, 0, 0, 1}, {0, 1, 1, 0}}) {
                const Screenshot turned = draw(turn);
                for (float y = -81; y < 82; y += 2)
                    for (float x = -181; x < 182; x += 2)
                        ASSERT_LE(difference(upright.At({x, y}), turned.At(turn * Vec2{x, y})), 5)
                            << name << " at " << x << " " << y << ", turned by " << turn.a << " " << turn.b;
            }
        }
}

/// The sanitizers notice what reads or paints outside of a page or of the picture.
TEST_F(DrawTest, AnyQuadStaysInsideItsClip) {
    std::mt19937 random(1);
    const auto any = [&](float from, float to) {
        return std::uniform_real_distribution<float>(from, to)(random);
    };
    canvas.Begin(Color::Hex(0x000000));
    canvas.Clip(Rect{-540, -960, 0, 960});
    for (int i = 0; i < 3000; ++i) {
        const float size = std::pow(10.f, any(-4, 5));
        const auto quads = QuadsOf(i % 2 ? "frame" : "white", Rect::Around({}, {any(0, 300), any(0, 300)}));
        const Transform place{any(-size, size),       i % 3 ? any(-size, size) : 0,
                              i % 3 ? any(-1, 1) : 0, any(-1, 1),
                              any(-800, 800),         any(-1200, 1200)};
        canvas.Draw(quads, place, {any(0, 1), any(0, 1), any(0, 1), any(0, 1)});
    }
    const Screenshot shot(canvas);
    for (float y = -959; y < 960; y += 2) {
        EXPECT_NE(shot.At({-1, y}), 0u) << y;
        EXPECT_EQ(shot.At({1, y}), 0u) << y;
    }
}

TEST_F(DrawTest, OnlyWhatAPanelHidesIsLeftOut) {
    struct Case {
        const char* what;
        Vec2 piece; // its middle; it's 8 units wide
        bool shows;
        const char* panel = "paper"; // 800 units wide
        Transform place{};
        Color tint{};
        std::optional<Rect> clip{};
    };
    const Rect lowerHalf{-540, -960, 540, 0};
    const Transform rotated{0.8f, 0.6f, -0.6f, 0.8f, 0, 0}, larger{1.1f, 0, 0, 1.1f, 0, 0};
    for (const Case& c : {Case{"behind it", {0, 0}, false},
                          {"near its edge", {0, 390}, false},
                          {"peeking out above", {0, 402}, true},
                          {"peeking out below", {0, -402}, true},
                          {"peeking out beside", {402, 0}, true},
                          {"in a round corner", {-396, 386}, true, "frame"},
                          {"in the shadow above", {0, 408}, true, "frame"},
                          {"in the shadow below", {0, -408}, true, "frame"},
                          {"above a larger one", {0, 442}, true, "paper", larger},
                          {"beside a rotated one", {520, 0}, true, "paper", rotated},
                          {"behind a translucent picture", {0, 0}, true, "dim"},
                          {"behind a fading panel", {0, 0}, true, "paper", {}, {1, 1, 1, 0.9f}},
                          {"behind a clipped panel", {0, -50}, false, "paper", {}, {}, lowerHalf},
                          {"above the clip", {0, 2}, true, "paper", {}, {}, lowerHalf}}) {
        const auto drawPiece = [&](Color color) {
            canvas.Begin();
            canvas.Draw(QuadsOf("white", Rect::Around(c.piece, {8, 8})), {}, color);
        };
        const auto paint = [&](Color color) {
            drawPiece(color);
            canvas.Clip(c.clip);
            canvas.Draw(QuadsOf(c.panel, {-400, -400, 400, 400}), c.place, c.tint);
            return canvas.Present();
        };
        paint(Color::Hex(0xff0000));
        const uint32_t before = Screenshot(canvas).At(c.piece);
        EXPECT_EQ(paint(Color::Hex(0x00ff00)) > 0, c.shows) << c.what;
        EXPECT_EQ(Screenshot(canvas).At(c.piece) != before, c.shows) << c.what;
        drawPiece(Color::Hex(0x00ff00));
        EXPECT_EQ(Screenshot(canvas).Hue(c.piece), "green") << c.what << ", when the panel has gone";
    }
}

TEST_F(DrawTest, NoPartOfARoundEndedBoxIsStretchedFromNothing) {
    for (float height = 60; height < 68; height += 0.25f) {
        for (const Quad& quad : QuadsOf("pill", {-200, 0, 200, height})) {
            const Vertex low = quad.corners[0], high = quad.corners[2];
            if (high.at.y - low.at.y > 0.1f) EXPECT_GT(std::abs(high.uv.y - low.uv.y), 1e-5f) << height;
        }
    }
}

TEST_F(DrawTest, NoSliceOfOneTexelIsLost) {
    const Surface red = MakeSurface(400, 400);
    SDL_FillRect(red.get(), nullptr, 0xffff0000);
    const TextureRegion region = TexturePages::Add(red);
    const float texel = (region.uv.bottom - region.uv.top) / 400;
    std::vector<Quad> quads;
    for (int i = 0; i < 400; ++i) {
        const float uv = region.uv.top + float(i) * texel, top = 800 - float(i) * 4;
        const TextureRegion slice{region.page, {region.uv.left, uv + texel, region.uv.right, uv}};
        AddQuad(quads, slice, {-100, top - 4, 100, top}, {255, 255, 255, 255}, {255, 255, 255, 255});
    }
    canvas.Begin();
    canvas.Draw(quads);
    const Screenshot shot(canvas);
    for (float y = 799; y > -800; y -= 4) EXPECT_EQ(shot.At({0, y}), 0xff0000u) << y;
}

TEST_F(DrawTest, ABarsFillingStaysInsideItsRoundEnd) {
    const Rect area{-200, -20, 200, 20};
    const auto fill = [&](float amount) {
        canvas.Begin(Color::Hex(0x000000));
        canvas.Draw(QuadsOf("bar_hp", area, {.fill = PictureStyle::Fill::Right, .amount = amount}));
        return Screenshot(canvas);
    };
    const Screenshot full = fill(1);
    for (float amount : {0.02f, 0.05f, 0.09f, 0.3f}) {
        const Screenshot shot = fill(amount);
        EXPECT_EQ(shot.Hue({-200 + 200 * amount, 0}), "red") << amount;
        for (float y = -19; y < 20; y += 2)
            for (float x = -199; x < -160; x += 2)
                if (full.At({x, y}) == 0)
                    EXPECT_LT(shot.At({x, y}) >> 16, 8u) << amount << " at " << x << " " << y;
    }
}

TEST_F(DrawTest, OldQuadsAreHarmlessAfterTheWindowChanged) {
    const auto old = QuadsOf("frame", {-500, -500, 500, 500});
    const int revision = TexturePages::Revision();
    Canvas other(Canvas::Kind::Offscreen, 270, 480);
    EXPECT_NE(TexturePages::Revision(), revision);
    other.Begin();
    other.Draw(old);
    other.Draw(QuadsOf("white", {-10, -10, 10, 10}));
    EXPECT_EQ(Screenshot(other).At({}), 0xffffffu);
}

TEST_F(DrawTest, BracketsColourTheText) {
    struct Case {
        const char* text;
        std::vector<uint32_t> colors; // of each letter shown
    };
    const uint32_t w = 0xffffff, r = 0xff0000, b = 0x0000ff;
    for (const Case& c : {Case{"a[ff0000]b[-]c", {w, r, w}}, Case{"[FF0000]a[0000ff]b[-]c", {r, b, r}},
                          Case{"[ff0000]a", {r}}, Case{"[-]a[-]", {w}}, Case{"[3/6]", {w, w, w, w, w}},
                          Case{"[ff00]", {w, w, w, w, w, w}}, Case{"[ff000g]", std::vector<uint32_t>(8, w)},
                          Case{"[-ff000]", std::vector<uint32_t>(8, w)},
                          Case{"[ff0000", std::vector<uint32_t>(7, w)}, Case{"", {}}}) {
        TextLayout layout;
        layout.Set(c.text, {});
        std::vector<uint32_t> colors;
        for (const Quad& quad : layout.Quads()) {
            const SDL_Color color = quad.corners[0].color;
            colors.push_back(uint32_t(color.r) << 16 | uint32_t(color.g) << 8 | color.b);
        }
        EXPECT_EQ(colors, c.colors) << c.text;
    }
}

TEST_F(DrawTest, TextBreaksWhereItsLanguageAllows) {
    const float em = 40; // ideographs are as wide as they are high
    struct Case {
        const char* text;
        float width;
        int lines;
        size_t second; // the byte that the second line begins with
    };
    for (const Case& c :
         {Case{"one two", 0, 1, 0}, Case{"one\ntwo", 0, 2, 4}, Case{"aaaa bbbb", 3 * em, 2, 5},
          Case{"強化攻撃", 2.1f * em, 2, 6}, Case{"強化。攻撃", 3.1f * em, 2, 9},
          Case{"가나 다라", 3.1f * em, 2, 7}, Case{"mmmmmmmm", 3 * em, 3, 3}, Case{"aa  ", 2 * em, 1, 0},
          // A last line of one word or letter gets more from the line before.
          Case{"mmmm mmmm in 30 s", 11.2f * em, 2, 10}, Case{"強化攻撃強化攻撃強。", 8.1f * em, 2, 18},
          Case{"가 나나나나나나 다", 7.2f * em, 2, 23},
          // Words stay whole where no blank shows their ends: 始めますか, プレイヤーレベルで, 金币.
          Case{"この石を使って始めますか？", 11.1f * em, 2, 21},
          Case{"この場所ではこの石を強化していきます。", 12.1f * em, 2, 30},
          Case{"この石はプレイヤーレベルで変わります。", 9.1f * em, 3, 12},
          Case{"击败怪物可获得金币和经验。", 8.1f * em, 2, 21},
          Case{"公会讨伐最终暴击伤害", 8.6f * em, 2, 24}, Case{"可以获得灵药。", 6.1f * em, 2, 6},
          Case{"ゴーレムを倒しましょう。", 7.1f * em, 2, 15}, Case{"右のボタンで再挑戦", 8.1f * em, 2, 18},
          Case{"仲間のレベル10で", 6.5f * em, 2, 9}}) {
        TextLayout layout;
        layout.Set(c.text, {.size = em, .width = c.width}, {0, 1});
        EXPECT_EQ(layout.Lines(), c.lines) << c.text;
        if (c.width > 0) EXPECT_LE(layout.Size().x, c.width) << c.text;
        if (c.lines < 2) continue;
        EXPECT_LT(layout.Caret(c.second).y, 0) << c.text;
        EXPECT_EQ(layout.Caret(c.second - 1).y, 0) << c.text;
    }
}

TEST_F(DrawTest, BrokenTextIsShownAsFarAsItGoes) {
    for (const std::string text : {"\xff", "a\xe5", "\xed\xa0\x80", "\xf4\x90\x80\x80", "\xc0\x80", "a\0b"}) {
        TextLayout layout;
        layout.Set(text, {});
        EXPECT_GT(layout.Quads().size(), 0u);
    }
}

TEST_F(DrawTest, NamesAreLookedUpAndNeverFail) {
    EXPECT_FALSE(Atlas::Common().Get(""));
    EXPECT_FALSE(Atlas::Find("No/SuchAtlas"));
    for (const char* name : {"no_such_sprite", "../../../etc/passwd", "한국어"}) {
        EXPECT_TRUE(Atlas::Common().Get(name).isNameTile);
        EXPECT_EQ(QuadsOf(name, {0, 0, 100, 100}).size(), 1u) << name;
    }
    const Atlas plain = *Atlas::Find("Card_M/111001_MAtlas");
    const Atlas linked = *Atlas::Find("Card_M_L/111001_MAtlas");
    EXPECT_NE(plain.Get("111001_M").sprite, linked.Get("111001_M").sprite);
    EXPECT_EQ(linked.Get("frame").sprite, Atlas::Common().Get("frame").sprite);
}

TEST_F(DrawTest, BarsFillFromNothingToAll) {
    using Fill = PictureStyle::Fill;
    const Rect area{0, 0, 200, 20};
    EXPECT_EQ(Extent(QuadsOf("bar_hp", area, {.fill = Fill::Right, .amount = 0.25f})), (Rect{0, 0, 50, 20}));
    EXPECT_EQ(Extent(QuadsOf("bar_hp", area, {.fill = Fill::Up, .amount = 0.25f})), (Rect{0, 0, 200, 5}));
    EXPECT_EQ(Extent(QuadsOf("710101", area, {.fill = Fill::Left, .amount = 0.25f})),
              (Rect{150, 0, 200, 20}));
    EXPECT_EQ(Extent(QuadsOf("bar_hp", area, {.fill = Fill::Right, .amount = 7})), area);
    for (const float nothing : {0.f, -1.f, NAN})
        EXPECT_TRUE(QuadsOf("bar_hp", area, {.fill = Fill::Right, .amount = nothing}).empty());
}

TEST(ArtTest, ABrokenFileLeavesTheOthers) {
    const auto folder = std::filesystem::temp_directory_path() / ("art" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "a.xml") << "<art><sprite name='whole' size='7 8'/></art>";
    std::ofstream(folder / "b.xml") << "<art><sprite name='broken'";
    const int errors = LoggedErrors();
    Atlas::Load(folder);
    EXPECT_EQ(LoggedErrors(), errors + 1);
    EXPECT_EQ(Atlas::Common().Get("whole").size, (Vec2{7, 8}));
    std::filesystem::remove_all(folder);
    Atlas::Load(Art);
}

TEST_F(DrawTest, FiguresAndPicturesStandInASprite) {
    const TempFolder folder;
    std::ofstream(folder.path / "a.xml") << R"(<art><sprite name="scene" size="200">
        <picture paint="#00ff00" size="200 100" at="0 -50" outline="0"/>
        <figure name="100001" at="20 -90" size=".2" flip="yes" color="#ff0000" weapon="🟦"/>
        <picture paint="#00ff00" size="20 20" at="20 -90" outline="0"/></sprite></art>)";
    Atlas::Load(folder.path);
    Figures::Load(SOURCE_DIR "/content");
    canvas.Begin(Color::Hex(0x000000));
    canvas.Draw(QuadsOf("scene", {-100, -100, 100, 100}));
    Atlas::Load(Art);

    const Screenshot shot(canvas);
    EXPECT_EQ(shot.Hue({-80, 50}), "none");
    EXPECT_EQ(shot.Hue({80, -50}), "green");
    EXPECT_EQ(shot.Hue({20, -45}), "red");   // its body, before the ground
    EXPECT_EQ(shot.Hue({-10, -45}), "blue"); // in its hand, on the left
    EXPECT_EQ(shot.Hue({20, -85}), "green"); // before its feet
}

TEST_F(DrawTest, ABoxFramesALandscape) {
    const TempFolder folder;
    std::ofstream(folder.path / "a.xml") << R"(<art>
        <scenery name="land" sky="#0000ff" light="#0000ff" far="hills #0000ff" near="hills #0000ff"/>
        <box name="frame" corner="60" border="10 #ff0000"/>
        <sprite name="land" scenery="back" box="frame" size="200"/></art>)";
    Atlas::Load(folder.path);
    canvas.Begin(Color::Hex(0x000000));
    canvas.Draw(QuadsOf("land", {-100, -100, 100, 100}));
    Atlas::Load(Art);

    const Screenshot shot(canvas);
    EXPECT_EQ(shot.Hue({-90, 90}), "none");
    EXPECT_EQ(shot.Hue({-95, 0}), "red");
    EXPECT_EQ(shot.Hue({0, 0}), "blue");
}

/// A mistyped box, or an emoji that the font lacks, would otherwise only show as a hole in some screen.
TEST(ArtTest, AllThatTheListNamesExists) {
    Figures::Load(SOURCE_DIR "/content");
    std::set<std::string> boxes;
    std::vector<pugi::xml_document> files;
    for (const auto& file : std::filesystem::directory_iterator(Art)) {
        if (file.path().extension() != ".xml") continue;
        ASSERT_TRUE(files.emplace_back().load_file(file.path().c_str())) << file.path();
        for (const auto& box : files.back().select_nodes("//box"))
            boxes.insert(box.node().attribute("name").value());
    }
    for (const auto& file : files) {
        for (const auto& found : file.select_nodes("//@box"))
            EXPECT_TRUE(boxes.contains(found.attribute().value())) << found.attribute().value();
        for (const auto& found : file.select_nodes("//@emoji | //@badge | //@weapon | //@paint")) {
            std::istringstream words(found.attribute().value());
            for (std::string word; words >> word;) {
                if (uint8_t(word[0]) < 0x80) continue; // a number, or a list elsewhere
                const Surface drawn = Fonts::RenderEmoji(word.c_str());
                ASSERT_TRUE(drawn);
                EXPECT_LE(drawn->w, 140) << word << " is no single picture";
            }
        }
        for (const auto& found : file.select_nodes("//sprite/figure")) {
            const std::string name = found.node().attribute("name").value();
            std::istringstream pose(found.node().attribute("pose").as_string("Idle"));
            std::string animation;
            pose >> animation;
            EXPECT_TRUE(Figures::Get(name).Find(animation)) << name << " " << animation;
        }
    }
}
