// The lucky draw of the seven days' offers: ten prizes, the packs that bring draws, and who has won of late.
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "Lua_SevenDayPayNewCell_ui.h"
#include "SevenDayDraw_ui.h"
#include "SevenDayPrize_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/LiBao/SevenDayPay/RunningLight.h"
#include "game/LiBao/SevenDayPay/SevenDayLook.h"
#include "game/LiBao/SevenDayPay/SevenDayPayController.h"
#include "game/LiBao/SevenDayPay/SevenDayPrizes.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PageDots.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"

namespace {

constexpr auto kSlots = static_cast<std::size_t>(RunningLight::kSlots);

/// What a pack holds.
class SevenDayPayNewCell : public Node {
public:
    static std::shared_ptr<SevenDayPayNewCell> create(const SevenDayStage& stage) {
        auto card = std::make_shared<SevenDayPayNewCell>();
        if (!Lua_SevenDayPayNewCell_ui::create(*card)) return nullptr;
        card->refresh(stage);
        return card;
    }

    // Fills the three places from the front and hides those left over: with two contents the third
    // place disappears, and a fourth content would not be shown.
    void refresh(const SevenDayStage& stage) {
        constexpr float kIcon = 60;
        const struct {
            Node *place, *icon;
            Label *name, *count;
        } slots[] = {{ui->m_itemInfoNode1, ui->m_iconNode1, ui->m_nameTxt1, ui->m_numTxt1},
                     {ui->m_itemInfoNode2, ui->m_iconNode2, ui->m_nameTxt2, ui->m_numTxt2},
                     {ui->m_itemInfoNode3, ui->m_iconNode3, ui->m_nameTxt3, ui->m_numTxt3}};
        std::size_t next = 0;
        for (const auto& slot : slots) {
            const bool isFilled = next < stage.contents.size();
            slot.place->setVisible(isFilled);
            if (!isFilled) continue;
            const RewardEntry& content = stage.contents[next++];
            showSevenDayContent(*slot.icon, content, kIcon, false);
            slot.name->setString(content.type == R_GOLD ? getLang("101134") : LibaoCommonFunc::itemName(content.id));
            slot.count->setString(content.count.text());
        }
    }

    std::shared_ptr<Lua_SevenDayPayNewCell_ui> ui;
};

// One of the ten places for prizes. show() rebuilds the picture for a new record, while
// showBonus() only renews the timer and so can run at each update.
class PrizeSlot : public Node {
public:
    static std::shared_ptr<PrizeSlot> create() {
        auto slot = std::make_shared<PrizeSlot>();
        return SevenDayPrize_ui::create(*slot) ? slot : nullptr;
    }

    // Null empties and hides the slot. The old picture goes first in either case, so that repeated
    // calls do not pile pictures up.
    void show(const SevenDayPrize* prize) {
        ui->m_picNode->removeAllChildren();
        setVisible(prize != nullptr);
        if (!prize) return;
        const NodePtr picture = sevenDayPrizes::Row(prize->id).picture();
        const Size room = ui->m_picNode->getContentSize();
        picture->setPosition(room.width / 2, room.height / 2);
        ui->m_picNode->addChild(picture);
        showBonus(*prize);
    }
    // The time left is worked out anew from the world time at each call, so the timer disappears
    // by itself once bonusEnd has passed.
    void showBonus(const SevenDayPrize& prize) {
        const double left = prize.bonusEnd - getWorldTime();
        ui->m_timerNode->setVisible(left > 0);
        if (left > 0) ui->m_timerLabel->setString(format_time(left));
    }

    std::shared_ptr<SevenDayPrize_ui> ui;
};

// A draw goes from onRewardClick() through the server's answer in newPageGetDrawReward(), which
// sets drawn_ and starts the light. newPageUpdate() moves the light, then has
// newPageShowDrawReward() tell the result and rest() free the page. As long as drawn_ holds a
// value the page counts as busy, and neither draws nor sells.
class SevenDayDraw : public SevenDayLook {
public:
    bool build(int page, Size size);

