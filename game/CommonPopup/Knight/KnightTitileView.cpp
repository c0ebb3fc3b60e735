// One knight title: its badges are placed, it is activated, put on and taken off.
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "KnightTitileView_lua_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/ItemRow.h"
#include "game/utility/KnightTitles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/GameClock.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/OnItsWay.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr char kLastSlot[] = "KnightT_G1", kPutButton[] = "KnightT_G3";

class KnightTitileView : public PopupBaseView {
public:
    static std::shared_ptr<KnightTitileView> create(int id);

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 20; }
    void onTap(float x, float y) override;
    void onClickPutBtn();
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45224"); }
    Node* getGuideNode(std::string_view key) override;

    std::shared_ptr<KnightTitileView_lua_ui> ui;

private:
    enum class State {
        Missing,
        InUse,  ///< the worn title holds the only one
        Free,
        Placed,
    };
    struct Slot {
        int badge;
        State state;
        Node* place;
        Node* arc = nullptr;
        /// What a tap must meet.
        Node* touched = nullptr;
    };

    bool isWorn() const { return KnightTitleController::getCurrentOnId() == title_.getItemId(); }
    bool isRunning() const { return title_.getEndTime() > getTimeStamp(); }
    State stateOf(int badge) const;
    void refresh();
    void showSlot(Slot& slot, std::size_t number, std::size_t count);
    void showButton();
    void showDescription();
    void showTime() const;

    void press(std::size_t slot);
    void place(std::size_t slot);
    void send(int id);
    void answered();
    void fly();

    KnightTitle title_;
    std::vector<Slot> slots_;
    Label* timeLabel_ = nullptr;
    std::string guideKey_;
    /// What was asked for, until it is answered: a title, or -1 for none.
    int awaited_ = 0;
    int timeOut_ = 0;
    Waiting waiting_;
};

const ScreenRows screens{
    {"KnightTitileView", creates<&KnightTitileView::create>, {340101}, Shown::Full},
    {"KnightTitileView.ancient", creates<&KnightTitileView::create>, {340203}, Shown::Full},
    {"KnightTitileView.contract", creates<&KnightTitileView::create>, {340302}, Shown::Full},
};

std::string badgeName(int badge) { return ToolController::getToolInfoByIdForLua(badge).getName(); }

/// Badges stand on an arc that rises from its middle.
Vec2 onArc(std::size_t number, std::size_t count) {
    constexpr float kApart = 100, kRise = 30;
    const float fromMiddle = static_cast<float>(number) - static_cast<float>(count - 1) / 2;
    return {kApart * fromMiddle, kRise * std::floor(std::abs(fromMiddle))};
}

void burst(Node& at, const char* effect, int count) {
    constexpr float kSeconds = 1.5f;
    for (int i = 0; i < count; ++i) {
        const NodePtr sparks = ParticleController::createParticle(effect + std::to_string(i));
        if (!sparks) continue;
        sparks->runAction(actions::sequence({actions::delay(kSeconds), actions::removeSelf()}));
        at.addChild(sparks);
    }
}

std::shared_ptr<KnightTitileView> KnightTitileView::create(int id) {
    const KnightTitle title = KnightTitleController::getKnightInfoById(id);
    auto view = std::make_shared<KnightTitileView>();
    if (!title || !KnightTitileView_lua_ui::create(*view)) return nullptr;
    view->title_ = title;
    view->setTitleName(getLang("160297"));
    view->ui->m_nameLabel->setString(getLang(title.getName()));
    view->ui->m_tagLabel->setString(knightTag(title.getType()));
    if (title.getType() == KnightType::Contract && title.getPreClassify() > 0)
        view->ui->m_noticeLabel->setString(getLang("160514", title.getPreClassify()));
    if (title.getType() == KnightType::Ancient) GuideController::triggerWhenDue("3320100");
    return view;
}

void KnightTitileView::onEnter() {
    CCSafeNotificationCenter::observe(this, kBadgeTapped,
                                      [](const Value& badge) { openDialog("BedgeInfoPop", {badge.integer()}); });
    CCSafeNotificationCenter::observe(this, kTitlePutOn, [this] { answered(); });
    CCSafeNotificationCenter::observe(this, MSG_BEDGE_UPDATE, [this] { refresh(); });
    refresh();
    scheduleInScene(
        [this, ran = isRunning()](float) mutable {
            // A contract has run out: its badges are used up, and the button puts it on again.
            if (std::exchange(ran, isRunning()) != ran) refresh();
            showTime();
        },
        1);
}

