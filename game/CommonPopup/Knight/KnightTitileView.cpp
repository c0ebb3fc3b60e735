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
#include "engine/Easing.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/ItemRow.h"
#include "game/utility/KnightTitles.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/GameClock.h"
#include "host/GameController.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

// Shows one knight title with its badges, lets the player lay spare badges into their places, and
// puts the title on or takes it off. create fetches the title, onEnter builds the slots, and a
// slot's state then decides what a tap on it asks. The button opens once the slots are Placed. A
// change runs from begin to endChange and needs two signals in either order: the kTitlePutOn
// notice and a timer of 1.5 seconds. Slots point at nodes without owning them, so showSlots
// rebuilds nodes and slots together.
constexpr char kLastSlot[] = "KnightT_G1", kPutButton[] = "KnightT_G3";

class KnightTitileView : public PopupBaseView {
public:
    static std::shared_ptr<KnightTitileView> create(int id);

    void onEnter() override;
    // Takes the touch wherever it lands; onTap sorts out later whether a badge was hit.
    bool onTouchBegan(float, float) override { return true; }
    // Just the vertical way is measured: 20 or more up or down is no tap, so dragging the
    // description doesn't press a badge, while a sideways slip still does.
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 20; }
    void onTap(float x, float y) override;
    void onClickPutBtn();
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45224"); }
    Node* getGuideNode(std::string_view key) override;

    std::shared_ptr<KnightTitileView_lua_ui> ui;

private:
    // press chooses its question by this state, and enableButton wants Placed in every slot. InUse
    // and Free make the picture blink.
    enum class State {
        Missing,
        InUse,  ///< the worn title holds the only one
        Free,
        Placed,
    };
    // The nodes belong to the tree: place to m_putNode, arc to m_arcNode, touched to place. The
    // pointers hold until showSlots empties those holders, so a callback that may run later should
    // keep the index and not a Slot.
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
    void showSlots();
    void showSlot(Slot& slot, std::size_t number, std::size_t count);
    void showButton();
    void enableButton();
    void showDescription();
    void showTime();

    void press(std::size_t slot);
    void place(std::size_t slot);
    void takeOff();
    void putOn(const char* event);
    void begin(const char* event, int id);
    void endChange();
    void fly();

    // A copy taken in create. endChange fetches it again, because activation can alter the
    // unlocked flag and the end time.
    KnightTitle title_;
    std::vector<Slot> slots_;
    // Set for a Contract title alone; showTime does nothing while it is null.
    Label* timeLabel_ = nullptr;
    // The key for which getGuideNode last handed out a node. Taps compare it to decide whether the
    // guide must be told to move on.
    std::string guideKey_;
    /// A change ends when the server has answered and its badges have come to rest.
    bool isAnswered_ = true, isPlayed_ = true;
    WaitInterface waiting_;
};

const ScreenRows screens{
    {"KnightTitileView", creates<&KnightTitileView::create>, {340101}, Shown::Full},
    {"KnightTitileView.ancient", creates<&KnightTitileView::create>, {340203}, Shown::Full},
    {"KnightTitileView.contract", creates<&KnightTitileView::create>, {340302}, Shown::Full},
};

std::string badgeName(int badge) { return ToolController::getToolInfoByIdForLua(badge).getName(); }

/// Badges stand on an arc that rises from its middle.
Vec2 onArc(std::size_t number, std::size_t count) {
    // With 5 badges the first is 2 left of the middle and stands at (-200, 60). With 4 it is 1.5
    // left, which floor turns into one step: (-150, 30), and the two middle ones both stay at
    // height 0.
    constexpr float kApart = 100, kRise = 30;
    const float fromMiddle = static_cast<float>(number) - static_cast<float>(count - 1) / 2;
    return {kApart * fromMiddle, kRise * std::floor(std::abs(fromMiddle))};
}

/// What a badge's place shows while it is missing.
const char* emptyFrame(int badge) {
    constexpr int kFirst = 209866, kOfEach = 5;
    constexpr std::array kFrames{"dgs_6_10.png", "dgs_11_15.png", "dgs_16_20.png"};
    // Division rounds towards zero, so 209865 would fall into tier 0 without the first test.
    // 209866 to 209870 give tier 0, 209871 gives tier 1, and from 209881 on the tier is 3 or more,
    // which takes the same frame as the low ids.
    const int tier = badge < kFirst ? -1 : (badge - kFirst) / kOfEach;
    return tier < 0 || tier >= static_cast<int>(kFrames.size()) ? "dgs_1_5.png" : kFrames[tier];
}