    void show(const SevenDayRecordPtr& record) override;
    void newPageUpdate() override;
    bool isBusy() const override { return drawn_.has_value(); }
    void onEnter() override {
        // onRewardClick() has turned the button off, and this notice brings it back through
        // initNewPagePanelData(). It may come before the first record, hence the check.
        CCSafeNotificationCenter::observe(this, kNotDrawn, [this] {
            if (record_) initNewPagePanelData();
        });
    }

    void onRewardClick();
    void onBuyBtnClick();

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float) override { endTouch(x); }
    void onTouchCancelled(float x, float) override { endTouch(x); }

    std::shared_ptr<SevenDayDraw_ui> ui;

private:
    enum class Touched { Nothing, Strip, Prize };

    // The prizes.
    void initNewPagePanelData();
    void newPageGetDrawReward(const SevenDayDrawn& drawn);
    void newPageShowDrawReward();
    void rest();
    void describe(std::size_t slot);
    std::array<Node*, kSlots> places() const;

    // The packs.
    void setNewTable();
    /// From 0.
    void setStageInfoData(std::size_t card);
    void showStage();
    // Needs a record with at least one pack, and card_ within it; callers check for empty stages
    // first.
    const SevenDayStage& stage() const { return record_->stages[card_]; }
    float stripWidth() const { return ui->m_stageListNode->getContentSize().width; }
    float dragged(float x) const;
    void endTouch(float x);

    void addWinners();
    void runWinner();

    int page_ = 1;
    SevenDayRecordPtr record_;
    // Plain pointers, as are the nodes below: the node tree owns what they point to.
    std::array<PrizeSlot*, kSlots> slots_{};
    Node* description_ = nullptr;
    Node* strip_ = nullptr;
    PageDots* dots_ = nullptr;
    // The pack in front, from 0. Texts, price and buy button all follow it through stage().
    std::size_t card_ = 0;

    RunningLight light_;
    /// The prize onto which the light runs.
    std::optional<SevenDayDrawn> drawn_;

    Touched touched_ = Touched::Nothing;
    Vec2 pressed_;
    // Where the strip stood when the finger came down; a drag is added to this and not to the last
    // position.
    float offset_ = 0;

    std::vector<SevenDayWinner> winners_;
    // Index of the next winner to tell. Those before it stay in winners_, so that a later record
    // does not bring them up again.
    std::size_t told_ = 0;
    // True while a chain of runWinner() calls is under way; it keeps addWinners() from starting a
    // second one on the same label.
    bool isTelling_ = false;
};

bool SevenDayDraw::build(int page, Size size) {
    constexpr float kLeastHeight = 800;
    page_ = page;
    setContentSize(size);
    // A lower page shows all of it smaller.
    const float height = std::max(size.height, kLeastHeight);
    // The layout is loaded for a height of at least 800 and then scaled to fit: a page 600 high
    // gets a scale of 0.75, anchored at the middle of its lower edge.
    if (!CCBReaderLoad<SevenDayDraw_ui>(*this, 0, Size{size.width, height})) return false;
    ui->nodeccb->setScale(size.height / height);
    ui->nodeccb->setAnchorPoint(0.5F, 0);
    ui->nodeccb->setIgnoreAnchorPointForPosition(false);
    ui->nodeccb->setPosition(size.width / 2, 0);
    addChild(ui->nodeccb);
    constexpr float kAboveMiddle = 60;
    for (Node* pillar : {ui->m_tagNode1, ui->m_tagNode2})
        addWrapSprite(pillar, "Lord_equipment_zhuzi3.png", height / 2 - kAboveMiddle);
    addWrapSprite(ui->m_downWallNode, "activity1_wall.png", height / 2);
    const auto all = places();
    for (std::size_t i = 0; i < kSlots; ++i) {
        const auto slot = PrizeSlot::create();
        if (!slot) return false;
        slots_[i] = slot.get();
        all[i]->addChild(slot);
    }
    // The page works without this panel, so each use of description_ checks it for null.
    if (const NodePtr panel = CommonItemDescNode::create()) {
        description_ = panel.get();
        panel->setVisible(false);
        ui->m_descNode->addChild(panel);
    }
    const NodePtr strip = Node::create();
    strip_ = strip.get();
    ui->m_stageListNode->addChild(strip);
    const auto dots = PageDots::create();
    dots_ = dots.get();
    ui->m_pointNode->addChild(dots);
    return true;
}

