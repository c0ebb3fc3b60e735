// The event of the golden eggs: thirty eggs to smash, one by one or all at once.
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "EggRhexisCell_ui.h"
#include "EggRhexisView_ui.h"
#include "engine/Effects.h"
#include "engine/Shake.h"
#include "engine/Sprite.h"
#include "game/controller/EggController.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/eggRhexis/EggRhexisBoxCell.h"
#include "game/eggRhexis/EggRhexisEggCell.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr std::size_t kInRow = 5;

std::shared_ptr<SkeletonAnimation> skeleton(const std::string& animation, bool loops) {
    return createDownloadedSkeleton("Spine/other/zadan.json", "GoldEggHammer.atlas", animation, loops);
}

/// What the eggs of a row need from their screen.
struct EggRow {
    std::function<void(EggRhexisEggCell&)> tapped;
    Node* effects;
};

// A table row of five eggs. They are created once and kept; refreshCell only gives them new
// positions when the row is used again.
class EggRhexisCell : public TableViewCell {
public:
    void refreshCell(const EggRow& row, int idx) {
        // Only missing eggs are created, so they keep the callback and layer of the first row
        // passed in. That works because showBoard gives every row the same ones.
        for (std::size_t i = cells.size(); i < kInRow; ++i) {
            const auto egg = EggRhexisEggCell::create(static_cast<int>(i), row.tapped, row.effects);
            if (!egg) return;
            addChild(egg);
            cells.push_back(egg.get());
        }
        // Positions run on from row to row: row 2, column 3 is egg 13.
        for (std::size_t i = 0; i < kInRow; ++i) cells[i]->show(idx * static_cast<int>(kInRow) + static_cast<int>(i));
    }

    std::shared_ptr<EggRhexisCell_ui> ui;
    std::vector<EggRhexisEggCell*> cells;
};

}  // namespace

// The screen of the event, driven by notifications: kEggBoard lays out the board, kEggSmashed and
// kAllEggsSmashed play a result, and both of these can end in leave(), which slides the eggs off
// before the next board is shown. isBoardThere guards smashing and refreshing, so that neither
// starts while a board is on its way in or out. The layer m_effectNode carries the big hammer, the
// sign of the multiple and the lights of the eggs.
class EggRhexisView : public PopupBaseView {
public:
    static std::shared_ptr<EggRhexisView> create();

    void onEnter() override;
    void onRefreshButtonClick();
    void onRankListButtonClick() { openFull("EggRankView", {"57175"}); }
    void onRankSmashingAllClick();

    std::shared_ptr<EggRhexisView_ui> ui;

private:
    void tick();
    bool isBoardThere();
    void smash(EggRhexisEggCell& egg);
    /// A plain question, or the word that the gold doesn't suffice.
    void askForGold(std::string_view text, int (*price)(), std::function<void()> act) const;
    void smashed(const Dictionary& reply);
    void allSmashed(const Dictionary& reply);
    void shakeAndClear(const Array& rewards);
    void leave(bool asks = false);
    void showBoard();
    void setLabel() const;
    void showBoxes();
    void refreshBoxProgress();
    void showMultiple(int multiple);

    // Set by the first showBoard and never reset. It tells a first request that failed from a
    // later one, and keeps the boxes from being added twice.
    bool m_isInited = false;
    /// The end of the day on which the screen was opened.
    double countsTo_ = 0;
    /// What lies there makes room for the next board.
    bool isLeaving_ = false;
    /// The sign of a multiplied reward.
    Node* animationObj2 = nullptr;
};

