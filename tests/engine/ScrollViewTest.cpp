// Scrolling and lists that recycle their cells, dragged and tapped as a player does.
#include <gtest/gtest.h>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/ScrollView.h"

namespace {

// One frame at 60 a second. drag() takes ten of them, a sixth of a second, so a longer drag is
// also a faster one when the finger lifts.
constexpr float kFrame = 1 / 60.0f;

// Remembers the row the source last filled it for, so that rows() can tell a recycled cell that
// was not filled again from a correct one.
class NumberedCell : public TableViewCell {
public:
    int row = -1;
    std::shared_ptr<Button> button;
};

// The list's callbacks work on the fixture's members: count is what the source reports, made the
// number of cells constructed, touched the rows tapped. Lists made in one test share all three.
class TableViewTest : public testing::Test {
protected:
    void SetUp() override { Director::getInstance().runScene(scene); }
    void TearDown() override {
        Director::getInstance().runScene(nullptr);
        // The next test's first tap isn't the second half of a double one.
        Director::getInstance().step(1);
    }

    /// A list of rows 100 points high in a view of 300 by 400 at the window's origin.
    std::shared_ptr<TableView> makeList(int rows, Direction direction = Direction::Vertical) {
        // The source reads the member and not the argument, so a test can change count later and
        // have the list ask again with reloadData() or refreshData().
        count = rows;
        const auto list = TableView::create({300, 400}, direction);
        list->setCellSize({100, 100});
        list->source.count = [this] { return count; };
        // Captures a plain pointer: the list holds this function, and a shared pointer in it would
        // make the list keep itself alive for good.
        list->source.cell = [this, view = list.get()](int idx) {
            // Null means there is no cell to use again. Only then is one constructed and counted,
            // so made counts objects, not requests. The static cast holds because this source
            // hands out nothing but NumberedCells.
            auto cell = std::static_pointer_cast<NumberedCell>(view->dequeueCell());
            if (!cell) {
                cell = std::make_shared<NumberedCell>();
                ++made;
            }
            // A recycled cell still carries its former row, so this is set for new and old ones
            // alike.
            cell->row = idx;
            return cell;
        };
        list->source.touched = [this](TableViewCell& cell) { touched.push_back(cell.getIdx()); };
        scene->addChild(list);
        list->reloadData();
        return list;
    }
    // Indices of the cells in view, in the order the list keeps them. It also checks each cell
    // against the row it was filled for, so a call is a test in itself.
    static std::vector<int> rows(const TableView& list) {
        std::vector<int> result;
        for (const auto& cell : list.getCellsInView()) {
            EXPECT_EQ(cell->getIdx(), static_cast<NumberedCell&>(*cell).row);
            result.push_back(cell->getIdx());
        }
        return result;
    }
    // Moves in ten equal parts with a frame after each: from y 100 to 300 that is 20 points a
    // frame, or 1200 a second. The last move already reaches the target, so lifting the finger
    // adds no distance. With equal ends it is a tap held for ten frames.
    void drag(Vec2 from, Vec2 to) {
        touches.began(1, from);
        for (int step = 1; step <= 10; ++step) {
            touches.moved(1, from + (to - from) * (step / 10.0f));
            Director::getInstance().step(kFrame);
        }
        touches.ended(1, to);
    }
    // Goes frame by frame instead of in one long step, so that glides, bounces and animations run
    // through their states in between.
    void pass(float seconds) {
        for (float t = 0; t < seconds; t += kFrame) Director::getInstance().step(kFrame);
    }

