/*
 * Loads generated screen bindings into owners of several kinds and checks what they connect:
 * buttons to methods, tables to rows, particles to groups, and document calls to the ccb registry.
 * An owner receives its binding in its ui member, while the binding refers back to the owner
 * weakly. Each test runs between a start and a stop of the local host. The device settings, the
 * ccb registry, the data path and the loaded layouts are global, so whatever a test changes there
 * has to be put back.
 */
#include "Editor/ScreenBinding.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "AASample_ui.h"
#include "Editor/CustomUtility.h"
#include "Editor/Documents.h"
#include "Editor/GroupSmoker.h"
#include "Editor/ParticleSmoker.h"
#include "GrowthFundRewardCell_ui.h"
#include "SampleSubCell_ui.h"
#include "SampleSubView_ui.h"
#include "crossserveralert_ui.h"
#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "game/sample/SampleSubCell.h"
#include "game/sample/SampleSubView.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "local/LocalHost.h"

namespace {

/// Answers its buttons in each of the ways a screen may.
class Alert : public PopupBaseView {
public:
    void onClickOKBtn() { heard.push_back("ok"); }
    void onClickCancelBtn(Node* sender, int event) {
        heard.push_back(std::string(sender->getName()) + " " + std::to_string(event));
    }
    void onClickNoticeBtn() {}
    void onEnter() override { heard.push_back("enter"); }
    void onExit() override { heard.push_back("exit"); }
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<crossserveralert_ui> ui;
    std::vector<std::string> heard;
};

class PlainCell : public TableViewCell {
public:
    std::shared_ptr<GrowthFundRewardCell_ui> ui;
    // Creating the binding succeeds in spite of this false, since it doesn't depend on init.
    bool init() { return false; }
    void onBuyBtnClick() {}
};

class ScreenBindingTest : public ::testing::Test {
protected:
    void SetUp() override { LocalHost::getInstance().start(false); }
    void TearDown() override {
        // Some tests switch to a tablet or to another language; without this the next test would
        // start with their settings.
        LocalHost::getInstance().setDevice({{"tablet", false}, {"language", "en"}});
        LocalHost::getInstance().stop();
        // The controllers hold functions that capture locals of the test, so they must not outlast
        // it.
        ccb.clear();
    }
    void draw() {
        Director& director = Director::getInstance();
        Canvas canvas(director.getWinSize());
        // The step comes before the drawing, so that changes made by the test are in place when
        // the tables show their cells.
        director.step(0.1f);
        director.render(canvas);
    }
    void press(Button* button, int event = kTouchUpInside) { button->send(event); }
};

TEST_F(ScreenBindingTest, ForwardsButtonsToTheOwnersMethods) {
    auto alert = std::make_shared<Alert>();
    const auto ui = crossserveralert_ui::create(*alert);
    ASSERT_TRUE(ui);
    // One call fills both directions: the owner gets the binding, and the binding gets a weak
    // reference to the owner.
    EXPECT_EQ(alert->ui, ui);
    EXPECT_EQ(ui->owner.lock(), alert);
    EXPECT_EQ(alert->getContentSize(), ui->nodeccb->getContentSize());
    EXPECT_EQ(ui->m_okBtn->getHandlerName(), "onClickOKBtn");
    EXPECT_TRUE(alert->isTouchEnabled());

    press(ui->m_okBtn);
    press(ui->m_cancelBtn);
    // Without an extra event only a release inside the button is passed on, so this press is not
    // heard.
    press(ui->m_okBtn, kTouchDown);
    // The first method takes no arguments and the second takes the sender and the event; 32 is the
    // release inside.
    EXPECT_EQ(alert->heard, (std::vector<std::string>{"ok", "m_cancelBtn 32"}));

    alert->heard.clear();
    PopupViewController::addPopupView(alert);
    alert->closeSelf();
    EXPECT_EQ(alert->heard, (std::vector<std::string>{"enter", "exit"}));
}

TEST_F(ScreenBindingTest, OutlivesNeitherItsOwnerNorItsRemovedMembers) {
    auto alert = std::make_shared<Alert>();
    const auto ui = crossserveralert_ui::create(*alert);
    // The binding keeps its members alive by itself, so a label taken out of the screen can still
    // be written to.
    ui->m_infoLabel->removeFromParent();
    Director::getInstance().step(0);
    ui->m_infoLabel->setString("still here");
    EXPECT_EQ(ui->m_infoLabel->getString(), "still here");
    // The binding doesn't keep its owner: once that is gone, a press finds nobody to call and has
    // no effect.
    alert.reset();
    press(ui->m_okBtn);
    EXPECT_TRUE(ui->owner.expired());
}

TEST_F(ScreenBindingTest, TellsExtraEventsOfEveryButton) {
    auto alert = std::make_shared<Alert>();
    // The extra event comes on top of the usual one: the same button reports 1 for the touch down
    // and then 32 for the release.
    const auto ui = CCBReaderLoad<crossserveralert_ui>(*alert, kTouchDown);
    ASSERT_TRUE(ui);
    EXPECT_EQ(alert->ui, ui);
    EXPECT_FALSE(ui->nodeccb->getParent()) << "the caller adds it";
    press(ui->m_cancelBtn, kTouchDown);
    press(ui->m_cancelBtn);
    EXPECT_EQ(alert->heard, (std::vector<std::string>{"m_cancelBtn 1", "m_cancelBtn 32"}));
}

TEST_F(ScreenBindingTest, FollowsTheRulesForTablets) {
    struct {
        bool tablet;
        std::optional<Size> viewSize;
        Size size;
        float scale;
    } const cases[] = {
        {false, {}, {640, 1136}, 1},
        {false, Size{600, 500}, {600, 500}, 1},
        {true, {}, {640, 852}, 2.4f},
        {true, Size{600, 500}, {600, 500}, 2.4f},
    };
    for (const auto& c : cases) {
        LocalHost::getInstance().setDevice({{"tablet", c.tablet}});
        auto popup = std::make_shared<PopupBaseView>();
        ASSERT_TRUE(AASample_ui::create(*popup, ViewType::Titled, c.viewSize));
        EXPECT_EQ(popup->getContentSize(), c.size);
        EXPECT_EQ(popup->getScale(), c.scale);

        auto layer = std::make_shared<Layer>();
        ASSERT_TRUE(AASample_ui::create(*layer, ViewType::Titled, c.viewSize));
        EXPECT_EQ(layer->getContentSize(), c.size);
        EXPECT_EQ(layer->getScale(), 1) << "only popups can be marked";

        // Created without a view type or size, this popup gets the same scale as the titled one.
        auto fixed = std::make_shared<Alert>();
        ASSERT_TRUE(crossserveralert_ui::create(*fixed));
        EXPECT_EQ(fixed->getScale(), c.scale) << "a popup needs no flag";
    }
}

TEST_F(ScreenBindingTest, BindsCellsWithoutInitialisingThem) {
    auto cell = std::make_shared<PlainCell>();
    ASSERT_TRUE(GrowthFundRewardCell_ui::create(*cell));
    EXPECT_EQ(cell->getContentSize(), (Size{640, 120}));
    press(cell->ui->m_buyBtn);
}

TEST_F(ScreenBindingTest, ShowsARowOfTheListInEachCell) {
    const auto view = SampleSubView::create();
    ASSERT_TRUE(view);
    SampleSubView_ui& ui = *view->ui;
    PopupViewController::addPopupView(view);
    draw();
    // The rows come from the screen's own list at first, and each cell shows its index plus one.
    TableView* table = ui.m_pTableView6;
    EXPECT_EQ(table->getCellCount(), 10);
    ASSERT_TRUE(table->cellAtIndex(2));
    const auto textOf = [&](int idx) {
        return static_cast<Label*>(table->cellAtIndex(idx)->findByName("m_pLabelTTF2"))->getString();
    };
    EXPECT_EQ(textOf(0), "1");
    EXPECT_EQ(textOf(2), "3");

    // The rows are handed over as a shared pointer, so the table reads the same vector that the
    // test goes on changing.
    auto rows = std::make_shared<std::vector<SampleRow>>(2, SampleRow{"old"});
    ui.setTableViewDataSource<SampleSubCell>(table, rows);
    draw();
    EXPECT_EQ(table->getCellCount(), 2);
    (*rows)[0].seq = "new";
    // The new text of row 0 appears, but the third row gets no cell: changing the shared vector
    // alters what cells show, not how many there are.
    rows->push_back({"third"});
    table->refreshData();
    draw();
    EXPECT_EQ(table->getCellCount(), 2) << "the count stays until the next refresh";
    EXPECT_EQ(textOf(0), "new");

    ui.setTableViewDataSource<SampleSubCell>(table, std::vector<SampleRow>());
    EXPECT_EQ(table->getCellCount(), 0);
    // A table that is null is accepted and ignored.
    ui.setTableViewDataSource<SampleSubCell>(nullptr, std::vector<SampleRow>(3));
}

class ListOwner : public PopupBaseView {
public:
    // The owner sets up its list itself, with cells from a named layout and no rows yet.
    void initTableViewByOwner() { TableViewSmoker::createView(*ui, *ui->m_pTableView6, "GrowthFundRewardCell"); }
    void tableCellTouched(TableView* table, TableViewCell* cell) {
        // Gives -1 for a foreign table, so a wrong sender can't pass for row 1 in the test.
        touched = table == ui->m_pTableView6 ? cell->getIdx() : -1;
    }
    void onCloseClick() {}
    // The first row is lower than the others, so that a total height shows whether each row was
    // asked about.
    Size cellSizeForTable(TableView*, int idx) { return {520, idx == 0 ? 50.0f : 100.0f}; }

