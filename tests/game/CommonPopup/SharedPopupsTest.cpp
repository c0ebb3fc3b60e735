// What sessions can't see of the shared popups: their places on the stack, their call-backs and their timing.
#include "commonView/RewardListRateView.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sound.h"
#include "game/CommonPopup/LuaNpcTalkView.h"
#include "game/CommonPopup/NewFunTipsView.h"
#include "game/CommonPopup/TipsLongPopupView.h"
#include "game/utility/DropRdAni.h"
#include "game/utility/ItemTip.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/RankRewardWidget.h"
#include "game/utility/RewardShowAndGetView.h"
#include "host/PopupViewController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class SharedPopupsTest : public LocalHostTest {
protected:
    SharedPopupsTest() { start(true); }

    // Walks the tree depth first and puts a match before its own descendants, so the result
    // follows the order of the children. The root itself is not tested. The pointers are plain
    // ones and last only as long as the tree does.
    template <class T>
    static std::vector<T*> below(const Node& node) {
        std::vector<T*> found;
        for (const NodePtr& child : node.getChildren()) {
            if (auto* match = dynamic_cast<T*>(child.get())) found.push_back(match);
            for (T* deeper : below<T>(*child)) found.push_back(deeper);
        }
        return found;
    }
    // Beginning and end share one touch id and one place, with no move and no time between them,
    // so this can't pass for a drag.
    void tap(Vec2 at) {
        TouchDispatcher& touches = Director::getInstance().touches();
        touches.began(1, at);
        touches.ended(1, at);
    }
};

TEST_F(SharedPopupsTest, ChanceListClosesItselfAndNotWhatIsOnTop) {
    const auto chances = RewardListRateView::create(rewardsOf("7001"));
    const auto above = NewFunTipsView::create("Above", "hall.png", "");
    PopupViewController::addPopupView(chances);
    PopupViewController::addPopupView(above);
    // The confirmed popup lies beneath the other. If closing simply took the top one, the count
    // would still fall from 2 to 1, which is why the current popup is compared as well.
    chances->onConfirmBtnClick();
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), above);
    EXPECT_EQ(PopupViewController::getCurrViewCount(), 1);
}

TEST_F(SharedPopupsTest, SecondClaimButtonLeavesThePopupOpen) {
    const auto view = RewardShowAndGetView::create({}, "Tower");
    int calls = 0;
    view->setButton1Visible(true);
    view->setButton1Title("Go");
    view->setButton1CallBack([&] { ++calls; });
    PopupViewController::addPopupView(view);
    EXPECT_EQ(view->ui->m_btn1->getTitle(), "Go");
    // The extra button only runs its call-back and the popup stays current. It takes the OK click
    // to empty the stack, and an empty stack answers nullptr.
    view->onClickBtn1();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), view);
    view->onOkClick();
    EXPECT_EQ(PopupViewController::getCurrentPopupView(), nullptr);
}

TEST_F(SharedPopupsTest, TalkCallsBackOnceItHasClosed) {
    // A talk without lines is not made at all, so callers have to expect nullptr.
    EXPECT_EQ(LuaNpcTalkView::create({}), nullptr);
    const auto talk = LuaNpcTalkView::create({"New research!"}, LuaNpcTalkType::GuideWoman);
    // Starts as the talk itself, so that nullptr at the end proves two things: the call-back ran,
    // and the talk had already left the stack by then. Without a call it would still hold the
    // talk.
    NodePtr current = talk;
    talk->setButtonCallBack([&] { current = PopupViewController::getCurrentPopupView(); });
    PopupViewController::addPopupView(talk);
    talk->onClickBtn();
    EXPECT_EQ(current, nullptr);
}

TEST_F(SharedPopupsTest, TalkBubbleFitsEachLine) {
    std::string tall;
    for (int i = 0; i < 12; ++i) tall += "Line\n";
    const auto talk = LuaNpcTalkView::create({"Short.", tall, "Short."});
    PopupViewController::addPopupView(talk);
    const Size bubble = talk->ui->m_bg->getContentSize();
    const float marker = talk->ui->m_nextNode->getPositionY();
    talk->onTap(0, 0);
    wait(1);
    // A text up to 100 high fits the bubble as it stands. What goes beyond that is added to the
    // bubble and taken from the marker's height: a text of 300 would make the bubble 200 taller
    // and put the marker 200 lower.
    const float excess = talk->ui->m_contentText->getContentSize().height - 100;
    EXPECT_GT(excess, 50);
    EXPECT_FLOAT_EQ(talk->ui->m_bg->getContentSize().height, bubble.height + excess);
    EXPECT_FLOAT_EQ(talk->ui->m_nextNode->getPositionY(), marker - excess);
    // The third line is short again. Bubble and marker must return to exactly their first values,
    // so the change can't add up from line to line.
    talk->onTap(0, 0);
    wait(1);
    EXPECT_EQ(talk->ui->m_bg->getContentSize(), bubble);
    EXPECT_EQ(talk->ui->m_nextNode->getPositionY(), marker);
}

