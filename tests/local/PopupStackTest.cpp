/*
 * Drives the popup stack through PopupViewController and the local host, and checks which views
 * run, in what order they enter and leave, and where they are placed. The test views write each
 * arrival and departure to a log that the fixture owns, while said() gives what the host reports
 * of screens and dialogs. Reading either one empties it, so a test may read it just to drop what
 * its preparations left. Dialogs are answered through the host, as a player would.
 */
#include <array>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Renderer.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/YesNoDialog.h"
#include "local/PopupStack.h"
#include "tests/local/LocalHostFixture.h"

namespace {

using Lines = std::vector<std::string>;

// The log belongs to the fixture and has to outlive the view, since the view writes to it even as
// it leaves.
class PlainView : public PopupBaseView {
public:
    static std::shared_ptr<PlainView> create(Size size, std::vector<std::string>& log, std::string name) {
        auto view = std::make_shared<PlainView>();
        view->init(true);
        view->setContentSize(size);
        view->log_ = &log;
        view->name_ = std::move(name);
        return view;
    }
    void onEnter() override {
        log_->push_back("enter " + name_);
        // The line is written before the callback runs, so whatever the callback opens or closes
        // is logged after it.
        if (entered) entered();
    }
    void onExit() override {
        log_->push_back("exit " + name_);
        if (left) left();
    }
    std::function<void()> entered, left;

private:
    std::vector<std::string>* log_ = nullptr;
    std::string name_;
};

// The destructor's body runs while the log still exists; views closed any later would write to a
// destroyed vector.
class PopupStackTest : public LocalHostTest {
protected:
    // Screens write to the log when they leave.
    ~PopupStackTest() override { host.closeAll(); }
    std::shared_ptr<PlainView> view(const std::string& name, Size size = {640, 852}) {
        return PlainView::create(size, log, name);
    }
    Lines logged() { return std::exchange(log, {}); }
    Lines log;
};

TEST_F(PopupStackTest, AFullScreenTakesThePlaceOfWhatIsBelow) {
    const auto first = view("first"), dialog = view("dialog", {400, 300}), second = view("second");
    PopupViewController::addPopupInView(first);
    PopupViewController::addPopupView(dialog);
    PopupViewController::addPopupInView(second);
    // Opening the full screen makes both views under it leave, the lowest first, before it enters
    // itself. They keep their places on the stack, hence the count of 3.
    EXPECT_EQ(logged(), (Lines{"enter first", "enter dialog", "exit first", "exit dialog", "enter second"}));
    EXPECT_EQ(said(), (Lines{R"({"open":"PlainView","as":"full"})", R"({"open":"PlainView","as":"dialog"})",
                             R"({"open":"PlainView","as":"full"})"}));
    EXPECT_EQ(PopupViewController::getCurrViewCount(), 3);
    EXPECT_FALSE(host.sceneLayer()->isVisible());

    EXPECT_TRUE(host.goBack());
    EXPECT_EQ(logged(), (Lines{"exit second", "enter first", "enter dialog"}));
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), dialog);
    // This second step back empties the stack: the dialog and the full screen under it go
    // together.
    EXPECT_TRUE(host.goBack());
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), nullptr);
    EXPECT_TRUE(host.sceneLayer()->isVisible());
    EXPECT_FALSE(host.goBack());
}

TEST_F(PopupStackTest, AllScreensAreLeftBeforeTheCallerGoesOn) {
    const auto kept = view("kept"), covered = view("covered"), top = view("top");
    kept->setExcluded(true);
    for (const auto& screen : {kept, covered, top}) PopupViewController::addPopupInView(screen);
    logged();
    PopupViewController::removeAllPopupView();
    // The covered screen had already left when the top one came, so closing it writes nothing. The
    // kept one enters before the call returns.
    EXPECT_EQ(logged(), (Lines{"exit top", "enter kept"}));
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), kept);
    // This clears excluded screens as well.
    PopupViewController::forceClearAll();
    EXPECT_EQ(PopupViewController::getCurrViewCount(), 0);
}

TEST_F(PopupStackTest, ScreensMayChangeTheStackWhileTheyComeAndGo) {
    const auto below = view("below"), above = view("above"), next = view("next"), gone = view("gone");
    PopupViewController::addPopupInView(below);
    // One opens another as it leaves, which closes itself as it enters.
    above->left = [&] { PopupViewController::addPopupInView(next); };
    // The callback refers to the local variable; a copy of the pointer would let the view own
    // itself.
    next->entered = [&] { next->closeSelf(); };
    PopupViewController::addPopupInView(above);
    // All of this happens inside one closeSelf(): "above" leaves and opens "next", "next" enters
    // and closes itself, and "below" must come out on top and running.
    above->closeSelf();
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), below);
    EXPECT_TRUE(below->isRunning());
    EXPECT_FALSE(next->isRunning());
    // A screen that takes itself out is off the stack too.
    PopupViewController::addPopupInView(gone);
    gone->removeFromParent();
    EXPECT_EQ(PopupViewController::getCurrViewCount(), 1);
}