void SevenDayDraw::show(const SevenDayRecordPtr& record) {
    const bool isFirst = !record_;
    // Must be read before record_ is replaced, since stage() looks into the record held now.
    const std::string before = isFirst || record_->stages.empty() ? std::string() : stage().id;
    record_ = record;
    initNewPagePanelData();
    addWinners();
    ui->m_stageNode->setVisible(!record->stages.empty());
    if (record->stages.empty()) {
        // The finger may still be on what was there.
        touched_ = Touched::Nothing;
        return;
    }
    setNewTable();
    // setNewTable() may have put another pack in front, without the player having moved the strip.
    if (!isFirst && stage().id != before) underFinger::changedByItself(*this);
}

// Does nothing until the first show(). Each call moves the light by one tick, so the caller's
// interval sets its speed; kTick has to match that interval.
void SevenDayDraw::newPageUpdate() {
    constexpr float kTick = 0.05F, kHold = 1, kRest = 2;
    if (!record_) return;
    for (std::size_t i = 0; i < std::min(kSlots, record_->prizes.size()); ++i) slots_[i]->showBonus(record_->prizes[i]);
    if (!record_->stages.empty()) showStage();
    if (!light_.isRunning()) return;
    light_.tick();
    // Slots are counted from 1, places from 0.
    ui->m_nodeLight->setPosition(places()[light_.slot() - 1]->getPosition());
    // Only the tick on which the light comes to rest gets past this line, so the closing sequence
    // is started once for each draw.
    if (light_.isRunning()) return;
    // The light stays on the prize for 1 second before the result is told; rest() follows 1.95
    // seconds later. Until then drawn_ keeps the page busy.
    ui->m_nodeLight->runAction(
        actions::sequence({actions::delay(kHold), actions::call([this] { newPageShowDrawReward(); }),
                           actions::delay(kRest - kTick), actions::call([this] { rest(); })}));
}

std::array<Node*, kSlots> SevenDayDraw::places() const {
    return {ui->m_node1, ui->m_node2, ui->m_node3, ui->m_node4, ui->m_node5,
            ui->m_node6, ui->m_node7, ui->m_node8, ui->m_node9, ui->m_node10};
}

// Slots beyond the prizes of the record are hidden, and prizes beyond the tenth have no slot. The
// button needs both a draw left and a page at rest.
void SevenDayDraw::initNewPagePanelData() {
    for (std::size_t i = 0; i < kSlots; ++i)
        slots_[i]->show(i < record_->prizes.size() ? &record_->prizes[i] : nullptr);
    ui->m_leftTimeLbl->setString(getLang("9400599", record_->draws));
    ui->m_btnDrawReward->setEnabled(record_->draws != 0 && !isBusy());
}

void SevenDayDraw::onRewardClick() {
    if (isBusy() || record_->draws == 0) return;
    // The page is not busy until the answer arrives, so the button itself has to hold off a second
    // click in the meantime.
    ui->m_btnDrawReward->setEnabled(false);
    SevenDayPayController::DrawCommand(page_,
                                       tied(this, [this](const SevenDayDrawn& drawn) { newPageGetDrawReward(drawn); }));
}

