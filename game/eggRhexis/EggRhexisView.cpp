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
#include "EggRhexisCell_ui.h"
#include "EggRhexisView_ui.h"
#include "engine/Effects.h"
#include "engine/Shake.h"
#include "engine/Sprite.h"
#include "game/controller/EggController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/eggRhexis/EggRhexisBoxCell.h"
#include "game/eggRhexis/EggRhexisEggCell.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr std::size_t kInRow = 5;

EggController& eggs() { return EggController::getInstance(); }

std::shared_ptr<SkeletonAnimation> skeleton(const std::string& animation, bool loops) {
    return createDownloadedSkeleton("Spine/other/zadan.json", "GoldEggHammer.atlas", animation, loops);
}

/// What the eggs of a row need from their screen.
struct EggRow {
    std::function<void(int)> tapped;
    Node* effects;
};

class EggRhexisCell : public TableViewCell {
public:
    static std::shared_ptr<EggRhexisCell> create(int) {
        auto cell = std::make_shared<EggRhexisCell>();
        return EggRhexisCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const EggRow& row, int idx) {
        for (std::size_t i = cells.size(); i < kInRow; ++i) {
            const auto egg = EggRhexisEggCell::create(static_cast<int>(i), row.tapped, row.effects);
            if (!egg) return;
            addChild(egg);
            cells.push_back(egg.get());
        }
        for (std::size_t i = 0; i < kInRow; ++i) cells[i]->show(idx * static_cast<int>(kInRow) + static_cast<int>(i));
    }

    std::shared_ptr<EggRhexisCell_ui> ui;
    std::vector<EggRhexisEggCell*> cells;
};

}  // namespace

class EggRhexisView : public PopupBaseView {
public:
    static std::shared_ptr<EggRhexisView> create();

    void onEnter() override;
    void onExit() override;
    void onRefreshButtonClick();
    void onRankListButtonClick() { openFull("EggRankView", {"57175"}); }
    void onRankSmashingAllClick();

    std::shared_ptr<EggRhexisView_ui> ui;

private:
    enum class Board : std::uint8_t {
        Away,      ///< until the next one is there
        Shown,     ///< takes taps
        Breaking,  ///< its end is being played
        Leaving,
    };

    void tick();
    void smash(int position);
    void send(int position);
    /// A plain question, or the word that the gold doesn't suffice.
    void askForGold(std::string_view text, int (*price)(), std::function<bool()> holds,
                    std::function<void()> act) const;
    void smashed(const Dictionary& reply);
    void allSmashed(const Dictionary& reply);
    void shakeAndClear();
    void flyHeld();
    void leave(bool asks = false);
    void showBoard();
    void setLabel();
    void showBoxes();
    void refreshBoxProgress();
    void showMultiple(int multiple);
    void eachEgg(const std::function<void(EggRhexisEggCell&)>& act) const;

    Board state_ = Board::Away;
    std::vector<EggScoreBox> m_box_data;
    std::vector<Node*> boxes_;
    /// The sign of a multiplied reward.
    Node* animationObj2 = nullptr;
    /// What all eggs held, until it has been shown.
    Array held_;
};

