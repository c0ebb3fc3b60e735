/*
 * Measures and draws texts, then tests the nodes built on them, and particles and skeletons
 * besides. Plain texts are laid out by TextImage::get() for their size and rasterized for their
 * ink; labels are drawn on a Canvas to see where they land. Most expected sizes are multiples of
 * another measured size, not fixed numbers. What moves or is touched runs as the Director's scene
 * and advances by explicit steps. That scene is shared by all tests, so those that set it clear it
 * at their end.
 */
#include "engine/Text.h"

#include <gtest/gtest.h>

#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

namespace {

Size sizeOf(std::string_view text, TextStyle style = {}) { return TextImage::get(text, style)->size; }

// A width of 0, the default used for plain measuring, means that lines are not wrapped.
TextStyle wrappedAt(float width) {
    TextStyle style;
    style.width = width;
    return style;
}

/// Columns of a drawn text that hold any ink, from its left edge.
std::vector<bool> inkOf(std::string_view text) {
    const TextPixels pixels = rasterize(*TextImage::get(text, {}), 1);
    std::vector<bool> columns;
    // Starts behind the margin, so column 0 of the result is the left edge of the text.
    for (int x = pixels.margin; x < pixels.letters->width; ++x) {
        // Looks at the alpha byte, the last of a pixel's four: at x 2, y 1 of an image 10 wide it
        // is byte (10 + 2) * 4 + 3 = 51. Faint edges of 60 and less are not ink, so that they
        // don't join neighbouring letters.
        bool ink = false;
        for (int y = 0; y < pixels.letters->height; ++y)
            ink = ink || pixels.letters->rgba()[(std::size_t(y) * pixels.letters->width + x) * 4 + 3] > 60;
        columns.push_back(ink);
    }
    return columns;
}

/// Widths of the letters, or joined groups of them, from left to right.
std::vector<int> letterWidths(std::string_view text) {
    std::vector<int> widths;
    bool before = false;
    for (const bool ink : inkOf(text)) {
        // Ink after a blank column opens a new group, so columns 0 1 1 0 1 give the widths 2 and
        // 1. The first ink always opens one, which makes back() valid below.
        if (ink && !before) widths.push_back(0);
        if (ink) ++widths.back();
        before = ink;
    }
    return widths;
}

TEST(TextTest, LineBreaksAndWrapping) {
    const float line = sizeOf("x").height;
    // Counts lines by height, in units of one line holding an x.
    const auto lines = [&](std::string_view text, float width = 0) {
        return std::lround(sizeOf(text, wrappedAt(width)).height / line);
    };
    EXPECT_EQ(lines(""), 1);
    // The line break at the end opens a third, empty line, just as an empty text still has the
    // height of one.
    EXPECT_EQ(lines("one\ntwo\n"), 3);
    EXPECT_EQ(lines("one two three"), 1);

    const float two = sizeOf("one two").width;
    EXPECT_EQ(lines("one two", two), 1) << "a text fits into its own width";
    EXPECT_EQ(lines("one two three", two), 2);
    // One point is allowed for rounding.
    EXPECT_LE(sizeOf("one two three", wrappedAt(two)).width, two + 1);
    // A word that no line can hold is cut; blanks at a line's end take no room.
    EXPECT_GE(lines("Donaudampfschifffahrt", 80), 3);
    EXPECT_EQ(lines("one two      three", two), 2);
    // Written without blanks, and no line starts with a full stop.
    const float four = sizeOf("你好世界").width;
    EXPECT_EQ(lines("你好世界你好世界", four), 2);
    // Four characters fit, but then the full stop would start the second line. The character
    // before it has to go down with it.
    EXPECT_EQ(lines("你好世界。好", four), 2);
    // That leaves three of four characters on the first line, 0.75 of the width, which is below
    // 0.8.
    EXPECT_LE(sizeOf("你好世界。", wrappedAt(four)).width, four * 0.8f);
}

TEST(TextTest, SurvivesWhatIsNoText) {
    // Bytes that are not valid UTF-8, a sequence cut off in its middle, a zero byte inside a text
    // (hence the explicit length 3), a very long word and thousands of empty lines. Each must give
    // an image with some height and pixels, even where there is nothing to see.
    for (const std::string& text :
         {std::string("\xFF\xFE"), std::string("abc\xE4\xBD"), std::string("\xF4\xBF\xBF\xBF"), std::string("a\0b", 3),
          std::string("\xE2\x80\x8F"), std::string(20000, 'm'), std::string(3000, '\n')}) {
        const auto image = TextImage::get(text, wrappedAt(60));
        EXPECT_GE(image->size.height, 20);
        EXPECT_NE(rasterize(*image, 1).letters, nullptr);
    }
}

TEST(TextTest, RunsFromRightToLeftWhereItsScriptDoes) {
    // Vav is narrow, shin is wide: the first letter stands on the right.
    const std::vector<int> hebrew = letterWidths("וש");
    // Asserted, because the next line indexes both groups.
    ASSERT_EQ(hebrew.size(), 2u);
    // Groups are counted from the left, so the wide second letter comes first in the list and the
    // narrow first letter last.
    EXPECT_GT(hebrew[0], hebrew[1]);
    // A number inside keeps its own direction.
    const std::vector<int> mixed = letterWidths("שש 1000"), number = letterWidths("1000");
    // Four digits and two letters. The digits stand on the left, behind the letters in reading
    // order, and their widths match those of the number alone, so they were not reversed.
    ASSERT_EQ(mixed.size(), 6u);
    EXPECT_EQ(std::vector<int>(mixed.begin(), mixed.begin() + 4), number);
    // Arabic letters join: fewer groups of ink than letters.
    EXPECT_LE(letterWidths("بببب").size(), 2u);
}

// Compares the pointers: the same text and style give one shared image, and a different width is a
// different style.
TEST(TextTest, EqualTextsShareAnImage) {
    EXPECT_EQ(TextImage::get("same", {}), TextImage::get("same", {}));
    EXPECT_NE(TextImage::get("same", {}), TextImage::get("same", wrappedAt(5)));
}

TEST(LabelTest, SizeFollowsTheTextUnlessSet) {
    auto label = Label::create("Gold", 20);
    const Size gold = label->getContentSize();
    label->setString("Gold and iron");
    EXPECT_GT(label->getContentSize().width, gold.width);
    EXPECT_FLOAT_EQ(label->getContentSize().height, gold.height);
    label->setFontSize(40);
    // The font size doubles from 20 to 40, and the height with it.
    EXPECT_FLOAT_EQ(label->getContentSize().height, 2 * gold.height);
    label->setDimensions({100, 50});
    EXPECT_EQ(label->getContentSize(), (Size{100, 50}));
    // A height of 0 follows the text again, now wrapped at 100 points. One line at this size is
    // twice the first height, so more than that means at least two lines.
    label->setDimensions({100, 0});
    EXPECT_GT(label->getContentSize().height, 2 * gold.height);
}

/// What of a label is drawn, in its own coordinates.
Rect drawnArea(const std::shared_ptr<Label>& label) {
    // The scene is gone when the function returns, so the same label can be put into a new one by
    // the next call.
    auto scene = Node::create();
    scene->addChild(label);
    Canvas canvas({640, 640});
    // Moves the origin to the middle of the canvas, so that the label has room on it in all
    // directions.
    scene->visit(canvas, {{1, 0, 0, 1, 320, 320}, {}});
    // The first item is enough for a plain label; if nothing is drawn the area is empty.
    return canvas.items().empty() ? Rect{} : canvas.items().front().area;
}

TEST(LabelTest, ShrinksToFit) {
    auto label = Label::create("This is far too long for its box", 24);
    label->setDimensions({120, 30});
    label->setShrinkToFit(true);
    const Rect area = drawnArea(label);
    EXPECT_LE(area.width, 121);
    EXPECT_LE(area.height, 30);
    // The label stays the same, so new dimensions have to undo the earlier shrinking and fit the
    // text afresh.
    label->setDimensions({160, 70});
    const Rect wrapped = drawnArea(label);
    EXPECT_LE(wrapped.height, 71);
    EXPECT_GT(wrapped.height, 35) << "uses the lines there is room for";
    label->setString("Aufzeichnungen");
    label->setDimensions({100, 70});
    EXPECT_LT(drawnArea(label).height, 35) << "cuts no word in two";
}

// y grows upwards, so a text at the top ends at the label's height of 100 and one at the bottom
// begins at 0. The area belongs to the text and not to the box, or both cases would give the same
// values.
TEST(LabelTest, AlignsInsideOfItsArea) {
    auto label = Label::create("Gold", 20);
    label->setDimensions({200, 100});
    label->setAlignment(HAlign::Left, VAlign::Top);
    const Rect first = drawnArea(label);
    EXPECT_FLOAT_EQ(first.x, 0);
    EXPECT_FLOAT_EQ(first.y + first.height, 100);
    label->setAlignment(HAlign::Right, VAlign::Bottom);
    const Rect second = drawnArea(label);
    EXPECT_FLOAT_EQ(second.x + second.width, 200);
    EXPECT_FLOAT_EQ(second.y, 0);
}

TEST(RichTextTest, ReadsItsMarks) {
    auto text = RichText::create(
        "You won [color=ff0000]500 gold[/color] [img=icon_gold][size=40]big[/size] [oops] [color=zz]", 20, 0);
    std::string shown;
    bool red = false, big = false;
    // The pieces of text lie one level down, under the first child. The picture among them is not
    // a Label and is passed over.
    for (const NodePtr& child : text->getChildren().front()->getChildren()) {
        const auto* label = dynamic_cast<const Label*>(child.get());
        if (!label) continue;
        shown += label->getString();
        // Compares the beginning only, so it does not matter whether the coloured words are one
        // piece or several.
        red = red || (label->getColor() == Color3{255, 0, 0} && label->getString().starts_with("500"));
        big = big || (label->getFontSize() == 40 && label->getString() == "big");
    }
    // How blanks are shared out among the pieces is left open.
    std::erase(shown, ' ');
    // Marks that are understood disappear. An unknown one, and a colour that cannot be read, stay
    // as they were written.
    EXPECT_EQ(shown, "Youwon500goldbig[oops][color=zz]");
    EXPECT_TRUE(red && big);

    const float line = RichText::create("x", 20, 0)->getContentSize().height;
    // The empty line in the middle counts in full.
    EXPECT_FLOAT_EQ(RichText::create("x\n\nx", 20, 0)->getContentSize().height, 3 * line);
    EXPECT_GE(RichText::create("many words that do not fit into one line", 20, 150)->getContentSize().height, 3 * line);
    EXPECT_GE(RichText::create("没有空格的长文本也要换行才能放得下", 20, 150)->getContentSize().height, 2 * line);
}

TEST(RichTextTest, LinkIsTouched) {
    auto text = RichText::create("Go [link=shop]there[/link]", 20, 0);
    std::string touched;
    text->linkTouched = [&](const std::string& key) {
        // Copied before setString() replaces the text this link belongs to, which it does in the
        // middle of the link's own call.
        touched = key;
        text->setString("gone");
    };
    // Puts the lower left corner at the origin, so a point in the text is also a point in the
    // window.
    text->setAnchorPoint(0, 0);
    Director::getInstance().runScene(text);
    TouchDispatcher& touches = Director::getInstance().touches();
    touches.began(1, {5, 10});
    touches.ended(1, {5, 10});
    EXPECT_EQ(touched, "");
    // Five points from the right end, inside the last word and so on the link. The first tap, at
    // 5, is on the plain "Go".
    const Vec2 there{text->getContentSize().width - 5, 10};
    touches.began(1, there);
    touches.ended(1, there);
    EXPECT_EQ(touched, "shop");
    EXPECT_EQ(text->getChildren().size(), 1u) << "nothing of the old text is left";
    Director::getInstance().runScene(nullptr);
}

TEST(MarqueeTest, RunsOnlyWhenTooLong) {
    const std::string text = "A text that is much longer than its area";
    auto marquee = Marquee::create("Hi", 20, {100, 30});
    Director::getInstance().runScene(marquee);
    // How far the label goes within a tenth of a second.
    const auto moved = [&] {
        const Vec2 before = marquee->getLabel()->getPosition();
        Director::getInstance().step(0.1f);
        return marquee->getLabel()->getPosition() - before;
    };
    EXPECT_EQ(moved(), Vec2{});
    // Its beginning can be read before it leaves.
    marquee->setString(text);
    EXPECT_EQ(moved(), Vec2{});
    // The position is that of the label's middle, so half its width or more puts its left end
    // inside the area.
    EXPECT_GE(marquee->getLabel()->getPosition().x, marquee->getLabel()->getContentSize().width / 2);
    // Longer than the pause before a text starts to move. It is repeated after each change of
    // style, because the pause may begin again.
    const auto rest = [] { Director::getInstance().step(3); };
    rest();
    EXPECT_LT(moved().x, 0);
    marquee->setStyle(Marquee::Right);
    rest();
    EXPECT_GT(moved().x, 0);
    // A mirrored screen shows the node's right at the left, where this text begins.
    marquee->setStyle(Marquee::Left);
    marquee->setScaleX(-1);
    rest();
    EXPECT_GT(moved().x, 0);
    marquee->setStyle(Marquee::Up);
    rest();
    EXPECT_EQ(moved().x, 0);
    Director::getInstance().runScene(nullptr);
}

// Three particles cover the cases: one with a duration, one with duration 0, which does not end,
// and one whose duration is left unset.
TEST(EffectsTest, EndInTheirTime) {
    auto scene = Node::create();
    Director::getInstance().runScene(scene);
    auto once = Particle::create("fire"), forever = Particle::create("smoke"), unsaid = Particle::create("glow");
    once->setAutoRemoveOnFinish(true);
    once->setDuration(0.5f);
    forever->setAutoRemoveOnFinish(true);
    forever->setDuration(0);
    scene->addChild(once);
    scene->addChild(forever);
    scene->addChild(unsaid);

    auto skeleton = SkeletonAnimation::create("hero.json", "hero.atlas");
    scene->addChild(skeleton);
    int finished = 0;
    // Removes the skeleton from within its own callback. The local pointer, captured by reference,
    // keeps it alive without the callback owning it.
    skeleton->finished = [&] {
        ++finished;
        skeleton->removeFromParent();
    };
    auto looping = SkeletonAnimation::create("straw.json", "straw.atlas");
    scene->addChild(looping);
    int passes = 0;
    looping->passed = [&](const std::string& animation) { passes += animation == "idle"; };
    looping->setAnimation(0, "idle", true);
    const float seconds = skeleton->setAnimation(0, "attack", false);
    // Half of the attack has to outlast the half second of the first particle, while the attack
    // itself is not over yet.
    Director::getInstance().step(seconds / 2);
    EXPECT_EQ(finished, 0);
    EXPECT_EQ(once->getParent(), nullptr);
    EXPECT_NE(forever->getParent(), nullptr);
    Director::getInstance().step(seconds);
    EXPECT_EQ(finished, 1);
    Director::getInstance().step(seconds);
    // Two and a half lengths of the attack have passed, in which the looping animation has come
    // round twice.
    EXPECT_EQ(passes, 2);
    const auto isSeen = [&](const std::shared_ptr<Particle>& particle) {
        Canvas canvas({640, 1136});
        particle->visit(canvas, {});
        return !canvas.items().empty();
    };
    EXPECT_TRUE(isSeen(unsaid));
    // More time than this has already run, so the particle is over at once, without another step.
    unsaid->setDuration(1);
    EXPECT_FALSE(isSeen(unsaid));
    Director::getInstance().runScene(nullptr);
}

// Time spent outside of the scene must not count. The attack runs for 0.6 of its length, the
// screen is away for 5 seconds, and another 0.6 takes it past its end.
TEST(EffectsTest, GoOnWhenTheyAreBackInTheScene) {
    const auto scene = Node::create(), screen = Node::create();
    Director::getInstance().runScene(scene);
    scene->addChild(screen);
    const auto sparks = Particle::create("fire");
    sparks->setAutoRemoveOnFinish(true);
    screen->addChild(sparks);
    const auto hero = SkeletonAnimation::create("hero.json", "hero.atlas");
    screen->addChild(hero);
    int finished = 0;
    hero->finished = [&] { ++finished; };
    const float seconds = hero->setAnimation(0, "attack", false);
    Director::getInstance().step(0.6f * seconds);
    scene->takeChild(screen.get());
    Director::getInstance().step(5);
    scene->addChild(screen);
    // Checked before the next step: coming back alone ends neither of them.
    EXPECT_NE(sparks->getParent(), nullptr);
    EXPECT_EQ(finished, 0);
    Director::getInstance().step(0.6f * seconds);
    EXPECT_EQ(sparks->getParent(), nullptr);
    EXPECT_EQ(finished, 1);
    Director::getInstance().runScene(nullptr);
}

}  // namespace