TEST_F(PopupStackTest, PopupsArePlacedByTheirSize) {
    const auto dialog = view("dialog", {400, 300}), screen = view("screen");
    PopupViewController::addPopupView(dialog);
    PopupViewController::addPopupInView(screen);
    // The window is 640 by 1136 with y going up. The dialog is centred, at (640 - 400) / 2 = 120
    // and (1136 - 300) / 2 = 418. The screen hangs from the top, which leaves 1136 - 852 = 284
    // below it.
    EXPECT_EQ(dialog->getBoundingBox(), (Rect{120, 418, 400, 300}));
    EXPECT_EQ(screen->getBoundingBox(), (Rect{0, 284, 640, 852}));
    EXPECT_EQ(screen->getExtendHeight(), 284);

    host.setDevice({{"tablet", true}});
    const auto tablet = view("tablet");
    tablet->setScale(2.4f);
    PopupViewController::addPopupInView(tablet);
    // At 2.4 the view measures 1536 by 2044.8 and hangs from the top at 2048. The tolerance of 1
    // takes up the rounding of the float scale.
    const Rect box = tablet->getBoundingBox();
    EXPECT_NEAR(box.x, 0, 1);
    EXPECT_NEAR(box.y + box.height, 2048, 1);
    EXPECT_EQ(tablet->getExtendHeight(), 0);
}

TEST_F(PopupStackTest, ABackgroundGrowsDownwards) {
    const auto screen = view("screen");
    auto ground = std::make_shared<Node>();
    ground->setContentSize(640, 852);
    ground->setAnchorPoint(0.5f, 0.5f);
    ground->setPosition(320, 426);
    screen->addChild(ground);
    screen->changeBGHeight(ground.get());
    // The ground began at 0 with its top at 852. The top stays, and the 284 of free height are
    // added below: 852 + 284 = 1136.
    EXPECT_EQ(ground->getBoundingBox(), (Rect{0, -284, 640, 1136}));
}

TEST_F(PopupStackTest, ADialogIsGoneWhenItsActionRuns) {
    const auto screen = view("screen");
    PopupViewController::addPopupInView(screen);
    said();
    NodePtr seen;
    YesNoDialog::show("Leave?", [&] { seen = PopupViewController::getCurrentPopupView(); }).showCancelButton();
    EXPECT_EQ(said(), (Lines{R"({"dialog":"Leave?","buttons":2})"}));
    EXPECT_TRUE(host.answerDialog(true));
    // The action already finds the screen on top, so views that it opens or closes don't get mixed
    // up with its own dialog.
    EXPECT_EQ(seen, screen);
    EXPECT_FALSE(host.answerDialog(true));
    EXPECT_EQ(said(), Lines{});
}

TEST_F(PopupStackTest, ThePurchaseDialogHandsOnTheCount) {
    std::vector<int> counts;
    const auto ask = [&] {
        return StoreBuyConfirmDialog::showForLua2(
            "x.png", "Wood", "Adds wood.", 20, 1, [&](int count) { counts.push_back(count); }, {}, 5);
    };
    ask().showSliderBar(5);
    host.answerDialog(true, 3);
    ask().showSliderBar(5);
    host.answerDialog(true, 99);
    ask();
    host.answerDialog(true);
    ask();
    host.answerDialog(false);
    // 3 passes as it is and 99 is cut to 5; without a slider or a count it is 1. Saying no hands
    // on nothing, so four dialogs leave three entries.
    EXPECT_EQ(counts, (std::vector{3, 5, 1}));
}

/// Set HEARTHWALL_PICTURES to a folder to look at the host's frames.
TEST_F(PopupStackTest, FramesCanBeSeen) {
    const char* folder = std::getenv("HEARTHWALL_PICTURES");
    if (!folder) GTEST_SKIP();
    const auto shoot = [&](const std::string& name) {
        // The size is asked for at each picture, since the change to a tablet alters it.
        Canvas canvas(Director::getInstance().getWinSize());
        Director::getInstance().render(canvas);
        EXPECT_TRUE(savePicture(canvas, std::string(folder) + "/" + name + ".png"));
    };
    start(true);
    const auto screen = view("screen");
    screen->setTitleName("Resource Items");
    for (int i = 0; i < 5; ++i) {
        auto holder = Node::create();
        holder->setPosition(80.0f + 110 * static_cast<float>(i), 600);
        screen->addChild(holder);
        CCCommonUtilsForLua::createGoodsIcon(std::array{200100, 200201, 200300, 200510, 200400}[i], holder.get(),
                                             {92, 92});
    }
    PopupViewController::addPopupInView(screen);
    shoot("full");
    YesNoDialog::show("Do you want to leave the alliance? Your gifts are lost when you do.").showCancelButton();
    shoot("dialog");
    host.answerDialog(false);
    StoreBuyConfirmDialog::showForLua2("item_wood.png", "10,000 Wood", "Adds wood to your stores.", 20, 1, {}, {}, 5)
        .showSliderBar(12);
    shoot("purchase");
    host.answerDialog(false);
    host.hint("You received 5 speed-ups");
    host.hint(
        "The wall was repaired. Thank your alliance members for the help that they gave, all twenty-four of them.");
    shoot("hints");
    host.closeAll();
    wait(3);
    host.setDevice({{"tablet", true}});
    const auto tablet = view("tablet");
    tablet->setTitleName("Resource Items");
    PopupViewController::addPopupInView(tablet);
    YesNoDialog::show("Do you want to leave?").showCancelButton();
    shoot("tablet");
}

}  // namespace