    std::shared_ptr<SampleSubView_ui> ui;
    int touched = -1;
};

/// As high as its text is long.
class LongCell : public SampleSubCell {
public:
    static Size sizeOf(const SampleRow& row) { return {640, static_cast<float>(row.seq.size())}; }
};

TEST_F(ScreenBindingTest, RowsMayDifferInSize) {
    const auto view = SampleSubView::create();
    TableView* table = view->ui->m_pTableView6;
    view->ui->setTableViewDataSource<LongCell>(table, std::vector<SampleRow>{{"one"}, {"three"}});
    // "one" and "three" have 3 and 5 letters, which makes 8.
    EXPECT_EQ(table->getScrollSize().height, 8);
}

TEST_F(ScreenBindingTest, AsksTheOwnerAboutItsList) {
    auto view = std::make_shared<ListOwner>();
    ASSERT_TRUE(SampleSubView_ui::create(*view));
    TableView* table = view->ui->m_pTableView6;
    // The size of a cell is taken from the layout that was named, 640 by 120, before there are any
    // rows.
    EXPECT_EQ(view->ui->tvDict.at(table)->cellSize, (Size{640, 120}));
    EXPECT_EQ(table->getCellCount(), 0) << "no rows, no cells";
    view->ui->setTableViewDataSource<LongCell>(table, std::vector<SampleRow>(4));
    // The cell class has a sizeOf too, but the owner's cellSizeForTable wins: 50 for the first row
    // and 3 times 100 for the others make 350.
    EXPECT_EQ(table->getScrollSize().height, 350) << "the screen says how large its rows are";
    ASSERT_TRUE(table->source.touched);
    // Calls the table's own callback with a cell, which leads to the owner's tableCellTouched with
    // the index 1.
    table->source.touched(*table->cellAtIndex(1));
    EXPECT_EQ(view->touched, 1);
}

TEST_F(ScreenBindingTest, ButtonsActOnMembers) {
    const auto view = SampleSubView::create();
    SampleSubView_ui& ui = *view->ui;
    const auto buttonOf = [&](std::string_view handler) {
        // A std::function and not auto, because the search calls itself for the children. It goes
        // depth first and returns the first button whose handler has the wanted name, or null.
        std::function<Button*(const Node&)> find = [&](const Node& node) -> Button* {
            for (const NodePtr& child : node.getChildren()) {
                auto* button = dynamic_cast<Button*>(child.get());
                if (button && button->getHandlerName() == handler) return button;
                if (Button* below = find(*child)) return below;
            }
            return nullptr;
        };
        return find(*view);
    };
    // This button turns touches on the table off, and the next one turns them on again.
    press(buttonOf("onControlButton8"));
    EXPECT_FALSE(ui.m_pTableView6->isTouchEnabled());
    press(buttonOf("onControlButton7"));
    EXPECT_TRUE(ui.m_pTableView6->isTouchEnabled());

    struct {
        const char* handler;
        bool first, second, third;
    } const groups[] = {{"onControlButton14", false, true, true},
                        {"onControlButton15", false, false, true},
                        {"onControlButton13", true, true, true}};
    for (const auto& group : groups) {
        press(buttonOf(group.handler));
        EXPECT_EQ(ui.m_pParticle9->isVisible(), group.first);
        EXPECT_EQ(ui.m_pParticle10->isVisible(), group.second);
        EXPECT_EQ(ui.m_pParticle11->isVisible(), group.third);
    }
    EXPECT_EQ(ui.m_pParticle11->getChildren().size(), 1u) << "a looping effect is made once";
    EXPECT_EQ(ui.m_pParticle12->getChildren().size(), 1u) << "plays from the start";
}

TEST_F(ScreenBindingTest, StartsGroupsOfParticles) {
    auto view = std::make_shared<Alert>();
    const auto ui = crossserveralert_ui::create(*view);
    const auto place = [&](Node* node) { return ref(node); };
    GroupSmoker::startGroup(*ui, "1");
    GroupSmoker::addGroupParticle(*ui, place(ui->m_okBtn), {"1"}, "once", false);
    // Counted after the first start and after the effect was added, so only the two starts that
    // follow make a difference.
    const auto children = ui->m_okBtn->getChildren().size();
    GroupSmoker::startGroup(*ui, "1");
    GroupSmoker::startGroup(*ui, "1");
    // An effect that doesn't loop is made anew at each start, hence two more children.
    EXPECT_EQ(ui->m_okBtn->getChildren().size(), children + 2) << "one that ends plays again";
}

TEST_F(ScreenBindingTest, ParticlesWithoutAGroupGoOn) {
    auto view = std::make_shared<Alert>();
    const auto ui = crossserveralert_ui::create(*view);
    Node &always = *ui->m_okBtn, &first = *ui->m_cancelBtn;
    const auto before = always.getChildren().size();
    // This one belongs to the empty group as well as to "1", which keeps it visible whichever
    // group is started. The other belongs to "1" alone.
    ParticleSmoker::addParticle(*ui, ref(&always), "fire", {"", "1"}, true);
    ParticleSmoker::addParticle(*ui, ref(&first), "glow", {"1"}, true);
    // Starting no group in particular hides what belongs only to a named one.
    ParticleSmoker::startGroup(*ui);
    EXPECT_FALSE(first.isVisible());
    ParticleSmoker::startGroup(*ui, "1");
    EXPECT_TRUE(first.isVisible());
    ParticleSmoker::startGroup(*ui, "2");
    EXPECT_FALSE(first.isVisible());
    EXPECT_TRUE(always.isVisible());
    // Two of its groups were started, yet the looping effect was made just once.
    EXPECT_EQ(always.getChildren().size(), before + 1);
}

/// A binding as the build makes one, for a layout that the test writes.
class Document_ui : public ScreenBinding {
public:
    // Not const, because the test fills in the signature of the layout it writes and later spoils
    // it.
    static inline LayoutInfo kLayout{"Document", 0};