TEST_F(SharedPopupsTest, LongTipScrollsFromItsTop) {
    // A short text gets no scroll view. The tip is a temporary here, but it lives until the end of
    // the statement, long enough for the search.
    EXPECT_TRUE(below<ScrollView>(*TipsLongPopupView::create("Rules", "Short.")).empty());
    std::string text;
    for (int i = 0; i < 60; ++i) text += "One more rule\n";
    const auto tip = TipsLongPopupView::create("Rules", text);
    const auto scrolls = below<ScrollView>(*tip);
    ASSERT_EQ(scrolls.size(), 1u);
    // The container hangs by its lower edge, so its lowest offset is the one that shows the
    // beginning of the text. An offset of 0 would open a long tip at its end.
    EXPECT_EQ(scrolls[0]->getContentOffset().y, scrolls[0]->minContainerOffset().y);
}

TEST_F(SharedPopupsTest, RankRewardsStandUnderTheirBands) {
    const std::vector<RewardEntry> rewards = rewardsOf("7002");
    // The bands cover the ways to give places: 1 to 1 reads as a single place, 2 to 5 as a range,
    // equal strings as a single place again, and a missing end as "11+". Bands without rewards
    // still show their heading.
    const auto widget = RankRewardWidget::create(
        {640, 800}, {{1, 1, rewards, "You are here"}, {2, 5, {}}, {"3", "3", {}}, {11, {}, {}}});
    host.hudLayer()->addChild(widget);
    std::vector<std::string> shown;
    // Labels that are hidden or empty are passed over, for only what a player can read counts. The
    // search keeps the order of the tree, so heading, note and rewards can be compared as one
    // list.
    for (const Label* label : below<Label>(*widget)) {
        if (label->isShown() && !label->getString().empty()) shown.push_back(label->getString());
    }
    EXPECT_EQ(shown, (std::vector<std::string>{"Place 1", "You are here", "Wooden Chest", "×2", "×80,000",
                                               "Places 2 to 5", "Place 3", "Place 11+"}));
    EXPECT_TRUE(below<Label>(*RankRewardWidget::create({640, 800}, {})).empty());
}

TEST_F(SharedPopupsTest, AnItemTellsWhatItIsWhileTheListBelowItScrolls) {
    const auto page = std::make_shared<PopupBaseView>();
    const auto row = Node::create();
    const auto list = ScrollView::create({600, 500});
    // The row is twice as high as the list, so there is something to scroll under the finger.
    row->setContentSize(600, 1000);
    list->setScrollSize(row->getContentSize());
    list->getContainer()->addChild(row);
    page->addChild(list);
    PopupViewController::addPopupView(page);
    setItemTip(*row, goodsTip("200201"));

    TouchDispatcher& touches = Director::getInstance().touches();
    // The page holds nothing but the list, so a second child can only be the tip.
    const auto isShown = [&] { return page->getChildren().size() > 1; };
    touches.began(0, {300, 300});
    EXPECT_TRUE(isShown());
    touches.moved(0, {300, 318});
    EXPECT_TRUE(isShown());
    // This step is only 4 long, less than the 18 before it that left the tip standing. What hides
    // the tip is the way since the touch began, now 22.
    touches.moved(0, {300, 322});
    EXPECT_FALSE(isShown());
    touches.ended(0, {300, 322});
}

TEST_F(SharedPopupsTest, RewardShowerEndsByItself) {
    std::vector<std::string> sounds;
    sound::setListener([&](std::string_view name) { sounds.emplace_back(name); });
    const auto shower = DropRdAni::create(R_GOLD);
    host.hudLayer()->addChild(shower);
    wait(2.8);
    const auto coins = below<SkeletonAnimation>(*shower);
    ASSERT_EQ(coins.size(), 28u);
    EXPECT_EQ(coins[0]->getAnimation(), "ActivitiesCoin");
    EXPECT_GE(sounds.size(), 13u);
    EXPECT_EQ(sounds[0], "ui_reward");
    // At 2.8 all coins exist, and by 3.2 the shower has left its parent unasked. The pointer held
    // here keeps it alive, so it can still be asked for its parent.
    wait(0.4);
    EXPECT_EQ(shower->getParent(), nullptr);
    // The listener writes into a local vector, so it has to be withdrawn before that vector goes.
    sound::setListener({});
}

TEST_F(SharedPopupsTest, AFireRestsAfterAnyTouch) {
    const auto fire = ParticleFireAni::create();
    fire->setPosition(300, 300);
    host.hudLayer()->addChild(fire);
    // Counts by the beginning of the effect's name, since one fire burns with several effects of a
    // family.
    const auto effects = [&](std::string_view family) {
        const auto all = below<Particle>(*fire);
        return std::count_if(all.begin(), all.end(),
                             [&](Particle* effect) { return effect->getEffectName().starts_with(family); });
    };
    EXPECT_EQ(effects("UiFire"), 4);
    // This tap is far from the fire and makes nothing grow, yet it starts the rest: the tap on the
    // fire right after it has no effect either.
    tap({20, 20});
    tap({330, 330});
    EXPECT_EQ(effects("FireGrow"), 0);
    wait(201);
    tap({330, 330});
    EXPECT_EQ(effects("FireGrow"), 4);
    tap({330, 330});
    // Growing and flickering effects are counted together, so the sum stays at 4 even if one kind
    // has given way to the other meanwhile.
    EXPECT_EQ(effects("FireGrow") + effects("FireFlicker"), 4);
    wait(201);
    tap({330, 330});
    // The four effects of the earlier tap are still there, and a tap after the rest adds four
    // more.
    EXPECT_EQ(effects("FireGrow") + effects("FireFlicker"), 8);
}

}  // namespace