// --- What it shows.

KnightTitileView::State KnightTitileView::stateOf(int badge) const {
    const int held = ToolController::getToolInfoByIdForLua(badge).getCNT();
    if (title_.getType() == KnightType::Normal) return held > 0 ? State::Placed : State::Missing;
    if (title_.getType() == KnightType::Ancient ? title_.getBeUnlocked() : isRunning()) return State::Placed;
    if (held <= 0) return State::Missing;
    return held == 1 && KnightTitleController::GetUseBedgeById(badge) == 1 ? State::InUse : State::Free;
}

void KnightTitileView::refresh() {
    slots_.clear();
    // Worn badges are on the lord, all others wait in their places.
    ui->m_lordSpr->setVisible(!isWorn());
    ui->m_putNode->setVisible(!isWorn());
    for (Node* holder : {ui->m_putNode, ui->m_arcNode, ui->m_flyNode}) holder->removeAllChildren();
    const std::vector<int> badges = badgesOf(title_);
    addBadges(*ui->m_putNode, badges, title_.getType() == KnightType::Normal ? BadgeLook::Item : BadgeLook::Placed,
              true);
    for (std::size_t i = 0; i < badges.size(); ++i) {
        Slot& slot = slots_.emplace_back(Slot{badges[i], stateOf(badges[i]), ui->m_putNode->getChildren()[i].get()});
        showSlot(slot, i, badges.size());
    }
    showButton();
    showDescription();
}

void KnightTitileView::showSlot(Slot& slot, std::size_t number, std::size_t count) {
    constexpr float kBlink = 0.5f;
    constexpr std::uint8_t kFaint = 130;
    const NodePtr arc = Node::create();
    arc->setPosition(onArc(number, count));
    if (const auto picture = createBadge(slot.badge, BadgeLook::Worn)) arc->addChild(picture);
    arc->addChild(createBadgeName(slot.badge));
    arc->setVisible(isWorn());
    slot.arc = arc.get();
    ui->m_arcNode->addChild(arc);

    constexpr Size kTouched{96, 96};
    const NodePtr touched = Node::create();
    touched->setName("m_badge" + std::to_string(number + 1));
    touched->setAnchorPoint(0.5f, 0.5f);
    touched->setContentSize(kTouched);
    const NodePtr picture = slot.place->getChildren().front();
    if (slot.state == State::Missing) {
        if (const auto sprite = std::dynamic_pointer_cast<Sprite>(picture)) sprite->setGray(true);
        picture->setOpacity(200);
        if (const auto plus = CCLoadSprite::createSprite("icon_add.png")) {
            CCCommonUtilsForLua::setSpriteMaxSize(plus.get(), 44, true);
            slot.place->addChild(plus);
        }
    } else if (slot.state != State::Placed) {
        picture->runAction(
            actions::repeatForever(actions::sequence({actions::fadeTo(kBlink, kFaint), actions::fadeIn(kBlink)})));
    }
    slot.touched = touched.get();
    slot.place->addChild(touched);
}

void KnightTitileView::showButton() {
    const bool isOn = isWorn();
    CCCommonUtilsForLua::setButtonTitle(ui->m_putBtn, getLang(isOn ? "160326" : "160299"));
    CCCommonUtilsForLua::setButtonSprite(ui->m_putBtn, isOn ? "mail_red_btn.png" : "btn_Orange.png");
    ui->m_putBtn->setFrameForState("btn_grey.png", ControlState::Disabled);
    const bool isReady =
        isOn || std::all_of(slots_.begin(), slots_.end(), [](const Slot& slot) { return slot.state == State::Placed; });
    ui->m_putBtn->setEnabled(isReady && awaited_ == 0);
}