    // Counts the calls in the owner's tag, so a plain node can tell how often it was called.
    static void callOwner(Node& owner, int, Node*, int) { owner.setTag(owner.getTag() + 1); }
};

TEST_F(ScreenBindingTest, HandsDocumentsOver) {
    namespace fs = std::filesystem;
    // Kept so that the data path can be put back at the end; later tests need the real layouts.
    const std::string data = files::dataPath();
    // The process id keeps test runs at the same time out of each other's folder.
    const fs::path folder = fs::temp_directory_path() / ("documents" + std::to_string(::getpid()));
    fs::create_directories(folder / "layouts");
    std::ofstream(folder / "layouts/Document.xml") << R"(<layout controller="Cave">
        <button id="m_door" click="onDoor" document="yes"/><panel id="m_box"/>
        <timeline name="open" auto="yes">
            <animate member="m_box" opacity="0:10 1:20"/>
            <call at="0" function="onOwner"/><call at="0" function="onStart" document="yes"/>
        </timeline>
    </layout>)";
    files::setDataPath(folder.string());
    // Layouts that were loaded before stay known, so they have to be forgotten after the path
    // changes.
    forgetLayouts();
    // A binding is used only if its signature equals that of the layout, so it's taken from the
    // file just written.
    Document_ui::kLayout.signature = findLayout("Document")->signature;