// Returns null when the id has no title or the layout can't be built. The layout has to be there
// before the labels are filled; the badges wait for onEnter.
std::shared_ptr<KnightTitileView> KnightTitileView::create(int id) {
    const KnightTitle title = KnightTitleController::getKnightInfoById(id);
    auto view = std::make_shared<KnightTitileView>();
    if (!title || !KnightTitileView_lua_ui::create(*view)) return nullptr;
    view->title_ = title;
    view->ui->m_nameLabel->setString(getLang(title.getName()));
    view->ui->m_tagLabel->setString(knightTag(title.getType()));
    centreTogether(*view->ui->m_nameLabel, *view->ui->m_tagLabel, view->ui->m_nameLabel->getPositionX());
    if (title.getType() == KnightType::Contract)
        view->ui->m_noticeLabel->setString(getLang("160514", title.getPreClassify()));
    if (title.getType() == KnightType::Ancient) GuideController::triggerWhenDue("3320100");
    return view;
}

void KnightTitileView::onEnter() {
    CCSafeNotificationCenter::observe(this, kBadgeTapped,
                                      [](const Value& badge) { openDialog("BedgeInfoPop", {badge.integer()}); });
    CCSafeNotificationCenter::observe(this, kTitlePutOn, [this] {
        isAnswered_ = true;
        endChange();
    });
    // A change cut off by leaving the screen would otherwise keep the button deaf after coming
    // back.
    isAnswered_ = isPlayed_ = true;
    atExit([this] { waiting_.remove(); });
    setTitleName(getLang("160297"));
    // Builds the time label too, by way of showDescription, so it comes before the ticking that
    // updates that label.
    showSlots();
    showButton();
    scheduleInScene([this](float) { showTime(); }, 1);
}

// An unlocked Ancient title or a running Contract counts as Placed however many badges are held
// now. Otherwise the number held decides: none is Missing, and a single one that the worn title
// uses is InUse. With 2 held and 1 used the state is Free, since one can be spared.
KnightTitileView::State KnightTitileView::stateOf(int badge) const {
    const int held = ToolController::getToolInfoByIdForLua(badge).getCNT();
    if (title_.getType() == KnightType::Normal) return held > 0 ? State::Placed : State::Missing;
    if (title_.getType() == KnightType::Ancient ? title_.getBeUnlocked() : isRunning()) return State::Placed;
    if (held <= 0) return State::Missing;
    return held == 1 && KnightTitleController::GetUseBedgeById(badge) == 1 ? State::InUse : State::Free;
}

void KnightTitileView::showSlots() {
    // Cleared along with the holders, as the old slots point at the children removed on the next
    // line.
    slots_.clear();
    for (Node* holder : {ui->m_putNode, ui->m_arcNode, ui->m_flyNode}) holder->removeAllChildren();
    const std::vector<int> badges = badgesOf(title_);
    addBadges(*ui->m_putNode, badges, title_.getType() == KnightType::Normal ? BadgeLook::Item : BadgeLook::Placed,
              badgesApart(badges.size()), true);
    for (std::size_t i = 0; i < badges.size(); ++i) {
        // Relies on addBadges having added one child per badge in the order of the list. The
        // reference is good for this round alone, because the next emplace_back may move the
        // slots.
        Slot& slot = slots_.emplace_back(Slot{badges[i], stateOf(badges[i]), ui->m_putNode->getChildren()[i].get()});
        showSlot(slot, i, badges.size());
    }
    enableButton();
    showDescription();
}