namespace {

const ScreenRows screens{{"EggRhexisView", creates<&EggRhexisView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<EggRhexisView> EggRhexisView::create() {
    CCLoadSprite::loadDynamicResourceByName("GoldEgg");
    auto view = std::make_shared<EggRhexisView>();
    if (!EggRhexisView_ui::create(*view)) return nullptr;
    const EggRhexisView_ui& ui = *view->ui;
    if (const auto egg = CCLoadSprite::createSprite("zadan_danzhuan_6_3_.png")) {
        constexpr float kIcon = 0.2f;
        egg->setScale(kIcon);
        ui.m_eggNode->addChild(egg);
    }
    view->setLabel();
    return view;
}

void EggRhexisView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("175400"));
    // What was being played when another screen came is over.
    stopAllActions();
    state_ = Board::Away;
    eggs().sendGetEgglist(ui->m_listNode);
    CCSafeNotificationCenter::observe(this, kEggBoard, [this] {
        if (state_ == Board::Shown || state_ == Board::Away) showBoard();
    });
    CCSafeNotificationCenter::observe(this, kEggSmashed, [this](const Value& reply) { smashed(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kAllEggsSmashed,
                                      [this](const Value& reply) { allSmashed(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kEggBuffGone, [this] { showMultiple(0); });
    // After a refusal the board is soon back.
    constexpr float kSeconds = 0.25f;
    scheduleInScene([this](float) { tick(); }, kSeconds);
}

void EggRhexisView::onExit() {
    animationObj2 = nullptr;
    ui->m_effectNode->removeAllChildren();
    flyHeld();
}

void EggRhexisView::tick() {
    if (state_ == Board::Away && !eggs().isBoardAwaited()) showBoard();
    else setLabel();
}

void EggRhexisView::showBoard() {
    state_ = Board::Shown;
    const EggRow row{[this](int position) { smash(position); }, ui->m_effectNode};
    ui->updateTableViewDataSource<EggRhexisCell>(
        ui->m_listNode, std::vector<EggRow>((eggs().eggs().size() + kInRow - 1) / kInRow, row));
    if (m_box_data != eggs().getBoxReward()) showBoxes();
    setLabel();
}

void EggRhexisView::setLabel() {
    const EggController& event = eggs();
    ui->m_eggLabel->setString(std::to_string(event.getTypeEggCount()));
    ui->m_hammerLabel->setString(CC_CMDITOA(event.getFreeTime()));
    ui->m_beforeLabel->setString(decimals(event.m_price_all, 0));
    strikeOut(*ui->m_strikeNode, *ui->m_beforeLabel);
    ui->m_laterLabel->setString(decimals(event.m_k10, 0));
    if (!event.eggs().empty()) {
        ui->m_refreshLabel->setString(event.getFlushGold() == 0 ? getLang("175401")
                                                                : getLang("107010", event.getFlushGold()));
    }
    const double left = event.dayEnd() - getTimeStamp();
    const std::string countdown = left > 0 ? format_time(left) : "";
    ui->m_refresh_count->setString(countdown);
    ui->m_hammer_count->setString(countdown);
    const bool isReady =
        state_ == Board::Shown && !event.eggs().empty() && !event.isBoardAwaited() && !event.isSmashing();
    ui->m_refreshButton->setEnabled(isReady);
    // The price is for a whole board.
    ui->m_SmahingAllButton->setEnabled(isReady && !event.isBegun());
    refreshBoxProgress();
}

// --- One egg.

void EggRhexisView::askForGold(std::string_view text, int (*price)(), std::function<bool()> holds,
                               std::function<void()> act) const {
    if (GlobalDataCtr::getPlayerGold() < price()) {
        YesNoDialog::show(getLang("104912"));
        return;
    }
    askToPay(this, {.text = [text, price] { return getLang(text, price()); },
                    .price = price,
                    .holds = std::move(holds),
                    .pay = [act = std::move(act)](int) { act(); }});
}

void EggRhexisView::smash(int position) {
    if (state_ != Board::Shown || !eggs().canSmash(position)) return;
    if (eggs().getFreeTime() > 0 || !eggs().m_show_conform) {
        return send(position);
    }
    // Only the first one is asked about, whatever the answer.
    eggs().m_show_conform = false;
    askForGold(
        "175417", [] { return eggs().getGoldCost(); },
        [position, board = eggs().board()] { return eggs().board() == board && eggs().canSmash(position); },
        tied(this, [this, position] { send(position); }));
}

void EggRhexisView::send(int position) {
    eggs().smash(position);
    eachEgg([position](EggRhexisEggCell& egg) {
        if (egg.position() == position) egg.await();
    });
    setLabel();
}

void EggRhexisView::smashed(const Dictionary& reply) {
    if (reply.has("multiple")) showMultiple(reply.integer("multiple"));
    if (reply.array("list").size() > 1) {
        state_ = Board::Breaking;
        performWithDelay(
            this, [this] { leave(); }, 1);
    }
    setLabel();
}

void EggRhexisView::showMultiple(int multiple) {
    if (animationObj2) animationObj2->removeFromParent();
    animationObj2 = nullptr;
    if (multiple <= 0) return;
    constexpr float kWidth = 620, kHeight = 710;
    const int drawn = multiple >= 5 ? 5 : multiple > 1 ? 3 : multiple;
    const auto sign = skeleton("kuangshanx" + std::to_string(drawn) + "_", true);
    if (!sign) return;
    const Size size = ui->m_listNode->getContentSize();
    sign->setScale(size.width / kWidth, size.height / kHeight);
    sign->setPosition(ui->m_listNode->getPositionX() + size.width / 2,
                      ui->m_listNode->getPositionY() + size.height / 2);
    animationObj2 = sign.get();
    ui->m_effectNode->addChild(sign);
}

// --- All eggs.

void EggRhexisView::onRankSmashingAllClick() {
    if (state_ != Board::Shown || eggs().isBegun() || eggs().isSmashing()) return;
    eggs().smashAll(ui->m_bg);
    setLabel();
}

void EggRhexisView::allSmashed(const Dictionary& reply) {
    state_ = Board::Breaking;
    held_ = reply.array("reward");
    setLabel();
    const auto hammer = skeleton("hammer_", false);
    if (!hammer) return shakeAndClear();
    constexpr float kSize = 0.8f;
    hammer->setScale(kSize);
    hammer->setPosition(ui->m_listNode->getContentSize().width / 2, 0);
    ui->m_effectNode->addChild(hammer);
    hammer->finished = [this, blow = hammer.get()] {
        blow->removeFromParent();
        shakeAndClear();
    };
}

void EggRhexisView::shakeAndClear() {
    ui->m_bg->runAction(actions::shake(0.4f, {16, 13}));
    eachEgg([](EggRhexisEggCell& egg) { egg.playSmashingClear(); });
    performWithDelay(
        this,
        [this] {
            flyHeld();
            leave();
        },
        0.9f);
}

void EggRhexisView::flyHeld() {
    if (const Array rewards = std::exchange(held_, {}); !rewards.empty()) PortActController::flyReward(rewards, true);
}

// --- Another board.

void EggRhexisView::onRefreshButtonClick() {
    if (state_ != Board::Shown || eggs().isBoardAwaited()) return;
    if (eggs().getFlushGold() == 0) return leave(true);
    askForGold(
        "175429", [] { return eggs().getFlushGold(); },
        [board = eggs().board()] { return eggs().board() == board && !eggs().isBoardAwaited(); },
        tied(this, [this] { leave(true); }));
}

/// The eggs slide off, and the next board comes: the one that is known, or a new one from the server.
void EggRhexisView::leave(bool asks) {
    constexpr float kSeconds = 0.5f;
    state_ = Board::Leaving;
    const Vec2 to = ui->m_listNode->convertToWorldSpace({ui->m_listNode->getContentSize().width / 2 - 50, -200});
    eachEgg([&](EggRhexisEggCell& egg) { egg.leave(to, kSeconds); });
    performWithDelay(
        this,
        [this, asks] {
            if (!asks) return showBoard();
            state_ = Board::Away;
            eggs().sendGetEgglist(ui->m_bg, true);
        },
        kSeconds);
    setLabel();
}

void EggRhexisView::eachEgg(const std::function<void(EggRhexisEggCell&)>& act) const {
    for (const auto& row : ui->m_listNode->getCellsInView()) {
        const auto cell = std::dynamic_pointer_cast<EggRhexisCell>(row);
        if (!cell) continue;
        for (EggRhexisEggCell* egg : cell->cells) act(*egg);
    }
}

// --- The score.

namespace {

constexpr float kBoxWidth = 102, kPerBox = 100;

}  // namespace

void EggRhexisView::showBoxes() {
    for (Node* box : std::exchange(boxes_, {})) box->removeFromParent();
    m_box_data = eggs().getBoxReward();
    const float needed = kBoxWidth * (static_cast<float>(m_box_data.size()) + 0.5f);
    const Size view = ui->m_boxListNode->getViewSize();
    ui->m_boxListNode->setScrollSize({std::max(needed, view.width), view.height});
    ui->m_progressTrack->setContentSize(
        {kPerBox * static_cast<float>(m_box_data.size()), ui->m_progressTrack->getContentSize().height});
    for (std::size_t i = 0; i < m_box_data.size(); ++i) {
        const auto box = EggRhexisBoxCell::create(static_cast<int>(i));
        if (!box) return;
        // In its middle the bar reaches its score.
        box->setPosition(kBoxWidth * (static_cast<float>(i) + 0.5f), 0);
        ui->m_boxListNode->getContainer()->addChild(box);
        boxes_.push_back(box.get());
    }
}

/// Each box stands for a hundred points of the bar. One that was reached never looks as if it weren't.
void EggRhexisView::refreshBoxProgress() {
    const auto& boxes = eggs().getBoxReward();
    const double score = eggs().getScore();
    float length = 0;
    if (!boxes.empty()) {
        const auto next = std::ranges::find_if(boxes, [&](const EggScoreBox& box) { return score < box.score; });
        const bool isFull = next == boxes.end() || score >= eggs().getMaxScore();
        const auto before =
            static_cast<float>(isFull ? boxes.size() - 1 : static_cast<std::size_t>(next - boxes.begin()));
        const double target = isFull ? eggs().getMaxScore() : next->score;
        const double share = target > 0 ? std::min(1.0, score / target) : 1;
        length = std::max(before * kPerBox, (before + 1) * kPerBox * static_cast<float>(share));
    }
    ui->m_progress->setVisible(length > 0);
    ui->m_progress->setScaleX(length / ui->m_progress->getContentSize().width);
}