    std::shared_ptr<Layer> scene = Layer::create();
    TouchDispatcher& touches = Director::getInstance().touches();
    int count = 0;
    int made = 0;
    std::vector<int> touched;
};

// Four rows of 100 fill the view of 400. World y grows upwards, so the first row's lower edge is
// at 300.
TEST_F(TableViewTest, HoldsOnlyTheCellsInView) {
    const auto list = makeList(100000);
    EXPECT_EQ(rows(*list), (std::vector<int>{0, 1, 2, 3}));
    EXPECT_EQ(list->cellAtIndex(0)->convertToWorldSpace({}).y, 300);

    // 2000 steps of 37 points make 74000, which is 740 rows. As 37 does not divide 100, the list
    // mostly stands between rows on the way, with parts of five in view.
    for (int step = 0; step < 2000; ++step) list->setContentOffset(list->getContentOffset() + Vec2{0, 37});
    EXPECT_EQ(rows(*list), (std::vector<int>{740, 741, 742, 743}));
    // Five cells can be in view at once, which leaves room for one spare, however far the list has
    // moved.
    EXPECT_LE(made, 6);

    list->showCell(99999);
    EXPECT_EQ(rows(*list), (std::vector<int>{99996, 99997, 99998, 99999}));
    EXPECT_EQ(list->cellAtIndex(99999)->convertToWorldSpace({}).y, 0);
    EXPECT_EQ(list->cellAtIndex(0), nullptr);
}

// The list is not reloaded after the new fill order is set, so the setter itself has to lay the
// cells out again.
TEST_F(TableViewTest, FillsInEitherOrderAndDirection) {
    const auto up = makeList(10);
    up->setVerticalFillOrder(FillOrder::BottomUp);
    EXPECT_EQ(up->cellAtIndex(0)->convertToWorldSpace({}).y, 0);

    const auto across = makeList(10, Direction::Horizontal);
    EXPECT_EQ(rows(*across), (std::vector<int>{0, 1, 2}));
    EXPECT_EQ(across->cellAtIndex(2)->convertToWorldSpace({}).x, 200);
    // Row 9 is brought in at the right edge, 300 - 100 = 200, no further than needed to show it
    // whole.
    across->showCell(9);
    EXPECT_EQ(across->cellAtIndex(9)->convertToWorldSpace({}).x, 200);
}

// Even rows are 50 high and odd ones 150. The first four fill the view exactly, 50 + 150 + 50 +
// 150 = 400, and row 1 ends at 400 - 200 = 200. All rows together make 500 * 50 + 500 * 150 =
// 100000.
TEST_F(TableViewTest, PlacesCellsOfDifferentSizes) {
    const auto list = makeList(1000);
    list->source.size = [](int idx) { return Size{300, idx % 2 ? 150.0f : 50.0f}; };
    list->reloadData();
    EXPECT_EQ(rows(*list), (std::vector<int>{0, 1, 2, 3}));
    EXPECT_EQ(list->cellAtIndex(1)->convertToWorldSpace({}).y, 200);
    EXPECT_EQ(list->getScrollSize().height, 100000);
    list->showCell(501);
    EXPECT_EQ(list->cellAtIndex(501)->convertToWorldSpace({}).y, 0);
}

// Two rows take 200 of 400 points, so there is nothing to scroll: row 0 stays at the top edge,
// also after a pull, and not at the bottom where y begins.
TEST_F(TableViewTest, ShortListStaysAtItsStart) {
    const auto list = makeList(2);
    EXPECT_EQ(list->cellAtIndex(0)->convertToWorldSpace({}).y, 300);
    drag({150, 300}, {150, 100});
    pass(2);
    EXPECT_EQ(list->cellAtIndex(0)->convertToWorldSpace({}).y, 300);
    count = 0;
    list->reloadData();
    EXPECT_TRUE(list->getCellsInView().empty());
}

// A vertical list starts at its smallest offset, here 400 - 10000 = -9600, and the offset grows as
// the finger moves up. Pulling down from the start therefore goes below the minimum.
TEST_F(TableViewTest, DragGlidesAndComesBackFromTheEnds) {
    const auto list = makeList(100);
    drag({150, 100}, {150, 300});
    const float dragged = list->getContentOffset().y;
    EXPECT_NEAR(dragged - list->minContainerOffset().y, 200, 0.1f);
    pass(5);
    EXPECT_GT(list->getContentOffset().y, dragged + 50);

    // Back to the start, so that the next drag pulls past the end instead of scrolling back
    // through the rows.
    list->reloadData();
    drag({150, 300}, {150, 100});
    EXPECT_LT(list->getContentOffset().y, list->minContainerOffset().y);
    pass(2);
    // Compared exactly: the bounce has to finish on the limit itself, not close to it.
    EXPECT_EQ(list->getContentOffset().y, list->minContainerOffset().y);

    list->setBounceable(false);
    drag({150, 300}, {150, 100});
    EXPECT_EQ(list->getContentOffset().y, list->minContainerOffset().y);
    EXPECT_TRUE(touched.empty());
}

// Five rows leave 500 - 400 = 100 points to scroll. The three moves cover 50, 250 and 1500 points,
// so the slowest fling is released before the end and the others are flung far beyond it.
TEST_F(TableViewTest, ComesBackQuicklyHoweverHardItIsFlung) {
    for (const float speed : {1000.0f, 5000.0f, 30000.0f}) {
        const auto list = makeList(5);
        const float way = speed * kFrame;
        touches.began(1, {150, 50});
        for (int step = 1; step <= 3; ++step) {
            touches.moved(1, {150, 50 + way * static_cast<float>(step)});
            Director::getInstance().step(kFrame);
        }
        // How far past the end the list is at release. It is negative if the end was not reached,
        // which is why the comparison below takes it as no less than 0.
        const float pulled = list->getContentOffset().y - list->maxContainerOffset().y;
        touches.ended(1, {150, 50 + way * 3});
        float farthest = 0, beyond = 0;
        for (int frame = 0; frame < 120; ++frame) {
            Director::getInstance().step(kFrame);
            const float past = list->getContentOffset().y - list->maxContainerOffset().y;
            // Adds up the time spent past the end over two seconds. The limit is the same for all
            // speeds, so the way back must not take longer after a harder fling.
            if (past > 0) beyond += kFrame;
            farthest = std::max(farthest, past);
        }
        EXPECT_LT(beyond, 0.6f) << speed;
        EXPECT_LT(farthest - std::max(pulled, 0.0f), 60) << speed;
        // The next round puts its list at the same place; this one would still lie there and take
        // part in the touches.
        list->removeFromParent();
    }
}

TEST_F(TableViewTest, AnimatedOffsetBringsItsCells) {
    const auto list = makeList(100);
    int reports = 0;
    list->scrolled = [&] { ++reports; };
    // 1000 points past the start are ten rows, so row 10 comes to stand at the top.
    const Vec2 target = list->minContainerOffset() + Vec2{0, 1000};
    list->setContentOffsetInDuration(target, 0.5f);
    // The call itself moves nothing; the reports come with the frames. Half a second has about 30
    // of them, so more than 20 reports show that the way was not jumped over.
    EXPECT_EQ(reports, 0);
    pass(0.6f);
    EXPECT_EQ(list->getContentOffset(), target);
    EXPECT_EQ(rows(*list), (std::vector<int>{10, 11, 12, 13}));
    EXPECT_GT(reports, 20);
}

TEST_F(TableViewTest, TapReachesTheCellAndDragDoesNot) {
    const auto list = makeList(10);
    touches.began(1, {50, 350});
    // About six points of movement, as of an unsteady finger, still count as a tap. The drag of 50
    // points below does not.
    touches.moved(1, {55, 346});
    touches.ended(1, {55, 346});
    EXPECT_EQ(touched, std::vector<int>{0});
    drag({50, 250}, {50, 200});
    EXPECT_EQ(touched.size(), 1u);
    list->setDragEnabled(false);
    // The drag has moved the list; after this, row 1 lies between y 200 and 300 again, where the
    // last tap goes.
    list->reloadData();
    drag({50, 200}, {50, 350});
    EXPECT_EQ(list->getContentOffset(), list->minContainerOffset());
    touches.began(1, {50, 250});
    touches.ended(1, {50, 250});
    EXPECT_EQ(touched.back(), 1);
}

TEST_F(TableViewTest, ButtonInACellWorksUntilADragStarts) {
    const auto list = makeList(10);
    auto button = Button::create("Buy", 20, "", {80, 40});
    // The middle of a cell 100 by 100. Row 1 spans y 200 to 300, so the button is hit at {50,
    // 250}.
    button->setPosition(50, 50);
    std::vector<int> events;
    button->addHandler(kTouchUpInside | kTouchCancel, [&](Node*, int event) { events.push_back(event); });
    list->cellAtIndex(1)->addChild(button);

    touches.began(1, {50, 250});
    touches.ended(1, {50, 250});
    EXPECT_EQ(events, std::vector<int>{kTouchUpInside});
    // The button had the touch first. Once the drag starts it gets a cancel in place of a tap, and
    // the list still moves the full 40 points.
    drag({50, 250}, {50, 290});
    EXPECT_EQ(events, (std::vector<int>{kTouchUpInside, kTouchCancel}));
    EXPECT_NEAR(list->getContentOffset().y - list->minContainerOffset().y, 40, 0.1f);
    EXPECT_TRUE(touched.empty());
}

// The handler makes the list drop the very row whose button is calling it. That cell and its
// button have to outlast the call, which the sender's parent shows.
TEST_F(TableViewTest, ReloadsWhileACellHandlesATap) {
    const auto list = makeList(10);
    auto button = Button::create("Buy", 20, "", {80, 40});
    button->setPosition(50, 50);
    button->addHandler(kTouchUpInside, [&](Node* sender, int) {
        count = 1;
        list->reloadData();
        EXPECT_NE(sender->getParent(), nullptr);
    });
    list->cellAtIndex(1)->addChild(button);
    // Leaves the button to its cell alone. Held here as well, it would survive a cell destroyed
    // too early and hide the mistake.
    button.reset();
    touches.began(1, {50, 250});
    touches.ended(1, {50, 250});
    EXPECT_EQ(rows(*list), std::vector<int>{0});

    // Goes further still: the list itself leaves the scene while it reports a tap. The test's own
    // pointer keeps it for the check.
    list->source.touched = [&](TableViewCell&) { list->removeFromParent(); };
    touches.began(1, {50, 350});
    touches.ended(1, {50, 350});
    EXPECT_FALSE(list->isRunning());
}

// Offsets are measured from the bottom, so with 200 rows instead of 100 the offset has to change
// by 10000 points for the same rows to stay in view. With 10 rows the old place no longer exists
// and the list ends at its last one.
TEST_F(TableViewTest, RefreshStaysWhereItIs) {
    const auto list = makeList(100);
    list->showCell(50);
    const auto before = rows(*list);
    count = 200;
    list->refreshData();
    EXPECT_EQ(rows(*list), before);
    count = 10;
    list->refreshData();
    EXPECT_EQ(rows(*list).back(), 9);
    list->reloadData();
    EXPECT_EQ(rows(*list).front(), 0);
}

TEST_F(TableViewTest, ListInsideAScrollViewLeavesItTheOtherDirection) {
    const auto outer = ScrollView::create({300, 400});
    outer->setDirection(Direction::Horizontal);
    outer->setScrollSize({900, 400});
    const auto list = makeList(100);
    scene->addChild(outer);
    // makeList() put the list into the scene; from here on it is a child of the outer view.
    outer->getContainer()->addChild(list);
    // Mostly sideways, with 5 points of height. The outer view takes the whole gesture and the
    // list stays where it is; the second drag is the reverse.
    drag({150, 200}, {50, 205});
    EXPECT_NEAR(outer->getContentOffset().x, -100, 0.1f);
    EXPECT_EQ(list->getContentOffset(), list->minContainerOffset());
    pass(2);
    const float x = outer->getContentOffset().x;
    drag({50, 200}, {55, 300});
    EXPECT_EQ(outer->getContentOffset().x, x);
}

TEST_F(TableViewTest, RefreshGivesEachRowItsOwnCellBack) {
    const auto list = makeList(20);
    // 7.3 rows down, so rows 7 to 11 are in view, the first and the last in part.
    list->setContentOffset(list->getContentOffset() + Vec2{0, 730});
    for (int refresh = 0; refresh < 3; ++refresh) {
        const auto before = list->getCellsInView();
        list->refreshData();
        // Compares pointers: the same objects in the same order, not merely equal rows.
        EXPECT_EQ(list->getCellsInView(), before);
    }
    EXPECT_LE(made, 6);

    // One row less: the others still keep theirs.
    const auto before = list->getCellsInView();
    list->showCell(19);
    list->showCell(7);
    for (const auto& cell : before) {
        const auto* now = list->cellAtIndex(static_cast<NumberedCell&>(*cell).row);
        EXPECT_TRUE(!now || now->getIdx() == cell->getIdx());
    }
    // Called for the checks inside it; the result is not needed.
    rows(*list);
}

TEST_F(TableViewTest, GoesWithoutACellThatCannotBeMade) {
    const auto list = makeList(10);
    // A copy of the fixture's source, taken before it is replaced, since the new one passes its
    // calls on to it.
    const auto make = list->source.cell;
    bool broken = true;
    list->source.cell = [&](int idx) { return broken && idx % 2 ? nullptr : make(idx); };
    list->reloadData();
    // Rows 1 and 3 leave gaps; the others do not move up to fill them.
    EXPECT_EQ(rows(*list), (std::vector<int>{0, 2}));
    // A touch held on the empty place of row 1, which has no cell to report.
    drag({50, 250}, {50, 250});
    EXPECT_TRUE(touched.empty());
    // The view now spans 250 to 650 points from the top, rows 2 to 6. Once the source works again,
    // a refresh fills in 3 and 5.
    list->setContentOffset(list->getContentOffset() + Vec2{0, 250});
    EXPECT_EQ(rows(*list), (std::vector<int>{2, 4, 6}));
    broken = false;
    list->refreshData();
    EXPECT_EQ(rows(*list), (std::vector<int>{2, 3, 4, 5, 6}));
}

TEST_F(TableViewTest, ComesBackFromAPullWhateverHappensMeanwhile) {
    const auto list = makeList(20);
    const Vec2 top = list->getContentOffset();
    drag({150, 350}, {150, 50});
    // Without a real pull the rest would pass without showing anything.
    ASSERT_NE(list->getContentOffset(), top);
    // Laid out anew, at the same distance from its top.
    list->setContentOffset(list->getContentOffset());
    pass(2);
    EXPECT_EQ(list->getContentOffset(), top);

    // Covered by another screen under the finger.
    touches.began(1, {150, 350});
    touches.moved(1, {150, 200});
    // Takes the list out in the middle of a drag and puts it back. No frame runs before the check,
    // so it has to return at once and not by a bounce, and the late end of the touch must not
    // disturb it.
    const NodePtr taken = scene->takeChild(list.get());
    scene->addChild(taken);
    touches.ended(1, {150, 200});
    EXPECT_EQ(list->getContentOffset(), top);
    EXPECT_FALSE(list->isDragging());
}

}  // namespace