    auto owner = std::make_shared<Layer>();
    owner->setTag(0);
    // No controller is registered yet: the timeline's document call reaches nobody, and loading
    // still succeeds. The call to the owner at time 0 raises its tag from 0 to 1.
    EXPECT_TRUE(CCBReaderLoad<Document_ui>(*owner));
    EXPECT_TRUE(ccb.empty()) << "only registered controllers are filled";
    EXPECT_EQ(owner->getTag(), 1) << "a timeline that plays by itself starts while the layout is loaded";

    int doors = 0, starts = 0;
    // Naming the controller here creates its entry, and from now on each load fills it.
    ccb["Cave"].functions["onDoor"] = [&](Node*, int) { ++doors; };
    ccb["Cave"].functions["onStart"] = [&](Node*, int) { ++starts; };
    const auto first = CCBReaderLoad<Document_ui>(*owner);
    const auto second = CCBReaderLoad<Document_ui>(*owner);
    // Both loads write to the same entry, so the members and the animation manager of the second
    // replace those of the first.
    EXPECT_EQ(ccb["Cave"].mAnimationManager, second->mAnimationManager) << "the layout loaded last";
    EXPECT_EQ(ccb["Cave"].mAnimationManager->getRunningSequenceName(), "open");
    // The timeline plays by itself in each of the two loads and calls onStart each time.
    EXPECT_EQ(starts, 2);
    // The cast is to a reference, so a member that isn't a button would throw and fail the test.
    dynamic_cast<Button&>(*ccb["Cave"].members.at("m_door")).send(kTouchUpInside);
    EXPECT_EQ(doors, 1);