/// The light waits for who looks at another screen by now.
void SevenDayDraw::newPageGetDrawReward(const SevenDayDrawn& drawn) {
    record_->draws = drawn.draws;
    // The light can run for one prize at a time; an answer that comes during a run is told at once
    // and leaves drawn_ alone.
    if (isBusy()) return SevenDayPayController::tellDrawn(drawn);
    // Only prizes that have a slot are searched, as the light could not stop on any other.
    const auto end = record_->prizes.begin() + static_cast<std::ptrdiff_t>(std::min(kSlots, record_->prizes.size()));
    const auto prize =
        std::find_if(record_->prizes.begin(), end, [&](const SevenDayPrize& each) { return each.id == drawn.prize; });
    // For a prize without a place nothing runs, and the button stays off until the page is drawn again.
    if (prize == end) return;
    drawn_ = drawn;
    // The light counts from 1: the prize at index 2 gives an end of 3.
    light_.start(static_cast<int>(prize - record_->prizes.begin()) + 1);
    ui->m_nodeLight->setPosition(places().front()->getPosition());
    ui->m_nodeLight->setVisible(true);
    ui->m_leftTimeLbl->setString(getLang("9400599", record_->draws));
}

// Runs from the closing sequence and needs drawn_ to be set still; rest() clears it only
// afterwards.
void SevenDayDraw::newPageShowDrawReward() {
    ui->m_nodeLight->setVisible(false);
    for (SevenDayPrize& prize : record_->prizes) {
        // The new end goes into the record, from where the next showBonus() takes it for the
        // timer.
        if (prize.id == drawn_->prize && prize.hasBonus && drawn_->bonusEnd > 0) prize.bonusEnd = drawn_->bonusEnd;
    }
    SevenDayPayController::tellDrawn(*drawn_);
    if (!drawn_->rewards) ui->m_btnDrawReward->setEnabled(true);
}

/// The strip goes back to the pack that is for sale.
void SevenDayDraw::rest() {
    light_.stop();
    // Has to come before show(), which turns the draw button on only if the page is no longer
    // busy.
    drawn_.reset();
    ui->m_nodeLight->stopAllActions();
    ui->m_nodeLight->setVisible(false);
    show(record_);
}

// The slot must have a prize; onTouchBegan() sees to that. A prize without a known row opens no
// panel.
void SevenDayDraw::describe(std::size_t slot) {
    constexpr float kAbove = 200;
    constexpr std::size_t kFirstBelow = 5, kLastBelow = 8;
    if (!description_) return;
    const sevenDayPrizes::Row row(record_->prizes[slot].id);
    if (!row.isKnown()) return;
    CommonItemDescNode::setItemNameAndContent(description_, row.name(), row.description());
    // Slots 5 to 8, counted from 0, lift the panel by 200: one 120 high is set at 260 instead of
    // 60.
    const bool isBelow = slot >= kFirstBelow && slot <= kLastBelow;
    description_->setPositionY(description_->getContentSize().height / 2 + (isBelow ? kAbove : 0));
    description_->setVisible(true);
}

// Needs at least one pack: with none, the size less one would wrap round to a huge index.
void SevenDayDraw::setNewTable() {
    constexpr int kDots = 7;
    strip_->removeAllChildren();
    for (std::size_t i = 0; i < record_->stages.size(); ++i) {
        const auto card = SevenDayPayNewCell::create(record_->stages[i]);
        if (!card) continue;
        // The place follows from the index in the record, so a card that failed to load leaves a
        // gap and the others still match card_.
        card->setPosition(static_cast<float>(i) * stripWidth(), 0);
        strip_->addChild(card);
    }
    dots_->setCount(kDots);
    const auto next =
        std::ranges::find_if(record_->stages, [this](const SevenDayStage& each) { return !record_->isBought(each); });
    const auto last = record_->stages.size() - 1;
    // Brings the first pack not yet bought to the front: with three of seven bought that is index
    // 3. When all are bought the search ends at 7, and the limit makes it 6, the last card.
    setStageInfoData(std::min(last, static_cast<std::size_t>(next - record_->stages.begin())));
    // A slide left over from endTouch() would otherwise pull the strip away from the position set
    // next.
    strip_->stopAllActions();
    strip_->setPosition(-static_cast<float>(card_) * stripWidth(), 0);
}