void KnightTitileView::showSlot(Slot& slot, std::size_t number, std::size_t count) {
    constexpr float kBlink = 0.5f, kFrame = 90;
    const NodePtr arc = Node::create();
    arc->setPosition(onArc(number, count));
    arc->addChild(createBadge(slot.badge, BadgeLook::Worn));
    arc->setVisible(isWorn());
    slot.arc = arc.get();
    ui->m_arcNode->addChild(arc);

    constexpr Size kTouched{96, 96};
    // A tap is tested against this node and not the picture, so the target keeps its 96 by 96
    // whatever the picture's frame or scale.
    const NodePtr touched = Node::create();
    touched->setName("m_badge" + std::to_string(number + 1));
    touched->setAnchorPoint(0.5f, 0.5f);
    touched->setContentSize(kTouched);
    // The picture must stay the first child of its place: place and getGuideNode find it there
    // too. The plus and the touch node are therefore added after it.
    const NodePtr picture = slot.place->getChildren().front();
    const auto sprite = std::dynamic_pointer_cast<Sprite>(picture);
    if (slot.state == State::Missing && sprite) {
        if (title_.getType() == KnightType::Ancient) {
            sprite->setGray(true);
        } else {
            sprite->setFrame(emptyFrame(slot.badge));
            CCCommonUtilsForLua::setSpriteMaxSize(sprite.get(), kFrame, true);
            if (const auto plus = CCLoadSprite::createSprite("icon_hospital.png")) slot.place->addChild(plus);
        }
    } else if (slot.state != State::Missing && slot.state != State::Placed) {
        // Half a second in and half a second out, without end, until place stops it.
        picture->runAction(
            actions::repeatForever(actions::sequence({actions::fadeIn(kBlink), actions::fadeOut(kBlink)})));
    }
    slot.touched = touched.get();
    slot.place->addChild(touched);
}

// Sets the looks alone; whether the button can be pressed is up to enableButton. Called again
// whenever the title may have been put on, taken off or run out.
void KnightTitileView::showButton() {
    const bool isOn = isWorn();
    CCCommonUtilsForLua::setButtonTitle(ui->m_putBtn, getLang(isOn ? "160326" : "160299"));
    CCCommonUtilsForLua::setButtonSprite(ui->m_putBtn, isOn ? "mail_red_btn.png" : "btn_Orange.png");
    ui->m_putBtn->setFrameForState("btn_grey.png", ControlState::Disabled);
}

void KnightTitileView::enableButton() {
    // A title without badges passes as well, since all_of holds for an empty list.
    ui->m_putBtn->setEnabled(std::ranges::all_of(slots_, [](const Slot& slot) { return slot.state == State::Placed; }));
}

void KnightTitileView::showDescription() {
    constexpr float kMargin = 16, kNames = 350, kWidest = 500;
    ScrollView& view = *ui->m_desNode;
    Node& content = *view.getContainer();
    content.removeAllChildren();
    // The label goes with the old content, and the tick of showTime must not reach it through a
    // stale pointer.
    timeLabel_ = nullptr;
    const Size area = view.getViewSize();
    std::vector<NodePtr> blocks{createKnightLines(knightLines(title_), kNames, area.width)};
    const auto add = [&](const std::string& text, Color3 color) {
        const auto label = Label::create(text, sized(22, 44));
        label->setDimensions({kWidest, 0});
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
        // Fills in the real text before the heights are added up below, so that the label is
        // measured with what it will show.
        showTime();
    }
    float height = kMargin;
    for (const NodePtr& block : blocks) height += block->getContentSize().height + kMargin;
    // Blocks of 100 and 44 need 16 + 116 + 60 = 192. In an area 300 high the content is stretched
    // to 300, so the first block hangs from 284 and the second from 168, and a short text stays at
    // the top.
    view.setScrollSize({area.width, std::max(height, area.height)});
    float y = std::max(height, area.height) - kMargin;
    for (const NodePtr& block : blocks) {
        block->setAnchorPoint(0.5f, 1);
        block->setPosition(area.width / 2, y);
        y -= block->getContentSize().height + kMargin;
        content.addChild(block);
    }
    view.setContentOffset(view.minContainerOffset());
}

void KnightTitileView::showTime() {
    if (!timeLabel_) return;
    // Whoever wears it loses it with its time.
    if (!isRunning()) showButton();
    timeLabel_->setString(isRunning() ? knightTimeLeft(title_)
                                      : getLang("160521", "") + format_time(title_.getPeriodTime()));
}

void KnightTitileView::onTap(float x, float y) {
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        // The first slot hit wins, so one tap never raises two questions.
        if (isTouchInside(slots_[i].touched, x, y)) return press(i);
    }
}

