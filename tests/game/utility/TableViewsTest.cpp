// The list, the carousel and the grid that screens build their lists with.
#include <gtest/gtest.h>

#include "engine/Director.h"
#include "engine/Log.h"
#include "game/utility/TableViewCircle.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/TableViewMultiCol.h"

namespace {

constexpr float kFrame = 1 / 60.0f;
using Rows = std::vector<int>;

// Remembers which item it was last filled for, so that a test can tell whether the view and its
// callbacks agree on the index.
class RowCell : public TableViewCell {
public:
    int row = -1;
    std::string data;
    void refresh(const std::string& text) { data = text; }
};

class TableViewsTest : public testing::Test {
protected:
    void SetUp() override { Director::getInstance().runScene(scene); }
    void TearDown() override {
        logging::setListener(nullptr);
        Director::getInstance().runScene(nullptr);
        Director::getInstance().step(0);
    }
    void pass(float seconds) {
        // The half frame taken off absorbs rounding in the sum: 0.3 seconds make 18 steps, where a
        // sum slightly below 0.3 would otherwise add a nineteenth.
        for (float t = 0; t < seconds - kFrame / 2; t += kFrame) Director::getInstance().step(kFrame);
    }
    void drag(Vec2 from, Vec2 to) {
        touches.began(1, from);
        // Stops halfway first, so the view sees a finger under way and not a single leap.
        touches.moved(1, from + (to - from) * 0.5f);
        touches.moved(1, to);
        touches.ended(1, to);
    }
    void tap(Vec2 at) {
        touches.began(1, at);
        touches.ended(1, at);
    }

    // Works for the list's and the carousel's parameters alike. New cells are noted in created and
    // reused ones in refreshed, which lets tests tell building from recycling.
    template <class Param>
    Param rows(int count) {
        Param param;
        param.cellNum = count;
        param.createFunc = [this](int idx) {
            auto cell = std::make_shared<RowCell>();
            cell->row = idx;
            created.push_back(idx);
            return cell;
        };
        param.refreshFunc = [this](TableViewCell& cell, int idx) {
            static_cast<RowCell&>(cell).row = idx;
            refreshed.push_back(idx);
        };
        return param;
    }
    std::shared_ptr<TableViewExt> makeList(int count, const std::function<void(TableViewExt::Param&)>& change = {}) {
        auto param = rows<TableViewExt::Param>(count);
        param.size = {300, 400};
        param.direction = Direction::Vertical;
        param.cellSize = Size{300, 100};
        // Runs after the defaults are set, so a test can replace or remove any of them.
        if (change) change(param);
        auto list = TableViewExt::create(param);
        // Creation gives null when a required parameter is missing; such a list isn't added, and
        // the null goes back to the test.
        if (list) scene->addChild(list);
        return list;
    }
    /// Pages of 100 by 100 at the window's origin.
    std::shared_ptr<TableViewCircle> makeCarousel(int count, Direction direction = Direction::Horizontal) {
        auto param = rows<TableViewCircle::Param>(count);
        param.size = {100, 100};
        param.direction = direction;
        param.cellSize = Size{100, 100};
        param.cellMoveEvent = [this](TableViewCell* cell, int item) {
            // A carousel without items reports item 0 with no cell, so a null cell is compared as
            // 0.
            EXPECT_EQ(cell ? static_cast<RowCell*>(cell)->row : 0, item);
            reported.push_back(item);
        };
        param.cellTouchedEvent = [this](TableViewCell& cell, int item) {
            EXPECT_EQ(static_cast<RowCell&>(cell).row, item);
            touched.push_back(item);
        };
        auto carousel = TableViewCircle::create(param);
        scene->addChild(carousel);
        return carousel;
    }