void KnightTitileView::showDescription() {
    constexpr float kFont = 22, kMargin = 16;
    ScrollView& view = *ui->m_desNode;
    Node& content = *view.getContainer();
    content.removeAllChildren();
    timeLabel_ = nullptr;
    const Size area = view.getViewSize();
    std::vector<NodePtr> blocks{createKnightLines(title_, area.width - 2 * kMargin, kFont)};
    const auto add = [&](const std::string& text, Color3 color) {
        const auto label = Label::create(text, kFont);
        label->setDimensions({area.width - 2 * kMargin, 0});
        label->setColor(color);
        blocks.push_back(label);
        return label.get();
    };
    constexpr Color3 kTold = colors::kText, kWarning = colors::kRed;
    add(getLang(title_.getDes()), kTold);
    if (title_.getType() == KnightType::Ancient) add(getLang("160489"), kWarning);
    if (title_.getType() == KnightType::Contract) {
        add(getLang("160513"), kWarning);
        timeLabel_ = add(" ", colors::kHeading);
        showTime();
    }
    float height = kMargin;
    for (const NodePtr& block : blocks) height += block->getContentSize().height + kMargin;
    view.setScrollSize({area.width, std::max(height, area.height)});
    float y = std::max(height, area.height) - kMargin;
    for (const NodePtr& block : blocks) {
        block->setAnchorPoint(0, 1);
        block->setPosition(kMargin, y);
        y -= block->getContentSize().height + kMargin;
        content.addChild(block);
    }
    view.setContentOffset(view.minContainerOffset());
}

void KnightTitileView::showTime() const {
    if (!timeLabel_) return;
    timeLabel_->setString(isRunning() ? knightTimeLeft(title_)
                                      : getLang("160521", "") + format_time(title_.getPeriodTime()));
}

// --- Badges.

void KnightTitileView::onTap(float x, float y) {
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        if (isTouchInside(slots_[i].touched, x, y)) return press(i);
    }
}

void KnightTitileView::press(std::size_t number) {
    const int badge = slots_[number].badge;
    const std::string name = badgeName(badge);
    switch (slots_[number].state) {
        case State::InUse: {
            const KnightTitle worn = KnightTitleController::getCurrentOnInfo();
            if (!worn) return;
            const YesNoDialog question = YesNoDialog::show(getLang("160301", name, getLang(worn.getName())), [] {
                if (const int id = KnightTitleController::getCurrentOnId(); id > 0) openFull("KnightTitileView", {id});
            });
            question.setYesButtonTitle("160380");
            return;
        }
        case State::Free: {
            const int spare = std::max(0, ToolController::getToolInfoByIdForLua(badge).getCNT() -
                                              KnightTitleController::GetUseBedgeById(badge));
            const std::string text = title_.getType() == KnightType::Contract ? getLang("160517", name, name, spare)
                                                                              : getLang("160300", name);
            YesNoDialog::show(text, tied(this, [this, number] { place(number); }));
            return;
        }
        case State::Missing: {
            const YesNoDialog question = YesNoDialog::show(getLang("160325", name), [] {
                constexpr int kCompose = 1;
                openFull("BedgeComposeView", {kCompose});
                CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "YesNo_OK");
            });
            question.setYesButtonTitle("160327");
            if (guideKey_ == kLastSlot) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kLastSlot);
            return;
        }
        case State::Placed: return;
    }
}

/// The server hears of it when the title is activated.
void KnightTitileView::place(std::size_t number) {
    if (number >= slots_.size() || slots_[number].state != State::Free) return;
    constexpr float kDrop = 0.3f, kAbove = 100;
    slots_[number].state = State::Placed;
    Node& place = *slots_[number].place;
    Node& picture = *place.getChildren().front();
    picture.stopAllActions();
    picture.setOpacity(255);
    const Vec2 rest = place.getPosition();
    place.setScale(2);
    place.setPosition(rest.x, rest.y + kAbove);
    place.runAction(actions::sequence({actions::spawn({actions::scaleTo(kDrop, 1), actions::moveTo(kDrop, rest)}),
                                       actions::call([&place] { burst(place, "DragLanPlace_", 4); })}));
    showButton();
}

// --- Putting it on.

