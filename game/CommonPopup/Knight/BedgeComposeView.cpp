// Composes badges into the next tier, and breaks them up again.
#include <algorithm>
#include <optional>

#include "BedgeComposeView_lua_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/Knight/BedgeBagNode.h"
#include "game/utility/ItemRow.h"
#include "game/utility/KnightTitles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/OnItsWay.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

constexpr char kComposeStep[] = "Bedge_Compose", kSelectStep[] = "Bedge_Sel";

class BedgeComposeView : public PopupBaseView {
public:
    static std::shared_ptr<BedgeComposeView> create(int type);

    void onEnter() override;
    void onClickTab1() { showTab(BadgeWork::Compose); }
    void onClickTab2() { showTab(BadgeWork::Decompose); }
    void onClickComposeBtn();
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45225"); }
    void onAnimationClose();
    Node* getGuideNode(std::string_view key) override;

    std::shared_ptr<BedgeComposeView_lua_ui> ui;

private:
    /// What was asked for: the choice may be another one when the answer comes.
    struct Sent {
        BadgeWork work;
        int badge, target, held;
    };

    bool isComposing() const { return bench_->work == BadgeWork::Compose; }
    void showTab(BadgeWork work);
    void choose();
    /// As many as fit; the very first time one pair, to show what it does.
    int usualCount() const;
    void showChoice();
    void showCount();
    /// As many as can be worked on, in whole steps.
    int fitted(int count) const;
    void send(int count);
    void answered();
    void celebrate(const Sent& done);

    std::shared_ptr<BadgeBench> bench_ = std::make_shared<BadgeBench>();
    BedgeBagNode* bag_ = nullptr;
    int count_ = 0, timeOut_ = 0;
    std::optional<Sent> sent_;
    Waiting waiting_;
};

const ScreenRows screens{
    {"BedgeComposeView", creates<&BedgeComposeView::create>, {1}, Shown::Full},
    {"BedgeComposeView.decompose", creates<&BedgeComposeView::create>, {2}, Shown::Full},
};

int heldOf(int badge) { return ToolController::getToolInfoByIdForLua(badge).getCNT(); }

/// What is yet to be made pulses.
void showBadge(Node& holder, Label& name, int badge, float size, bool isPromised) {
    constexpr float kPulse = 0.5f;
    holder.removeAllChildren();
    name.setString(badge > 0 ? badgeShortName(badge) : std::string());
    const auto picture = badge > 0 ? createBadge(badge, BadgeLook::Item) : nullptr;
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    if (isPromised)
        picture->runAction(
            actions::repeatForever(actions::sequence({actions::fadeTo(kPulse, 40), actions::fadeTo(kPulse, 200)})));
    holder.addChild(picture);
}

std::shared_ptr<BedgeComposeView> BedgeComposeView::create(int type) {
    auto view = std::make_shared<BedgeComposeView>();
    if (!BedgeComposeView_lua_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("host_badges"));
    for (const std::string& badge : splitString(KnightTitleController::DrogenStoneIds(), ";")) {
        if (!badge.empty()) view->bench_->unlocked.insert(badge);
    }
    const auto bag = BedgeBagNode::create(view->bench_, view->ui->m_bagNode->getContentSize());
    view->bag_ = bag.get();
    view->ui->m_bagNode->addChild(bag);
    view->showTab(type == 2 ? BadgeWork::Decompose : BadgeWork::Compose);
    return view;
}

void BedgeComposeView::onEnter() {
    constexpr int kBesideBadges = 4;
    UIComponent::showEquipOrBagBtn(kBesideBadges);
    atExit([] { UIComponent::showEquipOrBagBtn(0); });
    CCSafeNotificationCenter::observe(this, BEDGE_COMPOSE_MSG, [this] { choose(); });
    CCSafeNotificationCenter::observe(this, MSG_BEDGE_UPDATE, [this] { answered(); });
    CCSafeNotificationCenter::observe(this, MAG_TOOLNUMSELVIEW_CALLBACK,
                                      [this](const Value& count) { send(count.integer()); });
    bench_->canChange = !sent_;
    showChoice();
}

void BedgeComposeView::showTab(BadgeWork work) {
    bench_->work = work;
    bench_->selected = 0;
    ui->m_tab1->setEnabled(!isComposing());
    ui->m_tab2->setEnabled(isComposing());
    CCCommonUtilsForLua::setButtonTitle(ui->m_composeBtn, getLang(isComposing() ? "160303" : "160304"));
    CCSafeNotificationCenter::postNotification(BEDGE_COMPOSE_MSG, "0");
    showChoice();
}

int BedgeComposeView::usualCount() const {
    constexpr char kHasChosen[] = "sel";
    constexpr int kPair = 2;
    if (bench_->selected == 0 || !isComposing()) return 1;
    if (KeyValueStore::integer(kHasChosen) != 0) return BadgeBench::free(bench_->selected);
    KeyValueStore::set(kHasChosen, 1);
    return kPair;
}

void BedgeComposeView::choose() {
    count_ = usualCount();
    showChoice();
}