    std::shared_ptr<Layer> scene = Layer::create();
    TouchDispatcher& touches = Director::getInstance().touches();
    Rows created, refreshed, reported, touched;
};

TEST_F(TableViewsTest, ListNeedsItsFunctionsAndASize) {
    std::string log;
    // Three lists fail one after another, and their messages gather in one text that is searched
    // for each reason below.
    logging::setListener([&](std::string_view line) { log += line; });
    EXPECT_EQ(makeList(1, [](auto& param) { param.createFunc = nullptr; }), nullptr);
    EXPECT_EQ(makeList(1, [](auto& param) { param.refreshFunc = nullptr; }), nullptr);
    EXPECT_EQ(makeList(1, [](auto& param) { param.cellSize.reset(); }), nullptr);
    for (const char* reason : {"createFunc is nil", "refreshFunc is nil", "cellSize is nil"}) {
        EXPECT_NE(log.find(reason), std::string::npos) << reason;
    }
}

TEST_F(TableViewsTest, ListFillsNewCellsAndRefillsRecycledOnes) {
    const auto list = makeList(20);
    // A view 400 high shows four rows of 100, and no cells are built beyond them.
    EXPECT_EQ(created, (Rows{0, 1, 2, 3}));
    EXPECT_TRUE(refreshed.empty());
    // The smallest offset shows the top of the list. Moving 100 up from there pushes row 0 out,
    // and its cell comes back for row 4 without a fifth being built.
    list->setContentOffset(list->minContainerOffset() + Vec2{0, 100});
    EXPECT_EQ(created.size(), 4u);
    EXPECT_EQ(refreshed, Rows{4});
    list->reloadCell<RowCell>(4, std::string("new"));
    // Row 15 is out of view and has no cell; the call has to pass without effect and without
    // building one.
    list->reloadCell<RowCell>(15, std::string("new"));
    EXPECT_EQ(static_cast<RowCell*>(list->cellAtIndex(4))->data, "new");
    EXPECT_EQ(list->cellAtIndex(15), nullptr);
}

/// Stands inside of a cell, as it is none itself.
struct RowLayer : Layer {
    static std::shared_ptr<RowLayer> create() { return std::make_shared<RowLayer>(); }
    int row = -1;
};

TEST_F(TableViewsTest, OneFunctionFillsNewCellsAndUsedOnes) {
    const auto place = Node::create();
    place->setContentSize(300, 400);
    scene->addChild(place);
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = Size{300, 100};
    param.cellNum = 20;
    param.cells<RowLayer>([](RowLayer& layer, int idx) { layer.row = idx; });
    TableViewExt* const list = TableViewExt::addTo(*place, param);
    EXPECT_EQ(list->getParent(), place.get());
    // The layer is the first child of the table's cell. The cast to a reference throws if
    // something else stands there, so a wrong child fails the test.
    const auto rowOf = [&](int idx) {
        return dynamic_cast<RowLayer&>(*list->cellAtIndex(idx)->getChildren().front()).row;
    };
    EXPECT_EQ(rowOf(3), 3);
    // Row 4 now needs a cell after row 0 has left, so the same function has to fill one that was
    // used before.
    list->setContentOffset(list->minContainerOffset() + Vec2{0, 100});
    EXPECT_EQ(rowOf(4), 4);
}

TEST_F(TableViewsTest, ListAsksForCountAndSizesWhereItCan) {
    int count = 3;
    // The count function wins over the fixed 99, and the size function over the common cell size:
    // 50 + 20 + 20 makes the 90 checked below.
    const auto list = makeList(99, [&](auto& param) {
        param.numFunc = [&] { return count; };
        param.cellSizeFunc = [](TableView&, int idx) { return Size{300, idx == 0 ? 50.0f : 20.0f}; };
    });
    EXPECT_EQ(list->getCellNum(), 3);
    EXPECT_EQ(list->getContentSize().height, 90);
    // The function reads the variable by reference, so the reload sees the new count.
    count = 0;
    list->reloadData();
    EXPECT_EQ(list->getCellNum(), 0);

    // Without a count function a reload has nobody to ask and keeps the number given at creation.
    const auto fixed = makeList(5);
    fixed->reloadData();
    EXPECT_EQ(fixed->getCellNum(), 5);
}

TEST_F(TableViewsTest, ListKeepsItsPlaceWhenAsked) {
    const auto list = makeList(20);
    // Five rows below the top: 20 rows in a view of 400 start at -1600, which makes this -1100.
    const Vec2 middle = list->minContainerOffset() + Vec2{0, 500};
    list->setContentOffset(middle);
    list->resetListByNumChange(20);
    EXPECT_EQ(list->getContentOffset(), middle);

    // Ten more rows make the content 1000 higher, yet row 5 has to stay the topmost one: its lower
    // edge remains at 300 in the view of 400.
    list->reArrangeCell(30);
    EXPECT_EQ(list->cellAtIndex(5)->convertToWorldSpace({}).y, 300);
    // The same count kept the offset above; a different one sends the list back to its top.
    list->resetListByNumChange(10);
    EXPECT_EQ(list->getContentOffset(), list->minContainerOffset());
    list->setContentOffset({0, -300});
    // Leaves the offset where it was, although two rows can't fill the view there. Bringing it
    // into range is the job of checkOffsetRange below.
    list->resetCellNum(2, true, false);
    EXPECT_EQ(list->getContentOffset(), (Vec2{0, -300}));

    // Two rows leave 200 points free, and stay at the top.
    for (const float offset : {-300, 100, 250}) {
        // 400 of view less 200 of rows gives 200 as the resting place, reached here from below and
        // from above.
        list->setContentOffset({0, offset});
        list->checkOffsetRange();
        EXPECT_EQ(list->getContentOffset().y, 200) << offset;
    }

    // The view stays 400 high, as it was created, although a smaller size is set.
    list->setViewSize({300, 200});
    EXPECT_EQ(list->getViewSize(), (Size{300, 400}));
}

TEST_F(TableViewsTest, ListReportsTapsAndScrollsOnlyToThoseWhoTakeTaps) {
    int taps = 0, scrolls = 0;
    // Both lists count into the same variable. This one has no touchFunc, so neither its change of
    // offset nor the tap may raise the count.
    const auto deaf = makeList(20, [&](auto& param) { param.scrollFunc = [&] { ++scrolls; }; });
    deaf->setContentOffset({0, -10});
    tap({10, 10});
    EXPECT_EQ(scrolls, 0);
    pass(1);
    const auto list = makeList(20, [&](auto& param) {
        param.scrollFunc = [&] { ++scrolls; };
        param.touchFunc = [&](TableViewCell&) { ++taps; };
    });
    list->setContentOffset({0, -10});
    tap({10, 10});
    EXPECT_EQ(taps, 1);
    EXPECT_GT(scrolls, 0);
}

TEST_F(TableViewsTest, CarouselStartsAtItsFirstItem) {
    for (const int count : {0, 1, 2, 5}) {
        reported.clear();
        const auto carousel = makeCarousel(count);
        // Creation itself reports the first item, even for a carousel of none. Tests that look at
        // later moves therefore clear the record first.
        EXPECT_EQ(reported, Rows{0});
        // From two items on there is one extra cell at each end, so that a turn past an end has a
        // page to show. Item 0 then sits in cell 1, which an offset of -100 brings into view; with
        // fewer items there are no extra cells.
        EXPECT_EQ(carousel->getCellNum(), count > 1 ? count + 2 : count);
        EXPECT_EQ(carousel->getContentOffset(), (Vec2{count > 1 ? -100.0f : 0, 0}));
    }
}

TEST_F(TableViewsTest, CarouselTurnsPagesByDrag) {
    struct Case {
        const char* name;
        Direction direction;
        Vec2 from, to;
        int item;
    };
    // A page turns at a fifth of its length, here 20 points. The limit itself counts on one side
    // only: a finger moved by exactly -20 along the axis turns the page, as from 80 to 60 or from
    // 60 down to 40, while one moved by +20 doesn't. A drag of a whole page still turns just one.
    const Case cases[] = {
        {"to the next", Direction::Horizontal, {80, 50}, {50, 50}, 1},
        {"exactly a fifth to the next", Direction::Horizontal, {80, 50}, {60, 50}, 1},
        {"exactly a fifth back", Direction::Horizontal, {20, 50}, {40, 50}, 0},
        {"too short", Direction::Horizontal, {80, 50}, {65, 50}, 0},
        {"over the first end", Direction::Horizontal, {20, 50}, {60, 50}, 2},
        {"out of the carousel", Direction::Horizontal, {80, 50}, {-20, 50}, 1},
        {"upwards", Direction::Vertical, {50, 20}, {50, 60}, 1},
        {"downwards", Direction::Vertical, {50, 60}, {50, 40}, 2},
    };
    for (const Case& c : cases) {
        const auto carousel = makeCarousel(3, c.direction);
        reported.clear();
        drag(c.from, c.to);
        tap({50, 50});  // refused while the page settles
        // Long enough for the page to settle, which is when the item is reported.
        pass(0.3f);
        EXPECT_EQ(reported, Rows{c.item}) << c.name;
        EXPECT_TRUE(touched.empty()) << c.name;
        // The next carousel takes the same place, and this one must not get its touches.
        carousel->removeFromParent();
    }
}

TEST_F(TableViewsTest, CarouselFollowsOneFinger) {
    const auto carousel = makeCarousel(3);
    reported.clear();
    touches.began(1, {80, 50});
    touches.moved(1, {65, 50});
    touches.began(2, {20, 50});
    touches.moved(2, {60, 50});
    touches.ended(2, {60, 50});
    // Only the first finger's 15 points count: -100 - 15. The 40 points of the second one would
    // have turned the page back.
    EXPECT_EQ(carousel->getContentOffset().x, -115);
    // The first finger is now 30 from its start, beyond the fifth, so lifting it turns to item 1.
    touches.moved(1, {50, 50});
    touches.ended(1, {50, 50});
    pass(0.3f);
    EXPECT_EQ(reported, Rows{1});
    EXPECT_TRUE(touched.empty());
}

TEST_F(TableViewsTest, CarouselLeavesAListOnAPageTheFingerThatScrollsIt) {
    const auto carousel = makeCarousel(3);
    const auto list = ScrollView::create({100, 100});
    list->setDirection(Direction::Vertical);
    list->setScrollSize({100, 300});
    // Cell 1 holds item 0, the page in view, because cell 0 is the extra one at the front.
    carousel->cellAtIndex(1)->addChild(list);
    // Moves in twenty small steps, as the direction of a real finger shows little by little, and
    // returns the list's offset.
    const auto swipe = [&](Vec2 step) {
        constexpr int kSteps = 20;
        touches.began(1, {40, 40});
        for (int i = 1; i <= kSteps; ++i) touches.moved(1, Vec2{40, 40} + step * static_cast<float>(i));
        // Read before the finger lifts, since the list may run on afterwards; the two seconds
        // below let everything come to rest.
        const Vec2 moved = list->getContentOffset();
        touches.ended(1, Vec2{40, 40} + step * kSteps);
        pass(2);
        return moved.y;
    };
    const float rest = list->getContentOffset().y;
    // 30 points across and 40 up are mostly vertical, so the list has to move. The second swipe
    // swaps the two, and the list has to stay while the carousel takes the finger.
    EXPECT_GT(swipe({1.5F, 2}), rest);
    const float scrolled = list->getContentOffset().y;
    EXPECT_EQ(swipe({2, 1.5F}), scrolled);
}

TEST_F(TableViewsTest, CarouselStepsAndWraps) {
    const auto carousel = makeCarousel(3);
    reported.clear();
    // With true the page is there at once, and it is reported without a frame passing.
    carousel->moveNextCell(2, true);
    EXPECT_EQ(reported, Rows{2});
    // The argument is a target and not a distance: 3 is one past the last item and so means item
    // 0. Halfway through the turn nothing is reported yet.
    carousel->moveNextCell(3);
    pass(0.2f);
    EXPECT_EQ(reported, Rows{2});
    pass(0.2f);
    EXPECT_EQ(reported, (Rows{2, 0}));
    // The turn ends on the real cell of item 0 and not on the extra one behind item 2, which would
    // be at -400.
    EXPECT_EQ(carousel->getContentOffset().x, -100);
    // One before the first item means the last: item 2 in cell 3, at -300.
    carousel->moveNextCell(-1);
    pass(0.4f);
    EXPECT_EQ(reported, (Rows{2, 0, 2}));
    EXPECT_EQ(carousel->getContentOffset().x, -300);
}

TEST_F(TableViewsTest, CarouselArrivesHoweverFarItGoes) {
    const auto carousel = makeCarousel(60);
    // The first long way is broken off after a tenth of a second. The second has to take the usual
    // time all the same and report its target alone, none of the pages passed.
    carousel->moveNextCell(59);
    pass(0.1f);
    reported.clear();
    carousel->moveNextCell(50);
    pass(0.4f);
    EXPECT_EQ(reported, Rows{50});
    // Item 50 is in cell 51. The cell has to exist on arrival, not just the offset be right.
    EXPECT_NE(carousel->cellAtIndex(51), nullptr);
    EXPECT_EQ(carousel->getContentOffset().x, -5100);
}

TEST_F(TableViewsTest, CarouselRestsOnAPageWhateverInterruptsIt) {
    const auto carousel = makeCarousel(4);
    carousel->moveNextCell(3);
    pass(0.1f);
    // Jumps while the turn to item 3 is still running; the old movement must not carry the page
    // away in the second that follows.
    carousel->moveNextCell(1, true);
    pass(1);
    EXPECT_EQ(carousel->getContentOffset().x, -200);
    EXPECT_EQ(reported.back(), 1);

    touches.began(1, {80, 50});
    touches.moved(1, {40, 50});
    // Makes sure that the finger has really pulled the page off its place, or the rest of the test
    // would prove nothing.
    ASSERT_NE(carousel->getContentOffset().x, -200);
    // Leaving the scene in the middle of a drag has to end it: the page goes back to -200, and the
    // late lift of that finger changes nothing.
    const NodePtr taken = scene->takeChild(carousel.get());
    scene->addChild(taken);
    touches.ended(1, {40, 50});
    EXPECT_EQ(carousel->getContentOffset().x, -200);
    // A fresh finger has to work again after the interrupted one.
    drag({80, 50}, {40, 50});
    pass(0.3f);
    EXPECT_EQ(reported.back(), 2);
}

TEST_F(TableViewsTest, CarouselReportsTaps) {
    const auto carousel = makeCarousel(3);
    touches.began(1, {50, 50});
    // Nine points of wandering still make a tap.
    touches.moved(1, {59, 50});
    touches.ended(1, {59, 50});
    EXPECT_EQ(touched, Rows{0});
    carousel->setTableTouchEnabled(false);
    tap({50, 50});
    EXPECT_EQ(touched, Rows{0});
    carousel->removeFromParent();

    touched.clear();
    const auto onTablet = makeCarousel(3);
    onTablet->setScale(2);
    touches.began(1, {50, 50});
    // Eighteen points of the window are nine inside a carousel scaled by two, so the limit for a
    // tap has to be measured in the carousel's own points.
    touches.moved(1, {68, 50});
    touches.ended(1, {68, 50});
    EXPECT_EQ(touched, Rows{0}) << "nine points of its own";
    onTablet->removeFromParent();
    // Puts back the one tap from before the scaled carousel, to which the last check adds its own.
    touched = {0};

    pass(1);
    makeCarousel(1);
    // A single page has nowhere to turn, but a drag over it is still no tap; only the touch after
    // it is counted.
    drag({80, 50}, {20, 50});
    tap({50, 50});
    EXPECT_EQ(touched, (Rows{0, 0}));
}

TEST_F(TableViewsTest, CarouselResetTakesTheNewCount) {
    const auto carousel = makeCarousel(3);
    carousel->moveNextCell(2, true);
    reported.clear();
    // From item 2 of three the carousel starts over at item 0, with five items and two extra
    // cells.
    carousel->resetListByNumChange(5);
    EXPECT_EQ(reported, Rows{0});
    EXPECT_EQ(carousel->getCellNum(), 7);
}

// Builds grids of three to a row on top of the table fixture. Its delegate notes new and reused
// cells in the same two lists and can leave one place empty.
class GridTest : public TableViewsTest {
protected:
    std::shared_ptr<TableViewMultiCol> makeGrid(int items, Direction direction = Direction::Vertical,
                                                FillOrder order = FillOrder::TopDown) {
        const auto grid = TableViewMultiCol::create({300, 200});
        grid->setDirection(direction);
        grid->setVerticalFillOrder(order);
        grid->setDelegate({
            [](TableViewMultiCol&, int) {
                return Size{100, 100};
            },
            [](TableViewMultiCol&) { return 3; },
            [items](TableViewMultiCol&) { return (items + 2) / 3; },
            [this, items](TableViewMultiCol& view, int index) -> std::shared_ptr<TableViewCell> {
                // Null leaves the place empty, both past the last item in an unfinished row and at
                // the chosen gap.
                if (index >= items || index == gap) return nullptr;
                // A used cell has to be asked for before a new one is built; without this each row
                // that scrolls in would build three more.
                if (auto old = view.dequeueGrid()) {
                    refreshed.push_back(index);
                    return old;
                }
                created.push_back(index);
                return TableViewCell::create();
            },
        });
        scene->addChild(grid);
        grid->reloadData();
        return grid;
    }
    // Finds the row's cell by dividing by three and then the grid by its own index, so an empty
    // place is reported as {-1, -1} and doesn't shift its neighbours.
    static Vec2 placeOf(const TableViewMultiCol& grid, int index) {
        for (const NodePtr& cell : grid.getTableView()->cellAtIndex(index / 3)->getChildren()) {
            if (static_cast<TableViewCell&>(*cell).getIdx() == index) return cell->getPosition();
        }
        return {-1, -1};
    }
    // Index for which the delegate gives no cell; -1 matches none.
    int gap = -1;
};

TEST_F(GridTest, PlacesItsGrids) {
    gap = 1;
    const auto grid = makeGrid(7);
    EXPECT_EQ(grid->getContentSize(), (Size{300, 300}));
    EXPECT_EQ(placeOf(*grid, 0), (Vec2{0, 0}));
    EXPECT_EQ(placeOf(*grid, 1), (Vec2{-1, -1}));
    EXPECT_EQ(placeOf(*grid, 2), (Vec2{200, 0}));
    // Sideways, the three grids of a line stand above each other. Filled from the top, the first
    // lies at 200 of 300; filled from the bottom, at 0.
    EXPECT_EQ(placeOf(*makeGrid(7, Direction::Horizontal), 0), (Vec2{0, 200}));
    EXPECT_EQ(placeOf(*makeGrid(7, Direction::Horizontal, FillOrder::BottomUp), 0), (Vec2{0, 0}));
}

TEST_F(GridTest, RefillsTheGridsOfRecycledRows) {
    const auto grid = makeGrid(300);
    // Two rows of three fit into the height of 200.
    EXPECT_EQ(created, (Rows{0, 1, 2, 3, 4, 5}));
    // Ten rows further on, rows 10 and 11 are in view, which are items 30 to 35. The six cells
    // from the start have to serve them.
    grid->setContentOffset(grid->minContainerOffset() + Vec2{0, 1000});
    EXPECT_EQ(created.size(), 6u);
    EXPECT_EQ(refreshed, (Rows{30, 31, 32, 33, 34, 35}));
}

TEST_F(GridTest, FillsItsPlaceFromTheTop) {
    const auto place = Node::create();
    place->setContentSize(300, 200);
    scene->addChild(place);
    Rows shown;
    // Here the count is one of items and not of rows: four items in three columns make two rows,
    // and item 3 begins the second.
    auto* const grid = TableViewMultiCol::addTo<TableViewCell>(*place, {{100, 100}, 3, [] { return 4; }},
                                                               [&](TableViewCell&, int idx) { shown.push_back(idx); });
    grid->reloadData();
    EXPECT_EQ(shown, (Rows{0, 1, 2, 3}));
    EXPECT_EQ(placeOf(*grid, 3), (Vec2{0, 0}));
    EXPECT_EQ(grid->getContentSize(), (Size{300, 200}));
}

TEST_F(GridTest, ShowsNothingWithoutADelegate) {
    const auto grid = TableViewMultiCol::create({300, 200});
    scene->addChild(grid);
    // The reload has to cope with having nobody to ask for counts or sizes.
    grid->reloadData();
    EXPECT_TRUE(grid->getTableView()->getCellsInView().empty());
}

}  // namespace