void KnightTitileView::onClickPutBtn() {
    if (guideKey_ == kPutButton) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kPutButton);
    if (awaited_ != 0) return;
    const int id = title_.getItemId();
    const Dictionary params{{"knightId", id}};
    if (isWorn()) {
        postEventLog("Knight_cancel");
        sendAdjustStatistic("TakeOffKnight", params);
        return send(-1);
    }
    if (!title_.isRankConditionOkToUnlock()) {
        const int rank = title_.getPreClassify();
        const YesNoDialog question = YesNoDialog::show(getLang("160514", rank), [rank] {
            PopupViewController::removeAllPopupView();
            openFull("KnightListView", {rank});
        });
        return question.setYesButtonTitle("160519");
    }
    const bool isAncient = title_.getType() == KnightType::Ancient && !title_.getBeUnlocked();
    const bool isContract = title_.getType() == KnightType::Contract && !isRunning();
    const auto put = [this, id, params](const char* event) {
        postEventLog("Knight_activation");
        sendAdjustStatistic(event, params);
        send(id);
    };
    if (!isAncient && !isContract) return put("PutOnKnight");
    YesNoDialog::show(getLang(isAncient ? "160374" : "160516"), tied(this, [this, put] {
                          if (awaited_ == 0) put("ActivateKnightFirst");
                      }));
}

void KnightTitileView::send(int id) {
    constexpr float kLongestAnswer = 10;
    // A late answer still takes the badges of the first.
    if (!OnItsWay::begin("knight title", {kTitlePutOn}, {})) return;
    awaited_ = id;
    waiting_.start(ui->m_putBtn);
    showButton();
    timeOut_ = scheduleOnce([this] { answered(); }, kLongestAnswer);
    KnightTitleController::startPutOnKnightTitle(id);
}

void KnightTitileView::answered() {
    unschedule(std::exchange(timeOut_, 0));
    waiting_.stop();
    const int wanted = std::exchange(awaited_, 0);
    const bool wasWorn = !slots_.empty() && slots_.front().arc->isVisible();
    refresh();
    if (wanted > 0 && isWorn()) {
        fly();
    } else if (wanted < 0 && wasWorn && !isWorn()) {
        constexpr float kFade = 0.5f;
        for (Node* place : {static_cast<Node*>(ui->m_lordSpr), ui->m_putNode}) {
            place->setOpacity(0);
            place->runAction(actions::sequence({actions::delay(kFade), actions::fadeIn(kFade)}));
        }
        for (const Slot& slot : slots_) {
            slot.arc->setVisible(true);
            slot.arc->runAction(actions::sequence({actions::fadeOut(kFade), actions::hide()}));
            burst(*slot.arc, "DragLanCancel_", 3);
        }
    }
}

/// The badges fly from their places to the lord.
void KnightTitileView::fly() {
    constexpr float kRise = 0.5f, kRest = 0.5f, kDrop = 0.2f, kFade = 0.3f, kAbove = 100;
    for (const Slot& slot : slots_) {
        const auto badge = createBadge(slot.badge, BadgeLook::Worn);
        if (!badge) continue;
        const NodePtr flying = Node::create();
        const Vec2 goal = slot.arc->getPosition();
        const Vec2 from = slot.place->getPosition();
        flying->setPosition(from.x, from.y + ui->m_putNode->getPositionY() - ui->m_arcNode->getPositionY());
        flying->addChild(badge);
        if (const NodePtr tail = ParticleController::createParticle("DragLanAct_tails")) flying->addChild(tail);
        Node* arc = slot.arc;
        arc->setOpacity(0);
        arc->runAction(
            actions::sequence({actions::delay(kRise + kRest + kDrop),
                               actions::call([arc] { burst(*arc, "DragLanAct_", 3); }), actions::fadeIn(kFade)}));
        flying->runAction(actions::sequence(
            {actions::spawn(
                 {actions::scaleTo(kRise, 1.5f), actions::easeOut(actions::moveTo(kRise, {goal.x, goal.y + kAbove}))}),
             actions::delay(kRest), actions::moveTo(kDrop, goal), actions::fadeOut(kFade), actions::removeSelf()}));
        ui->m_flyNode->addChild(flying);
    }
}

Node* KnightTitileView::getGuideNode(std::string_view key) {
    guideKey_.clear();
    if (key == kPutButton) {
        guideKey_ = kPutButton;
        return ui->m_putBtn;
    }
    if (key != kLastSlot || slots_.empty()) return nullptr;
    if (slots_.back().state == State::Missing) {
        guideKey_ = kLastSlot;
        return slots_.back().touched;
    }
    GuideController::setGuide("3311900");
    return nullptr;
}

}  // namespace