void KnightTitileView::press(std::size_t number) {
    const int badge = slots_[number].badge;
    const std::string name = badgeName(badge);
    switch (slots_[number].state) {
        case State::InUse: {
            const KnightTitle worn = KnightTitleController::getCurrentOnInfo();
            // The worn title may have gone since the slots were built; then there is nothing to
            // name in the question.
            if (!worn) return;
            const YesNoDialog question = YesNoDialog::show(getLang("160301", name, getLang(worn.getName())), [] {
                // Asks for the id again on the answer, as the worn title can change while the
                // question is open.
                if (const int id = KnightTitleController::getCurrentOnId(); id > 0) openFull("KnightTitileView", {id});
            });
            question.setYesButtonTitle("160380");
            question.setYesButtonSprite("mail_red_btn.png");
            return;
        }
        case State::Free: {
            // With 3 held and 1 in the worn title, 2 are spare. max keeps the number from falling
            // below zero.
            const int spare = std::max(0, ToolController::getToolInfoByIdForLua(badge).getCNT() -
                                              KnightTitleController::GetUseBedgeById(badge));
            const std::string text = title_.getType() == KnightType::Contract ? getLang("160517", name, name, spare)
                                                                              : getLang("160300", name);
            // Passes on the index, since the slots may be rebuilt before the answer; place checks
            // it again.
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
    // By the time of the answer the slots may be fewer or the badge no longer Free.
    if (number >= slots_.size() || slots_[number].state != State::Free) return;
    constexpr float kDrop = 0.3f, kAbove = 100;
    // Kept in this view alone: showSlots works the states out anew, so a placed badge is Free
    // again after a rebuild unless the title was activated.
    slots_[number].state = State::Placed;
    Node& place = *slots_[number].place;
    Node& picture = *place.getChildren().front();
    // Blinking may have left the picture half faded, and would go on fading it during the drop.
    picture.stopAllActions();
    picture.setOpacity(255);
    // Read before doubling, as the drop has to end at the size the picture had.
    const float size = picture.getScale();
    picture.setScale(2 * size);
    picture.setPosition(0, kAbove);
    picture.runAction(actions::sequence({actions::spawn({actions::easeBackIn(actions::scaleTo(kDrop, size)),
                                                         actions::easeBackIn(actions::moveTo(kDrop, {}))}),
                                         actions::call([&place] { burstParticles(place, "DragLanPlace_", 4); })}));
    enableButton();
}

void KnightTitileView::onClickPutBtn() {
    if (guideKey_ == kPutButton) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kPutButton);
    // An activation uses badges up: one at a time.
    if (!isAnswered_ || !isPlayed_) return;
    // Comes before the rank test, so a worn title can be taken off whatever the rank.
    if (isWorn()) return takeOff();
    if (!title_.isRankConditionOkToUnlock()) {
        const int rank = title_.getPreClassify();
        const YesNoDialog question = YesNoDialog::show(getLang("160514", rank), [rank] {
            PopupViewController::removeAllPopupView();
            openFull("KnightListView", {rank});
        });
        return question.setYesButtonTitle("160519");
    }
    // The first wearing of an Ancient title and a Contract that isn't running need a yes, as they
    // activate the title. Others are put on at once.
    const bool isAncient = title_.getType() == KnightType::Ancient && !title_.getBeUnlocked();
    const bool isContract = title_.getType() == KnightType::Contract && !isRunning();
    if (!isAncient && !isContract) return putOn("PutOnKnight");
    YesNoDialog::show(getLang(isAncient ? "160374" : "160516"), tied(this, [this] { putOn("ActivateKnightFirst"); }));
}

void KnightTitileView::takeOff() {
    constexpr float kFade = 0.5f;
    const int id = title_.getItemId();
    // The -1 stands in place of a title's id and leaves none worn.
    begin("Knight_cancel", -1);
    for (const Slot& slot : slots_) {
        slot.arc->runAction(actions::fadeOut(kFade));
        burstParticles(*slot.arc, "DragLanCancel_", 3);
    }
    sendAdjustStatistic("TakeOffKnight", Dictionary{{"knightId", id}});
}

void KnightTitileView::putOn(const char* event) {
    const int id = title_.getItemId();
    begin("Knight_activation", id);
    sendAdjustStatistic(event, Dictionary{{"knightId", id}});
    fly();
}

void KnightTitileView::begin(const char* event, int id) {
    // As long as the flight in fly: 0.5 + 0.5 + 0.2 + 0.3. If the one is changed, the other must
    // follow, or the worn badges appear before the flying ones are gone.
    constexpr float kSeconds = 1.5f;
    waiting_.show(ui->m_putBtn);
    // Set before the request goes out, so that an answer arriving at once isn't overwritten and
    // lost.
    isAnswered_ = isPlayed_ = false;
    postEventLog(event);
    performWithDelay(
        this,
        [this] {
            isPlayed_ = true;
            endChange();
        },
        kSeconds);
    KnightTitleController::startPutOnKnightTitle(id);
}

/// The places stay as they are until the next visit.
void KnightTitileView::endChange() {
    // Runs for both signals, and the first to come returns here. An answer after 0.4 seconds waits
    // for the timer; one after 3 seconds ends the change itself.
    if (!isAnswered_ || !isPlayed_) return;
    waiting_.remove();
    title_ = KnightTitleController::getKnightInfoById(title_.getItemId());
    ui->m_nameLabel->setString(KnightTitleController::getCurrentOnId() > 0 ? getLang(title_.getName()) : "");
    constexpr float kShow = 0.4f;
    for (const Slot& slot : slots_) {
        slot.arc->setVisible(isWorn());
        // Starts from nothing for the fade in. After taking off, the arc is hidden as well, so the
        // fade isn't seen.
        slot.arc->setOpacity(0);
        slot.arc->runAction(actions::fadeIn(kShow));
    }
    showButton();
}

/// The badges fly from their places to the lord.
void KnightTitileView::fly() {
    constexpr float kRise = 0.5f, kRest = 0.5f, kDrop = 0.2f, kFade = 0.3f, kAbove = 100, kGrown = 1.5f;
    ui->m_flyNode->removeAllChildren();
    for (const Slot& slot : slots_) {
        const auto badge = createBadge(slot.badge, BadgeLook::Worn);
        if (!badge) continue;
        const NodePtr flying = Node::create();
        const Vec2 goal = slot.arc->getPosition();
        // The places lie under another holder, so the start goes through world space. The goal is
        // used as it is, which needs m_flyNode and m_arcNode to share their origin.
        flying->setPosition(ui->m_flyNode->convertToNodeSpace(slot.place->convertToWorldSpace({})));
        flying->addChild(badge);
        addParticle(*flying, "DragLanAct_tails");
        Node* arc = slot.arc;
        // Captures the node and not the slot, which is a loop variable. Arc and flying badge are
        // removed together in showSlots, before the slots are filled again.
        const auto sparkle = [arc] {
            burstParticles(*arc->getParent(), "DragLanAct_", 3)->setPosition(arc->getPosition());
        };
        flying->runAction(actions::sequence(
            {actions::spawn({actions::scaleTo(kRise, kGrown),
                             actions::easeExponentialOut(actions::moveTo(kRise, {goal.x, goal.y + kAbove}))}),
             actions::delay(kRest), actions::easeBackIn(actions::moveTo(kDrop, goal)), actions::call(sparkle),
             actions::fadeOut(kFade), actions::removeSelf()}));
        ui->m_flyNode->addChild(flying);
    }
}

// Returns a node owned by the tree, or null where there is nothing to point at. The last slot is
// offered while its badge is missing; otherwise the guide is sent to another step.
Node* KnightTitileView::getGuideNode(std::string_view key) {
    if (key == kPutButton) {
        guideKey_ = kPutButton;
        return ui->m_putBtn;
    }
    if (key != kLastSlot || slots_.empty()) return nullptr;
    if (slots_.back().state == State::Missing) {
        guideKey_ = kLastSlot;
        Node& picture = *slots_.back().place->getChildren().front();
        if (!CCCommonUtilsForLua::isIosAndroidPad()) return &picture;
        const Size size = picture.getContentSize();
        const NodePtr area = Node::create();
        // Twice the picture's width and height and centred on it, for a larger area to point at.
        // As a child it lives as long as the picture.
        area->setAnchorPoint(0.5f, 0.5f);
        area->setContentSize(2 * size.width, 2 * size.height);
        area->setPosition(size.width / 2, size.height / 2);
        picture.addChild(area);
        return area.get();
    }
    GuideController::setGuide("3311900");
    return nullptr;
}

}  // namespace