void SevenDayDraw::setStageInfoData(std::size_t card) {
    constexpr std::size_t kNamed = 7;
    constexpr int kFirstName = 9000033;
    // Set before all else, because stage() below reads it.
    card_ = card;
    dots_->show(static_cast<int>(card));
    // The first seven cards take their titles from consecutive texts, so card 2 gets 9000035; from
    // index 7 on the pack's own name is the key.
    ui->m_stageTimeLabel->setString(
        getLang(card < kNamed ? std::to_string(kFirstName + static_cast<int>(card)) : stage().name));
    const bool isBought = record_->isBought(stage());
    ui->m_normalKeyNode->setVisible(!isBought);
    ui->m_newPriceLabel->setString(priceOf(stage()));
    showOldPrice(stage(), *ui->m_oldPriceLabel, *ui->m_oldPriceSign);
    // Measured after showOldPrice() has written the price, so that the line is as wide as the new
    // text.
    ui->m_oldPriceSign->setContentSize(ui->m_oldPriceLabel->getContentSize().width,
                                       ui->m_oldPriceSign->getContentSize().height);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnBuy, isBought ? getLang("180015") : std::string());
    showStage();
}

void SevenDayDraw::onBuyBtnClick() {
    if (isBusy() || record_->stages.empty()) return;
    // This lasts until the next showStage(), which sets the button again from canBuy().
    ui->m_btnBuy->setEnabled(false);
    SevenDayPayController::callPayment(*record_, stage());
}

// Called at each update as well as on a change of card, so the countdown runs on and the button
// follows the record. Only the next pack in turn shows a wait.
void SevenDayDraw::showStage() {
    constexpr float kAboveWait = 8;
    const bool waits = record_->isNext(stage()) && record_->wait() > 0;
    ui->m_normalKeyNode->setPositionY(waits ? kAboveWait : 0);
    ui->m_countDownLbl->setString(waits ? waitText(*record_) : std::string());
    ui->m_btnBuy->setEnabled(record_->canBuy(stage()));
}

bool SevenDayDraw::onTouchBegan(float x, float y) {
    if (!record_) return false;
    pressed_ = {x, y};
    if (!record_->stages.empty() && isTouchInside(ui->m_stageListNode, x, y)) {
        touched_ = Touched::Strip;
        // Stopped before its position is read, so a strip caught in the middle of a slide is
        // dragged on from where it is.
        strip_->stopAllActions();
        offset_ = strip_->getPositionX();
        return true;
    }
    for (std::size_t i = 0; i < std::min(kSlots, record_->prizes.size()); ++i) {
        if (!isTouchInside(slots_[i], x, y)) continue;
        touched_ = Touched::Prize;
        describe(i);
        return true;
    }
    // Neither strip nor prize was hit, and touched_ stays Nothing.
    return false;
}

/// In the strip's own points, whatever the scale of the page.
float SevenDayDraw::dragged(float x) const {
    // Both points are converted before they are subtracted, which cancels the area's own position.
    // With a page scale of 0.75 and no other scaling, 75 points on the screen give 100 here.
    const Node& area = *ui->m_stageListNode;
    return area.convertToNodeSpace({x, pressed_.y}).x - area.convertToNodeSpace(pressed_).x;
}