void BedgeComposeView::showChoice() {
    constexpr float kSide = 75, kMiddle = 110;
    const int badge = bench_->selected, target = badge > 0 ? bench_->target(badge) : 0;
    const int side = isComposing() ? badge : target;
    const bool hasSecond = !isComposing() || badge == 0 || heldOf(badge) > 1;
    showBadge(*ui->m_s1BedgeNode, *ui->m_s1TitleLabel, side, kSide, !isComposing());
    showBadge(*ui->m_s2BedgeNode, *ui->m_s2TitleLabel, hasSecond ? side : 0, kSide, !isComposing());
    showBadge(*ui->m_pBedgeNode, *ui->m_pTitleLabel, isComposing() ? target : badge, kMiddle, isComposing());
    if (badge == 0) ui->m_pTitleLabel->setString(getLang(isComposing() ? "badge_choose_pair" : "badge_choose_one"));
    count_ = badge > 0 ? fitted(count_) : 0;
    showCount();
}

void BedgeComposeView::showCount() {
    ui->m_numLabel->setString(count_ > 0 ? "x" + std::to_string(isComposing() ? count_ / 2 : count_) : std::string());
    ui->m_composeBtn->setEnabled(count_ > 0 && !sent_);
}

int BedgeComposeView::fitted(int count) const {
    const int step = isComposing() ? 2 : 1;
    return std::min(std::max(count, step), BadgeBench::free(bench_->selected)) / step * step;
}

void BedgeComposeView::onClickComposeBtn() {
    if (bench_->selected == 0 || sent_) return;
    if (bench_->guideKey == kComposeStep) {
        bench_->guideKey.clear();
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kComposeStep);
        return send(count_);
    }
    if (GuideController::isInTutorial()) return;
    if (const std::string refusal = bench_->refusal(bench_->selected); !refusal.empty())
        return CCCommonUtilsForLua::flyHint(refusal);
    LuaController::openPopViewInLua({{"name", "ToolNumSelectView"},
                                     {"itemId", std::to_string(bench_->selected)},
                                     {"opFrom", isComposing() ? "21" : "22"},
                                     {"targetId", ""}});
}

void BedgeComposeView::send(int count) {
    constexpr float kLongestAnswer = 10;
    const int badge = bench_->selected;
    if (badge == 0 || sent_ || !bench_->canChange) return;
    if (const std::string refusal = bench_->refusal(badge); !refusal.empty())
        return CCCommonUtilsForLua::flyHint(refusal);
    count_ = fitted(count);
    if (count_ <= 0 || !OnItsWay::begin("badges", {MSG_BEDGE_UPDATE}, {})) return;
    sent_ = Sent{bench_->work, badge, bench_->target(badge), heldOf(badge)};
    bench_->canChange = false;
    showCount();
    waiting_.start(ui->m_composeBtn);
    timeOut_ = scheduleOnce([this] { answered(); }, kLongestAnswer);
    const Dictionary params{{"bedgeId", badge}, {"amount", count_}};
    if (isComposing()) KnightTitleController::startComposeBedge(badge, count_);
    else KnightTitleController::startDecBedge(badge, count_);
    sendAdjustStatistic(isComposing() ? "ComposeTalisman" : "DecomposeTalisman", params);
}

/// Counts have changed, by this work or from elsewhere; or the work was refused.
void BedgeComposeView::answered() {
    unschedule(std::exchange(timeOut_, 0));
    waiting_.stop();
    const std::optional<Sent> sent = std::exchange(sent_, {});
    const bool isDone = sent && heldOf(sent->badge) < sent->held;
    if (sent) bench_->canChange = !isDone;
    if (bench_->selected != 0 && heldOf(bench_->selected) == 0) {
        bench_->selected = 0;
        CCSafeNotificationCenter::postNotification(BEDGE_COMPOSE_MSG, "0");
    }
    showChoice();
    if (isDone) celebrate(*sent);
}

void BedgeComposeView::celebrate(const Sent& done) {
    constexpr float kBurst = 1.5f;
    constexpr int kSparks = 8;
    constexpr Color3 kMade{235, 146, 0};
    const bool isMade = done.work == BadgeWork::Compose;
    for (int i = 1; i <= kSparks; ++i) {
        const NodePtr sparks = ParticleController::createParticle("CollectionIn_" + std::to_string(i));
        if (!sparks) continue;
        sparks->runAction(actions::sequence({actions::delay(kBurst), actions::removeSelf()}));
        ui->m_parNode->addChild(sparks);
    }
    floatText(*ui->m_parNode, getLang(isMade ? "111663" : "160375", CCCommonUtilsForLua::getNameById(done.target)),
              kMade);
    ui->mAnimationManager->runAnimationsForSequenceNamed(isMade ? "compose" : "uncompose");
}

void BedgeComposeView::onAnimationClose() { bench_->canChange = !sent_; }

Node* BedgeComposeView::getGuideNode(std::string_view key) {
    if (key == "AC_back") return UIComponent::popupReturnBtn().get();
    if (key != kComposeStep && key != kSelectStep) return nullptr;
    bench_->guideKey = key;
    return key == kComposeStep ? ui->m_composeBtn : bag_->getGuideNode();
}

}  // namespace