    Document_ui::kLayout.signature += 1;
    EXPECT_FALSE(CCBReaderLoad<Document_ui>(*owner)) << "a binding of other members is not used";
    // Path first, then the cache: the test's layout must not be found again by the tests that
    // follow.
    files::setDataPath(data);
    forgetLayouts();
    fs::remove_all(folder);
}

TEST_F(ScreenBindingTest, MarqueesRunAsTheLanguageIsWritten) {
    struct {
        const char* language;
        int style;
    } const cases[] = {{"en", Marquee::Up}, {"ar", Marquee::Right}, {"fa", Marquee::Right}};
    // Languages written from right to left, here ar and fa, turn the marquee to the right; with en
    // it keeps the style it had.
    for (const auto& c : cases) {
        LocalHost::getInstance().setDevice({{"language", c.language}});
        Marquee marquee;
        marquee.setStyle(Marquee::Up);
        CustomUtility::FitMarqueeStyle(&marquee);
        EXPECT_EQ(marquee.getStyle(), c.style) << c.language;
    }
    // Null is accepted and does nothing.
    CustomUtility::FitMarqueeStyle(nullptr);
}

TEST_F(ScreenBindingTest, OnlyAnEffectThatDoesNotLoopEnds) {
    auto scene = Node::create();
    Director::getInstance().runScene(scene);
    CustomUtility::createParticle(*scene, "once", false);
    CustomUtility::createParticle(*scene, "loops", true);
    // Left unsaid, the effect loops. After 31 seconds only "once" has ended and removed itself, so
    // two children remain.
    CustomUtility::createParticle(*scene, "unsaid");
    Director::getInstance().step(30);
    Director::getInstance().step(1);
    EXPECT_EQ(scene->getChildren().size(), 2u);
}

}  // namespace