void SevenDayDraw::onTouchMoved(float x, float y) {
    constexpr float kTremble = 20, kLeast = 10;
    if (touched_ == Touched::Prize && description_ && ccpDistance(pressed_, {x, y}) > kTremble)
        description_->setVisible(false);
    if (touched_ != Touched::Strip) return;
    // Leaving the strip's area ends the drag as if the finger had been lifted. touched_ is cleared
    // by that, so later moves and the real end change nothing more.
    if (!isTouchInside(ui->m_stageListNode, x, y)) return endTouch(x);
    if (std::fabs(dragged(x)) < kLeast) return;
    // The last card's position is the limit on the left: three cards 500 wide let the strip move
    // between -1000 and 0.
    const float furthest = -static_cast<float>(record_->stages.size() - 1) * stripWidth();
    strip_->setPositionX(std::clamp(offset_ + dragged(x), furthest, 0.0F));
}

/// A drag over nearly a third of a card moves on to the next one; a shorter one springs back.
void SevenDayDraw::endTouch(float x) {
    constexpr float kEnough = 0.3F, kSeconds = 0.2F;
    if (description_) description_->setVisible(false);
    // The exchange clears the state first, so a second call for the same touch returns here.
    if (std::exchange(touched_, Touched::Nothing) != Touched::Strip) return;
    const float way = dragged(x), cards = -(offset_ + way) / stripWidth();
    // With cards 500 wide and card 1 in front, a drag of -200 gives 1.4 cards, and 1.4 - 0.3
    // rounds up to 2. A drag of -100 gives 1.2, and 0.9 rounds up to 1 again. To the right the
    // same holds with floor.
    const float target = way < 0 ? std::ceil(cards - kEnough) : std::floor(cards + kEnough);
    const float last = static_cast<float>(record_->stages.size() - 1);
    // Dragging the first card to the right can give -1, so the limits must apply before the
    // conversion to an unsigned index.
    setStageInfoData(static_cast<std::size_t>(std::clamp(target, 0.0F, last)));
    strip_->runAction(actions::moveTo(kSeconds, {-static_cast<float>(card_) * stripWidth(), 0}));
}

/// Each is told once.
void SevenDayDraw::addWinners() {
    for (const SevenDayWinner& winner : record_->winners) {
        if (std::ranges::find(winners_, winner) == winners_.end()) winners_.push_back(winner);
    }
    // If a chain is running, it reaches the added winners by itself.
    if (!isTelling_) runWinner();
}

// Tells the next winner and calls itself again at the end of the run, until told_ has reached the
// end of the list.
void SevenDayDraw::runWinner() {
    constexpr float kApart = 4, kSeconds = 10;
    isTelling_ = told_ < winners_.size();
    ui->m_tipsRollNode->setVisible(false);
    if (!isTelling_) return;
    const SevenDayWinner& winner = winners_[told_++];
    const sevenDayPrizes::Row prize(winner.prize);
    // told_ has already moved on, so skipping an unknown prize cannot repeat the same winner.
    if (!prize.isKnown()) return runWinner();
    Label& label = *ui->m_rollLabel;
    label.setString(getLang("9400596", "<" + winner.alliance + ">" + winner.role, prize.name()));
    const float middle = label.getPositionY(), from = ui->m_tipsRollNode->getContentSize().width;
    // The label is placed at the far edge while the strip is still hidden, so it does not flash up
    // at its old position. A text 300 wide in a node 600 wide then runs from 600 to -300 in ten
    // seconds.
    label.runAction(actions::sequence({actions::delay(kApart), actions::place({from, middle}),
                                       actions::call([this] { ui->m_tipsRollNode->setVisible(true); }),
                                       actions::moveTo(kSeconds, {-label.getContentSize().width, middle}),
                                       actions::call([this] { runWinner(); })}));
}

}  // namespace

// Gives null if the layout or one of the slots could not be built, so the caller has to check.
std::shared_ptr<SevenDayLook> createSevenDayDraw(int page, Size size) {
    auto look = std::make_shared<SevenDayDraw>();
    return look->build(page, size) ? look : nullptr;
}
