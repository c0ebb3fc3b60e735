/*
 * Checks drawing from recorded items down to single pixels. Many tests fill a Canvas, turn it into
 * a Texture with renderPicture() and read colours back at points counted from the bottom left.
 * Others write small art files into a temporary folder and ask the frame cache for them by name,
 * or compare frames of a hidden window under SDL's dummy driver. The frame cache and the log
 * listener are shared by the whole process, so a test that needs a certain state sets it first,
 * and a listener is taken away before the text it writes to is gone.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/CutOut.h"
#include "engine/Director.h"
#include "engine/EffectLook.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Mirror.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/StandIns.h"
#include "engine/Text.h"

namespace {

constexpr Color4 kRed{255, 0, 0, 255}, kWhite{255, 255, 255, 255};

/// The colour of a picture at a point from the bottom left.
Color3 colorAt(const Texture& picture, int x, int y) {
    // Rows are stored from the top, so y is turned round: in a picture of 20 by 20 the point (3,
    // 3) is in row 16 and begins at byte (16 * 20 + 3) * 4 = 1292.
    const std::uint8_t* pixel =
        &picture.rgba()[(static_cast<std::size_t>(picture.height - 1 - y) * picture.width + x) * 4];
    return {pixel[0], pixel[1], pixel[2]};
}

/// A texture of single pixels, rows from the top.
std::shared_ptr<Texture> textureOf(int width, std::initializer_list<Color3> pixels) {
    // The height follows from the number of pixels, which has to be a multiple of the width: four
    // pixels at width 2 make two rows. All of them are opaque.
    std::vector<std::uint8_t> rgba;
    for (const Color3& c : pixels) rgba.insert(rgba.end(), {c.r, c.g, c.b, 255});
    return std::make_shared<Texture>(width, int(pixels.size()) / width, std::move(rgba));
}

constexpr Color3 R{255, 0, 0}, G{0, 255, 0}, B{0, 0, 255}, W{255, 255, 255}, K{0, 0, 0};

// A temporary folder that is deleted with the object, also when an ASSERT ends the test early. The
// process number keeps programs that run side by side apart, but two of these in one process share
// a path, so they must not live at the same time.
class Folder {
public:
    Folder() : path(std::filesystem::temp_directory_path() / ("drawing-test-" + std::to_string(::getpid()))) {
        std::filesystem::create_directories(path);
    }
    ~Folder() { std::filesystem::remove_all(path); }
    std::string operator/(const char* name) const { return (path / name).string(); }

    const std::filesystem::path path;
};

TEST(CanvasTest, LeavesOutWhatCannotBeSeen) {
    Canvas canvas({100, 100});
    // The one fill that is kept. The next begins at 100, just where the window ends, and the third
    // has an alpha of 0.
    canvas.fill({}, {10, 10, 20, 20}, kRed);
    canvas.fill({}, {100, 10, 20, 20}, kRed);
    canvas.fill({}, {10, 10, 20, 20}, {255, 0, 0, 0});
    canvas.fill({0, 1, -1, 0, 0, 0}, {10, 10, 20, 20}, kRed);  // turned out of the window
    EXPECT_EQ(canvas.items().size(), 1u);

    canvas.begin({100, 100});
    // Clips are cut with the ones around them: 0 to 50 and 40 to 90 leave 40 to 50, hence the area
    // of 10 by 10. Each popClip() brings back the clip before.
    canvas.pushClip({0, 0, 50, 50});
    canvas.pushClip({40, 40, 50, 50});
    EXPECT_EQ(canvas.items().back().area, (Rect{40, 40, 10, 10}));
    EXPECT_FALSE(canvas.isVisible({}, {60, 60, 5, 5}));
    canvas.popClip();
    EXPECT_TRUE(canvas.isVisible({}, {5, 5, 5, 5}));
    canvas.popClip();
    EXPECT_TRUE(canvas.isVisible({}, {60, 60, 5, 5}));
}

TEST(PictureTest, DrawsFromTheBottomLeftInsideOfClips) {
    Canvas canvas({20, 20});
    canvas.fill({}, {0, 0, 20, 20}, {0, 0, 0, 255});
    canvas.fill({}, {2, 2, 4, 4}, kRed);
    canvas.pushClip({10, 10, 5, 5});
    // Covers the window but is cut to 10 to 15 in both directions. White at 128 of 255 over black
    // gives about 128, and the check allows 2 for rounding.
    canvas.fill({}, {0, 0, 20, 20}, {255, 255, 255, 128});
    canvas.popClip();
    const auto picture = renderPicture(canvas);
    EXPECT_EQ(colorAt(*picture, 3, 3), R);
    EXPECT_EQ(colorAt(*picture, 7, 3), K);
    EXPECT_NEAR(colorAt(*picture, 12, 12).r, 128, 2);
    EXPECT_EQ(colorAt(*picture, 16, 16), K);
    EXPECT_EQ(renderPicture(canvas, 0.5f)->width, 10);
}

TEST(PictureTest, StretchesMirrorsTurnsAndGreysTextures) {
    // Red and green above, blue and white below. Stretched to 20 by 20 each pixel covers 10 by 10,
    // so the top left corner tells which one has landed there.
    const auto texture = textureOf(2, {R, G, B, W});
    const Rect whole{0, 0, 2, 2}, area{0, 0, 20, 20};
    Canvas canvas({20, 20});
    const auto corner = [&](auto draw) {
        canvas.begin({20, 20});
        draw();
        return colorAt(*renderPicture(canvas), 1, 18);  // top left
    };
    EXPECT_EQ(corner([&] { canvas.picture({}, area, *texture, whole, kWhite); }), R);
    // A source that starts at 2 with a width of -2 is read from right to left, which brings green
    // to the corner.
    EXPECT_EQ(corner([&] { canvas.picture({}, area, *texture, {2, 0, -2, 2}, kWhite); }), G);
    // Half a turn: (x, y) goes to (20 - x, 20 - y), and the white pixel from the bottom right
    // comes to the corner.
    EXPECT_EQ(corner([&] { canvas.picture({-1, 0, 0, -1, 20, 20}, area, *texture, whole, kWhite); }), W);
    // The colour is multiplied in: red times cyan leaves nothing, and white times blue in the next
    // check leaves blue.
    EXPECT_EQ(corner([&] { canvas.picture({}, area, *texture, whole, {0, 255, 255, 255}); }), K);
    EXPECT_EQ(corner([&] { canvas.picture({-1, 0, 0, -1, 20, 20}, area, *texture, whole, {0, 0, 255, 255}); }), B);
    // The range has room for the usual weight of red in a grey, 0.299 * 255 = 76, without asking
    // for that very number.
    const Color3 gray = corner([&] { canvas.picture({}, area, *texture, whole, kWhite, true); });
    EXPECT_TRUE(gray.r == gray.g && gray.g == gray.b && gray.r > 50 && gray.r < 100);
}

TEST(PictureTest, StretchedFrameKeepsItsBorders) {
    // A green middle in a red frame one pixel wide. The middle is stretched and the frame stays at
    // the edges, so both outermost columns are red. The check in the middle allows for some
    // blending of the two colours.
    const auto texture = textureOf(3, {R, R, R, R, G, R, R, R, R});
    Canvas canvas({30, 30});
    canvas.stretched({}, {0, 0, 30, 30}, *texture, {0, 0, 3, 3}, {1, 1, 1, 1}, kWhite);
    const auto picture = renderPicture(canvas);
    EXPECT_EQ(colorAt(*picture, 0, 15), R);
    EXPECT_EQ(colorAt(*picture, 29, 15), R);
    EXPECT_GT(colorAt(*picture, 15, 15).g, 230);
}

TEST(PictureTest, SurvivesAbsurdPlaces) {
    const auto texture = textureOf(1, {R});
    Canvas canvas({10, 10});
    const float huge = 1e30f, nan = std::nanf("");
    // 0 makes a transform that flattens the picture, and the others overflow or compare with
    // nothing. It is enough that the canvas still becomes a picture afterwards.
    for (float number : {0.0f, huge, -huge, nan}) {
        canvas.picture({number, 0, 0, 1, 0, 0}, {0, 0, 5, 5}, *texture, {0, 0, 1, 1}, kWhite);
        canvas.picture({1, number, 1, 1, 0, 0}, {0, 0, 5, 5}, *texture, {0, 0, 1, 1}, kWhite);
        canvas.fill({}, {number, 0, huge, 5}, kRed);
        canvas.pushClip({number, 0, number, 5});
        canvas.popClip();
    }
    EXPECT_NE(renderPicture(canvas), nullptr);
    EXPECT_FALSE(savePicture(canvas, "/no/such/folder/picture.png"));
}

TEST(CanvasTest, TurnsBackWhatAMirroredScreenShows) {
    // x goes to 100 - x, so the area from 10 to 20 is shown at 80 to 90. The points 81 and 88 lie
    // in its left and its right half.
    const Transform mirrored{-1, 0, 0, 1, 100, 0};
    const auto texture = textureOf(2, {R, G});
    Canvas canvas({100, 10});
    const auto colors = [&] {
        const auto picture = renderPicture(canvas);
        return std::pair(colorAt(*picture, 81, 5), colorAt(*picture, 88, 5));
    };
    canvas.begin({100, 10});
    canvas.picture(mirrored, {10, 0, 10, 10}, *texture, {0, 0, 2, 1}, kWhite);
    EXPECT_EQ(colors(), std::pair(G, R));
    canvas.begin({100, 10});
    // Told after begin() and before the picture is recorded. The picture stays at its mirrored
    // place, but its content reads the right way round again.
    mirror::turnBack(true);
    canvas.picture(mirrored, {10, 0, 10, 10}, *texture, {0, 0, 2, 1}, kWhite);
    EXPECT_EQ(colors(), std::pair(R, G));
}

TEST(LabelTest, LinesBeginWhereAMirroredScreenIsReadFrom) {
    constexpr int kWidth = 120, kHeight = 60;
    // Six wide letters and a single one: at this width the last letter is left alone on the second
    // line, so the side it stands on shows where lines begin.
    const auto label = Label::create("WWWWWW W", 20), hebrew = Label::create("ששששששש ש", 20);
    for (const auto& text : {label, hebrew}) {
        text->setAlignment(HAlign::Left);
        text->setDimensions({kWidth, 0});
        text->setAnchorPoint(0, 0);
    }
    const auto rich = RichText::create("WWWWWW W", 20, kWidth);
    rich->setAnchorPoint(0, 0);
    Canvas canvas({kWidth, kHeight});
    // Whether something stands in the left half of the second line, and in its right half.
    const auto halves = [&](const NodePtr& text, bool isMirrored) {
        const NodePtr screen = Node::create();
        screen->addChild(text);
        if (isMirrored) {
            // Mirrors the screen onto the same window, as x goes to 120 - x.
            screen->setScaleX(-1);
            screen->setPositionX(kWidth);
        }
        canvas.begin({kWidth, kHeight});
        mirror::turnBack(isMirrored);
        screen->visit(canvas, {});
        // Lets the next call put the same text into another screen. The first check is repeated
        // after the mirrored one to show that the text takes on no lasting change.
        text->removeFromParent();
        const auto picture = renderPicture(canvas);
        std::pair<bool, bool> found;
        for (int x = 0; x < kWidth; ++x) {
            // The lower half of the text's height is its second line.
            for (int y = 0; y < static_cast<int>(text->getContentSize().height) / 2; ++y)
                if (colorAt(*picture, x, y).r > 100) (x < kWidth / 2 ? found.first : found.second) = true;
        }
        return found;
    };
    for (const NodePtr& text : {NodePtr(label), NodePtr(hebrew), NodePtr(rich)}) {
        EXPECT_EQ(halves(text, false), std::pair(true, false));
        EXPECT_EQ(halves(text, true), std::pair(false, true));
        EXPECT_EQ(halves(text, false), std::pair(true, false));
    }
}

TEST(EffectTest, AGlowHasTheColourOfItsNode) {
    Canvas canvas({100, 100});
    drawEffect(canvas, {{}, {0, 128, 255, 255}}, "researching", 0, {50, 50});
    ASSERT_EQ(canvas.items().size(), 1u);
    // The alpha is left out of the comparison; only the node's colour has to arrive unchanged.
    const Color4 color = canvas.items()[0].color;
    EXPECT_EQ((Color3{color.r, color.g, color.b}), (Color3{0, 128, 255}));
}

TEST(StandInTest, PanelsLookLikeWhatTheyAreFor) {
    // Shapes are compared by address: each name in the list must bring a texture of its own, while
    // the last check wants one and the same texture for two names.
    const auto shapeOf = [](const char* name) { return standIns::lookOf(name, StandIn::Panel).shape; };
    std::set<const Texture*> shapes;
    for (const char* name : {"page_bg", "list_bg", "row_bg", "panel_bg", "slot_bg", "title_panel", "text_bg",
                             "dialog_panel", "tab", "tab_chosen"})
        EXPECT_TRUE(shapes.insert(shapeOf(name)).second) << name;
    EXPECT_EQ(shapeOf("hero_row_bg2.png"), shapeOf("list_item_bg.png"));
}

TEST(SpriteFrameTest, MissingArtIsToldByItsName) {
    SpriteFrameCache::getInstance().clear();
    const Folder empty;
    SpriteFrameCache::getInstance().setArtFolder(empty.path.string());
    // Where a word stands and ends matters: "bar_red" is a bar but "barrack.png" is not. Case
    // makes no difference, as "Btn_grey" shows, and "icon_kuang.png" is a panel although it begins
    // with "icon".
    const std::pair<const char*, StandIn> names[] = {
        {"btn_yellow.png", StandIn::Button},
        {"Btn_grey", StandIn::Button},
        {"shop_anniu2", StandIn::Button},
        {"bar_red", StandIn::Bar},
        {"huadongtiao1", StandIn::Bar},
        {"barrack.png", StandIn::Picture},
        {"popup_bg", StandIn::Panel},
        {"icon_kuang.png", StandIn::Panel},
        {"new_iconBg.png", StandIn::Panel},
        {"chapter_icon.png", StandIn::Icon},
        {"item_200021", StandIn::Icon},
        {"audio.png", StandIn::Picture},
        {"", StandIn::Picture},
    };
    for (const auto& [name, kind] : names) {
        const SpriteFramePtr frame = SpriteFrameCache::getInstance().get(name);
        EXPECT_EQ(frame->standIn, kind) << name;
        EXPECT_GT(frame->size.width, 0) << name;
        EXPECT_FALSE(SpriteFrameCache::getInstance().has(name)) << name;
    }
}

TEST(SpriteFrameTest, FindsFramesOfSheetsAndSinglePictures) {
    const Folder folder;
    Canvas canvas({8, 4});
    // The left half of the picture is red, the part that "left.png" names on the sheet.
    canvas.fill({}, {0, 0, 4, 4}, kRed);
    ASSERT_TRUE(savePicture(canvas, folder / "sheet.png"));
    // Only the first frame is usable: the second would reach from 6 to 10 in a picture 8 wide, the
    // third has two numbers instead of four and the last is no list. The sheet is still taken,
    // without those three.
    files::write(folder / "sheet.json", R"({"picture": "sheet.png", "frames": {
        "left.png": [0, 0, 4, 4], "outside.png": [6, 0, 4, 4], "odd.png": [1, 2], "worse.png": "x"}})");
    files::write(folder / "broken.json", "{\"picture\": 5");
    files::write(folder / "broken.png", "no picture");
    const std::string whole = files::read(folder / "sheet.png").value();
    // Begins as a proper picture and stops halfway, so the start of the file alone must not be
    // enough to accept it.
    files::write(folder / "cutOff.png", whole.substr(0, whole.size() / 2));

    std::vector<std::string> log;
    logging::setListener([&](std::string_view line) { log.emplace_back(line); });
    SpriteFrameCache& cache = SpriteFrameCache::getInstance();
    cache.setArtFolder(folder.path.string());
    EXPECT_TRUE(cache.addSheet(folder / "sheet.json"));
    EXPECT_FALSE(cache.addSheet(folder / "broken.json"));
    EXPECT_FALSE(cache.addSheet(folder / "missing.json"));
    // Fits one line each for the three bad frames, the broken sheet and the missing one. Counted
    // before the unreadable pictures are asked for below, as those might add lines.
    EXPECT_EQ(log.size(), 5u);
    EXPECT_TRUE(cache.has("left.png"));
    EXPECT_EQ(cache.get("left.png")->size, (Size{4, 4}));
    for (const char* name : {"outside.png", "odd.png", "worse.png", "broken", "cutOff"})
        EXPECT_FALSE(cache.has(name)) << name;
    // A single picture in the art folder is found without its ending and has the size of the whole
    // file, not of a frame.
    EXPECT_TRUE(cache.has("sheet"));
    EXPECT_EQ(cache.get("sheet")->size, (Size{8, 4}));
    cache.removeSheet(folder / "sheet.json");
    EXPECT_FALSE(cache.has("left.png"));

    std::filesystem::create_directories(folder.path / "art");
    cache.clear();
    // The picture now lies one level above the art folder, and neither a way up nor a full path
    // may lead to it.
    cache.setArtFolder(folder / "art");
    EXPECT_FALSE(cache.has("../sheet.png"));
    EXPECT_FALSE(cache.has(folder / "sheet.png"));
    // The cache outlives this test but the folder does not, so the cache lets go of both the
    // folder and what it found there.
    cache.setArtFolder("");
    cache.clear();
    logging::setListener({});
}

TEST(SpriteTest, SizesFollowTheFrameUntilSet) {
    auto sprite = Sprite::create(std::string_view("icon_a"));
    EXPECT_EQ(sprite->getContentSize(), sprite->getFrame()->size);
    EXPECT_EQ(Scale9Sprite::create("a_bg", {50, 20})->getContentSize(), (Size{50, 20}));
    EXPECT_EQ(Scale9Sprite::create("a_bg")->getContentSize(), SpriteFrameCache::getInstance().get("a_bg")->size);

    auto bar = ProgressBar::create("bar", {100, 10});
    // Cut to 0 to 100. The last pair has its own reason: every comparison with NaN is false, so a
    // plain check of both bounds would let it through.
    for (const auto& [given, kept] :
         std::initializer_list<std::pair<float, float>>{{40, 40}, {-3, 0}, {250, 100}, {std::nanf(""), 0}}) {
        bar->setPercentage(given);
        EXPECT_EQ(bar->getPercentage(), kept);
    }
}

TEST(SpriteTest, IsTurnedRoundWhenFlipped) {
    // Two pixels drawn 20 wide, so the point at 1 shows red, or green once the sprite is flipped.
    const auto sprite =
        Sprite::create(std::make_shared<SpriteFrame>(SpriteFrame{"two", textureOf(2, {R, G}), {0, 0, 2, 1}, {20, 10}}));
    sprite->setAnchorPoint(0, 0);
    for (const bool isFlipped : {false, true}) {
        sprite->setFlippedX(isFlipped);
        Canvas canvas({20, 10});
        sprite->visit(canvas, {});
        EXPECT_EQ(colorAt(*renderPicture(canvas), 1, 5), isFlipped ? G : R);
    }
}

TEST(SpriteTest, IsCutToAShape) {
    const SpriteFrame frame{"two", textureOf(2, {R, G, R, G}), {0, 0, 2, 2}, {20, 20}};
    // What a picture shows where nothing has been drawn.
    constexpr Color3 kEmpty{20, 14, 10};
    const auto left = [](SpriteFramePtr cut, int y) {
        const auto sprite = Sprite::create(std::move(cut));
        sprite->setPosition(10, 10);
        // Brings each cut to a width of 20, whatever its own size, so that the same points can be
        // asked.
        sprite->setScale(20 / sprite->getContentSize().width);
        Canvas canvas({20, 20});
        sprite->visit(canvas, {});
        return colorAt(*renderPicture(canvas), 1, y);
    };
    // The function is asked for places counted from the middle with y upwards, and its result is
    // how much of the picture stays there.
    const SpriteFramePtr upper = cutOut(frame, [](Vec2 place) { return place.y > 0 ? 1.0F : 0.0F; });
    EXPECT_EQ(left(upper, 18), R);
    EXPECT_EQ(left(upper, 1), kEmpty);
    // Art that is not there is cut, too.
    const SpriteFramePtr round = cutRound(*SpriteFrameCache::getInstance().get("head_icon"), 1000);
    // From the middle at (10, 10) the corner (1, 1) is 12.7 away and outside of a circle of radius
    // 10, while (1, 10) is 9 away and inside.
    EXPECT_EQ(left(round, 1), kEmpty);
    EXPECT_NE(left(round, 10), kEmpty);
}

TEST(WindowRendererTest, AFrameDrawnInPartLooksLikeAWholeOne) {
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    constexpr int kWidth = 200, kHeight = 100;
    SDL_Window* window = SDL_CreateWindow("", 0, 0, kWidth, kHeight, SDL_WINDOW_HIDDEN);
    {
        // The block around it makes sure that the renderer is gone before its window is destroyed.
        WindowRenderer renderer(window);
        ASSERT_TRUE(renderer.isReady());
        const auto text = TextImage::get("jÅgf", {.outlineSize = 5, .outline = {0, 0, 255, 255}});
        const auto show = [&](float clip, bool withText) {
            Canvas canvas({kWidth, kHeight});
            canvas.fill({}, {0, 0, kWidth, kHeight}, kWhite);
            // Outlines reach beyond the area of their text.
            if (withText) canvas.text({}, {100, 40, text->size.width, text->size.height}, *text, kRed);
            canvas.pushClip({clip, 0, 30, 30});
            canvas.fill({}, {0, 0, kWidth, 30}, kRed);
            canvas.popClip();
            // draw() gives true as long as it had something to draw, so the pixels are read once
            // the window has settled.
            while (renderer.draw(canvas)) {
            }
            std::vector<std::uint32_t> pixels(std::size_t{kWidth} * kHeight);
            SDL_RenderReadPixels(SDL_GetRenderer(window), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), kWidth * 4);
            return pixels;
        };
        // The first round takes the text away and leaves the clip alone, so the outline has to
        // vanish as well. The second round only moves the clip from 0 to 60. Each time the result
        // must match the same canvas drawn after forgetFrame().
        auto before = show(0, true);
        for (const float clip : {0.0f, 60.0f}) {
            const auto part = show(clip, false);
            EXPECT_NE(part, before);
            renderer.forgetFrame();
            EXPECT_EQ(show(clip, false), part) << clip;
            before = part;
        }
    }
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST(WindowRendererTest, FitsTheSceneIntoTheWindow) {
    SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 400, 200, SDL_WINDOW_HIDDEN);
    {
        WindowRenderer renderer(window);
        ASSERT_TRUE(renderer.isReady());
        Canvas canvas({100, 100});
        canvas.fill({}, {0, 0, 100, 100}, kRed);
        const auto text = TextImage::get("Text", {});
        canvas.text({}, {0, 0, text->size.width, text->size.height}, *text, kWhite);
        // Needed before toPoints(), because the renderer is told the size of the scene by the
        // canvas.
        renderer.draw(canvas);
        // Twice as large, with 100 pixels free on the left and on the right.
        EXPECT_EQ(renderer.toPoints(100, 0), (Vec2{0, 100}));
        // (300 - 100) / 2 = 100 across. Window rows count downwards and points upwards, so row 200
        // becomes 100 - 200 / 2 = 0.
        EXPECT_EQ(renderer.toPoints(300, 200), (Vec2{100, 0}));
        EXPECT_EQ(renderer.toPoints(200, 100), (Vec2{50, 50}));
        // What the window shows is not drawn again.
        while (renderer.draw(canvas)) {
        }
        renderer.forgetFrame();
        EXPECT_TRUE(renderer.draw(canvas));
        while (renderer.draw(canvas)) {
        }
        // One more item makes the canvas differ from what is shown, even though it paints red on
        // red.
        canvas.fill({}, {0, 0, 1, 1}, kRed);
        EXPECT_TRUE(renderer.draw(canvas));
        // Now the width decides: the scene keeps a scale of 1 with 100 pixels free above and
        // below, so row 100 is its upper edge.
        SDL_SetWindowSize(window, 100, 300);
        EXPECT_TRUE(renderer.draw(canvas));
        EXPECT_EQ(renderer.toPoints(0, 100), (Vec2{0, 100}));
    }
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST(TextureTest, RefusesPicturesThatNoMemoryHolds) {
    const std::string path = ::testing::TempDir() + "huge" + std::to_string(::getpid()) + ".png";
    // The head of a picture of 60,000 by 60,000.
    const std::string head("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\xea\x60\0\0\xea\x60\x08\x06\0\0\0", 29);
    // 60,000 is ea60 in hex. At four bytes a pixel the picture would take 60,000 * 60,000 * 4
    // bytes, 14.4 GB, so it has to be refused by its head alone. The length of 29 is given because
    // the text holds zero bytes, at which it would otherwise end.
    ASSERT_TRUE(files::write(path, head));
    std::string log;
    logging::setListener([&](std::string_view line) { log += line; });
    EXPECT_EQ(TextureCache::getInstance().load(path), nullptr);
    logging::setListener(nullptr);
    EXPECT_NE(log.find("too large"), std::string::npos) << log;
    std::filesystem::remove(path);
}

}  // namespace