namespace {

const ScreenRows screens{{"EggRhexisView", creates<&EggRhexisView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<EggRhexisView> EggRhexisView::create() {
    CCLoadSprite::loadDynamicResourceByName("GoldEgg");
    auto view = std::make_shared<EggRhexisView>();
    if (!EggRhexisView_ui::create(*view)) return nullptr;
    if (const auto egg = CCLoadSprite::createSprite("zadan_danzhuan_6_3_.png")) {
        constexpr float kIcon = 0.2f;
        egg->setScale(kIcon);
        view->ui->m_eggNode->addChild(egg);
    }
    return view;
}

void EggRhexisView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("175400"));
    EggController::sendGetEgglist(ui->m_listNode);
    CCSafeNotificationCenter::observe(this, kEggBoard, [this] {
        // While the old eggs still slide, a new board isn't drawn; leave() calls showBoard when
        // they are gone.
        if (!isLeaving_) showBoard();
    });
    CCSafeNotificationCenter::observe(this, kEggSmashed, [this](const Value& reply) { smashed(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kAllEggsSmashed,
                                      [this](const Value& reply) { allSmashed(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kEggBuffGone, [this] { showMultiple(0); });
    scheduleInScene([this](float) { tick(); }, 1);
}

void EggRhexisView::tick() {
    // countsTo_ is 0 until the first board arrives, which leaves both countdowns blank.
    const double left = countsTo_ - getTimeStamp();
    const std::string countdown = left > 0 ? format_time(left) : "";
    ui->m_refresh_count->setString(countdown);
    ui->m_hammer_count->setString(countdown);
    // A new one was refused: the old one is back.
    if (!ui->m_listNode->isVisible() && !EggController::isBoardAwaited()) showBoard();
}

/// Nothing is smashed or paid for while there is none. One that was refused at first is asked for again.
bool EggRhexisView::isBoardThere() {
    if (m_isInited && !isLeaving_ && ui->m_listNode->isVisible() && !EggController::isBoardAwaited()) return true;
    if (m_isInited || isRequested("goldeggs.info")) tellAnswerAwaited();
    else EggController::sendGetEgglist(ui->m_listNode);
    return false;
}

void EggRhexisView::showBoard() {
    ui->m_listNode->setVisible(true);
    // Smashing all is offered for an untouched board only; one broken egg disables the button.
    ui->m_SmahingAllButton->setEnabled(std::ranges::all_of(eggs().eggs(), &EggRecord::isWhole));
    const EggRow row{[this](EggRhexisEggCell& egg) { smash(egg); }, ui->m_effectNode};
    // Rounded up to whole rows: 30 eggs give 34 / 5 = 6 rows, and 26 give 30 / 5 = 6 as well.
    ui->updateTableViewDataSource<EggRhexisCell>(
        ui->m_listNode, std::vector<EggRow>((eggs().eggs().size() + kInRow - 1) / kInRow, row));
    // The boxes and the end of the day are taken from the first board only. showBoxes adds nodes
    // without removing old ones, so it must not run twice.
    if (!std::exchange(m_isInited, true)) {
        showBoxes();
        countsTo_ = eggs().dayEnd();
        tick();
    }
    refreshBoxProgress();
    setLabel();
}

void EggRhexisView::setLabel() const {
    EggController& event = eggs();
    ui->m_eggLabel->setString(std::to_string(event.getTypeEggCount().left));
    ui->m_hammerLabel->setString(CC_CMDITOA(event.getFreeTime()));
    ui->m_beforeLabel->setString(decimals(event.m_price_all, 0));
    strikeOut(*ui->m_strikeNode, *ui->m_beforeLabel);
    ui->m_laterLabel->setString(decimals(event.m_k10, 0));
    ui->m_refreshLabel->setString(event.getFlushGold() == 0 ? getLang("175401")
                                                            : getLang("107010", event.getFlushGold()));
    UIComponent::updateGold(GlobalData::playerInfo().gold());
}

// The price is a function, not a number, so that the check and the text each read the amount that
// holds at that moment.
void EggRhexisView::askForGold(std::string_view text, int (*price)(), std::function<void()> act) const {
    if (GlobalData::playerInfo().gold() < price()) {
        YesNoDialog::show(getLang("104912"));
        return;
    }
    askToPay(this, {.text = [text, price] { return getLang(text, price()); },
                    .price = price,
                    .pay = [act = std::move(act)](int) { act(); }});
}

void EggRhexisView::smash(EggRhexisEggCell& egg) {
    if (!isBoardThere()) return;
    // A free smash, or any smash after the question was put once, skips the question.
    if (!eggs().isNextSmashPaid() || !eggs().m_show_conform) return egg.kickEggOperate();
    // Only the first one is asked about, whatever the answer.
    eggs().m_show_conform = false;
    askForGold(
        "175417", [] { return eggs().getGoldCost(); }, tied(&egg, [&egg] { egg.kickEggOperate(); }));
}

void EggRhexisView::smashed(const Dictionary& reply) {
    const int position = reply.dictionary("infoDic").integer("pos", -1);
    // The position refers to the board that was smashed, so this has to come before setEggList
    // replaces it below.
    if (position >= 0 && position < static_cast<int>(eggs().eggs().size())) {
        const EggRecord& egg = eggs().eggs()[position];
        eggs().setOpenTypedEggAdd(egg.type == EggRecord::kGolden, position);
    }
    ui->m_SmahingAllButton->setEnabled(false);
    if (reply.has("multiple")) showMultiple(reply.integer("multiple"));
    refreshBoxProgress();
    setLabel();
    // A list of more than one egg is taken as the next board. Raising isLeaving_ first blocks taps
    // and keeps kEggBoard from drawing over the breaking egg; leave() follows a second later,
    // which gives the hammer time.
    if (const Array next = reply.array("list"); next.size() > 1) {
        isLeaving_ = true;
        eggs().setEggList(next);
        performWithDelay(
            this, [this] { leave(); }, 1);
    }
}

void EggRhexisView::showMultiple(int multiple) {
    // The old sign goes first, so that two never overlap, and a multiple of 0 simply removes it.
    if (animationObj2) animationObj2->removeFromParent();
    animationObj2 = nullptr;
    if (multiple <= 0) return;
    constexpr float kWidth = 620, kHeight = 710;
    // A multiple of 1 draws sign 1, 2 to 4 draw sign 3, and 5 or more draw sign 5.
    const int drawn = multiple >= 5 ? 5 : multiple > 1 ? 3 : multiple;
    const auto sign = skeleton("kuangshanx" + std::to_string(drawn) + "_", true);
    if (!sign) return;
    const Size size = ui->m_listNode->getContentSize();
    // The sign is stretched to cover the list: over one of 310 by 355 both factors are 0.5.
    sign->setScale(size.width / kWidth, size.height / kHeight);
    sign->setPosition(ui->m_listNode->getPositionX() + size.width / 2,
                      ui->m_listNode->getPositionY() + size.height / 2);
    animationObj2 = sign.get();
    ui->m_effectNode->addChild(sign);
}

void EggRhexisView::onRankSmashingAllClick() {
    if (!isBoardThere()) return;
    EggController::smashAll(ui->m_bg);
    // Off at once, so that a second click can't send the request again before the reply. showBoard
    // turns it back on if all eggs are whole.
    ui->m_SmahingAllButton->setEnabled(false);
}

void EggRhexisView::allSmashed(const Dictionary& reply) {
    const Array rewards = reply.array("reward");
    // From here until leave() has finished, isBoardThere answers no, so no egg can be smashed
    // during the animation.
    isLeaving_ = true;
    setLabel();
    refreshBoxProgress();
    const auto hammer = skeleton("hammer_", false);
    // Without the skeleton its finished callback would never come, so the clearing starts
    // directly.
    if (!hammer) return shakeAndClear(rewards);
    constexpr float kSize = 0.8f;
    hammer->setScale(kSize);
    hammer->setPosition(ui->m_listNode->getContentSize().width / 2, 0);
    ui->m_effectNode->addChild(hammer);
    hammer->finished = [this, rewards, blow = hammer.get()] {
        blow->removeFromParent();
        shakeAndClear(rewards);
    };
}

void EggRhexisView::shakeAndClear(const Array& rewards) {
    constexpr float kShake = 0.4f, kPause = 0.5f;
    ui->m_bg->runAction(actions::shake(kShake, {16, 13}));
    // The eggs break at 0.4 s, when the shake ends, and leave() starts at 0.9 s. With its half
    // second for the slide, the next board appears at about 1.4 s.
    runAction(actions::sequence({actions::delay(kShake), actions::call([] {
                                     for (const auto& [position, cell] : eggs().eggCells()) {
                                         if (const auto egg = cell.lock()) egg->playSmashingClear();
                                     }
                                 }),
                                 actions::delay(kPause), actions::call([this, rewards] {
                                     leave();
                                     if (!rewards.empty()) PortActController::flyReward(rewards, true);
                                 })}));
}

void EggRhexisView::onRefreshButtonClick() {
    // A second one would no longer be free.
    if (!isBoardThere()) return;
    if (eggs().getFlushGold() == 0) return leave(true);
    askForGold(
        "175429", [] { return eggs().getFlushGold(); }, tied(this, [this] { leave(true); }));
}

/// The eggs slide off, and the next board comes: the one that is known, or a new one from the server.
void EggRhexisView::leave(bool asks) {
    constexpr float kSeconds = 0.5f;
    isLeaving_ = true;
    // The target is in each row's own coordinates, so the eggs of a row gather at one point
    // relative to that row: with a list width of 640, at x = 270.
    const Vec2 to{ui->m_listNode->getContentSize().width / 2 - 50, -100};
    for (const auto& [position, cell] : eggs().eggCells()) {
        if (const auto egg = cell.lock()) egg->runAction(actions::moveTo(kSeconds, to));
    }
    performWithDelay(
        this,
        [this, asks] {
            // Cleared before the request goes out; otherwise the observer of kEggBoard would
            // ignore the new board.
            isLeaving_ = false;
            if (!asks) return showBoard();
            // Hiding the list marks the wait: isBoardThere refuses input, and once no board is
            // awaited any more, tick() brings the old one back.
            ui->m_listNode->setVisible(false);
            EggController::sendGetEgglist(ui->m_bg, true);
        },
        kSeconds);
}

namespace {

constexpr float kPerBox = 100;

}  // namespace

void EggRhexisView::showBoxes() {
    const std::size_t count = eggs().getBoxReward().size();
    const Size view = ui->m_boxListNode->getViewSize();
    // Four boxes fill the visible width, so six make the scroll area one and a half times as wide.
    ui->m_boxListNode->setScrollSize({view.width * static_cast<float>(count) / 4, view.height});
    ui->m_progressTrack->setContentSize(
        {kPerBox * static_cast<float>(count), ui->m_progressTrack->getContentSize().height});
    for (std::size_t i = 0; i < count; ++i) {
        const auto box = EggRhexisBoxCell::create(static_cast<int>(i));
        if (!box) return;
        box->setPosition(102 * static_cast<float>(i) + 43, 0);
        ui->m_boxListNode->getContainer()->addChild(box);
    }
}

/// Each box stands for a hundred points of the bar. One that was reached never looks as if it weren't.
void EggRhexisView::refreshBoxProgress() {
    const auto& boxes = eggs().getBoxReward();
    const double score = eggs().getScore();
    float length = 0;
    if (!boxes.empty()) {
        // Finds the first box not yet reached, which relies on the boxes being sorted by rising
        // score.
        const auto next = std::ranges::find_if(boxes, [&](const EggScoreBox& box) { return score < box.score; });
        const bool isFull = next == boxes.end() || score >= eggs().getMaxScore();
        const auto before =
            static_cast<float>(isFull ? boxes.size() - 1 : static_cast<std::size_t>(next - boxes.begin()));
        const double target = isFull ? eggs().getMaxScore() : next->score;
        const double share = target > 0 ? std::min(1.0, score / target) : 1;
        // Take boxes at 100, 300 and 600 and a maximum of 600. A score of 240 has one box behind
        // it and a share of 240 / 300 = 0.8, so the length is 200 * 0.8 = 160. At 110 the share
        // gives only about 73, and the 100 of the box already reached wins. At 600, before is 2
        // and the length is the full 300.
        length = std::max(before * kPerBox, (before + 1) * kPerBox * static_cast<float>(share));
    }
    ui->m_progress->setVisible(length > 0);
    ui->m_progress->setScaleX(length / (ui->m_progress->getContentSize().width - 8));
}
