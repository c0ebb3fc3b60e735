// The player's VIP standing: his level, what the next one takes, how long VIP lasts, and what every level gives.
#include <algorithm>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "VipDetailView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Vip/VipLevelStrip.h"
#include "game/Vip/VipPageCell.h"
#include "game/Vip/VipPrivileges.h"
#include "game/utility/PageDots.h"
#include "game/utility/TableViewCircle.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/VipUtil.h"
#include "host/YesNoDialog.h"

namespace {

constexpr Color3 kReached{255, 208, 111}, kAhead{143, 143, 143};

// Emptying the place first lets showPoints() run repeatedly without stacking badges. If the
// picture can't be loaded, the place stays empty and gets no number either.
void showBadge(Node& place, bool isSvip, int level, bool isReached) {
    constexpr float kFont = 22;
    place.removeAllChildren();
    const auto badge = CCLoadSprite::createSprite(isSvip ? "Commond_VIP_19.png" : "Commond_VIP_21.png");
    if (!badge) return;
    place.addChild(badge);
    const auto number = Label::create(std::to_string(level), kFont);
    number->setColor(isReached ? kReached : kAhead);
    place.addChild(number);
}

class VipDetailView : public PopupBaseView {
public:
    static std::shared_ptr<VipDetailView> create();

    void onEnter() override;
    void onClickLeftBtn();
    void onClickRightBtn() { openFull("UseToolView", {USE_TOOL_VIP_ACTIVITY, Dictionary(), "103004"}); }

    std::shared_ptr<VipDetailView_ui> ui;

private:
    void setViewByType();
    void showPoints();
    void addDownScrollToNode();
    void moveCellToIndex(int page) { pages_->moveNextCell(page - 1, true); }
    void setDownPageNode(int page);
    void onTimer();

    bool isSvip() const { return svip_ > 0; }
    // The two kinds count separately: a player with SVIP 3 has level 3 here, not 13. Page numbers
    // add the ten VIP levels on top.
    int level() const { return isSvip() ? svip_ : vip_; }
    /// SVIP levels on show.
    static int svipLevels() { return VipUtil::getSvipShowLevel() + 1; }

    // An svip_ of 0 means that the player is shown as VIP. setViewByType() fills both values, and
    // the helpers above depend on them.
    int vip_ = 0, svip_ = 0;
    // Plain pointers to nodes that their parents own. They are null until first built and are
    // replaced together in setViewByType().
    VipLevelStrip* levels_ = nullptr;
    TableViewCircle* pages_ = nullptr;
    std::shared_ptr<PageDots> dots_;
    int dotCount_ = vipPages::kVipLevels;
};

const ScreenRows screens{
    {"VipDetailView", creates<&VipDetailView::create>, {}, Shown::Full, "m_level4: its page is shown already"}};

std::shared_ptr<VipDetailView> VipDetailView::create() {
    auto view = std::make_shared<VipDetailView>();
    if (!VipDetailView_ui::create(*view)) return nullptr;
    view->ui->m_downPageNode->addChild(view->dots_ = PageDots::create());
    return view;
}

void VipDetailView::onEnter() {
    // The remaining time is refreshed once a second; setViewByType() also calls onTimer() itself,
    // so the text is right before the first tick.
    scheduleInScene([this](float) { onTimer(); }, 1);
    setViewByType();
}

// Reads the player's levels first, because isSvip() and level() decide the texts, the strip and
// the starting page below. It can run again on a later entry: the old strip and pages are taken
// out before new ones are put in.
void VipDetailView::setViewByType() {
    const PlayerInfo player = GlobalData::playerInfo();
    svip_ = player.SVIPLevel();
    vip_ = VipUtil::getVipLevel(player.vipPoints());
    setTitleName(getLang(isSvip() ? "103075" : "103000"));
    ui->m_vipMidNode->setVisible(!isSvip());
    ui->m_svipMidNode->setVisible(isSvip());
    ui->m_vipLevelTxt->setString(getLang("103001", vip_));
    ui->m_svipLevelTxt->setString(getLang("103076", svip_));
    ui->m_upDesTxt->setString(isSvip() ? getLang("103118", svip_) : getLang("103117"));
    ui->m_midDesTxt->setString(isSvip() ? getLang("103099") : getLang("103045", player.nextDayLoginVipReward()));
    showPoints();

    if (levels_) levels_->removeFromParent();
    const auto strip =
        VipLevelStrip::create(ui->m_levelListNode->getContentSize(),
                              {isSvip() ? svipLevels() : vipPages::kVipLevels, level(), isSvip()}, [this](int level) {
                                  // The strip numbers its markers from 1 for either kind, so a tap
                                  // on SVIP 3 has to become page 13, while VIP 3 is page 3.
                                  if (level <= vipPages::kVipLevels)
                                      moveCellToIndex(isSvip() ? vipPages::kVipLevels + level : level);
                              });
    // The strip must be in place before the pages are built, since a page coming into view marks
    // its level on it through setDownPageNode().
    levels_ = strip.get();
    ui->m_levelListNode->addChild(strip);
    addDownScrollToNode();
    onTimer();
}

// Shows the held points against what the next level takes, as text, bar and two badges: the
// current level on the left, the next on the right.
void VipDetailView::showPoints() {
    const PlayerInfo player = GlobalData::playerInfo();
    const int held = isSvip() ? player.SVIPPoint() : player.vipPoints(),
              shown = isSvip() ? std::min(svip_, svipLevels()) : vip_;
    // The row of a level tells what the one above it takes. The first SVIP level still counts in VIP points.
    const int next = isSvip() ? vipPages::kVipLevels + 1 + std::min(svip_, VipUtil::getSvipShowLevel()) : vip_ + 1;
    const double needed = tonumber(fieldOf(vipPages::rowOf(next), isSvip() ? "spoint" : "point"));
    const bool isReached = held >= needed;
    ui->m_pointTxt->setString(CC_ITOA(held) + "/" + CC_ITOA(needed));
    // Points at or beyond the need fill the bar outright, so portion() is only asked while the
    // held points are below it.
    ui->m_barSpr->setPercentage(isReached ? 100.0F : static_cast<float>(portion(100, held, needed)));
    showBadge(*ui->m_leftLvNode, isSvip(), shown, true);
    // After VIP 10 comes SVIP 1, so the right badge starts at 1 again instead of showing 11.
    const int above = !isSvip() && shown == vipPages::kVipLevels ? 1 : shown + 1;
    showBadge(*ui->m_rightLvNode, isSvip() && isReached, above, isReached);
}

// Builds the row of pages, VIP levels first and SVIP levels behind them. A cell is as large as the
// list, so one page fills it.
void VipDetailView::addDownScrollToNode() {
    if (pages_) pages_->removeFromParent();
    const Size size = ui->m_listNode->getContentSize();
    TableViewCircle::Param param;
    param.size = size;
    param.cellSize = size;
    param.cellNum = vipPages::kVipLevels + svipLevels();
    // The table counts from 0, pages from 1: index 10 is page 11, the first SVIP level.
    param.cells<VipPageCell>([](VipPageCell& cell, int index) { cell.refresh(index + 1); },
                             [size] { return VipPageCell::create(size); });
    param.cellMoveEvent = [this](TableViewCell*, int index) { setDownPageNode(index + 1); };
    pages_ = TableViewCircle::addTo(*ui->m_listNode, std::move(param), "m_pages");
    if (!pages_) return;
    // Starts on the player's own page: SVIP 3 opens page 13. The clamp gives level 0 the first
    // page and a level beyond those on show the last one.
    moveCellToIndex(
        std::clamp((isSvip() ? vipPages::kVipLevels : 0) + level(), 1, vipPages::kVipLevels + svipLevels()));
}

// Brings title, dots and strip in line with the page in view. The table calls it when its cell
// changes, so taps on the strip, which turn the page through moveCellToIndex(), arrive here as
// well.
void VipDetailView::setDownPageNode(int page) {
    const bool isSvipPage = vipPages::isSvip(page);
    ui->m_downLevelTxt->setString(vipPages::nameOf(page));
    // Ten do, until higher SVIP levels are looked at.
    constexpr int kAllDots = 15;
    // The count is kept in a member and is not lowered again, so once raised it stays at 15 when
    // VIP pages come back into view.
    if (isSvipPage && VipUtil::getSvipShowLevel() > vipPages::kVipLevels) dotCount_ = kAllDots;
    dots_->setCount(dotCount_);
    // Dots count from 0 within the kind: page 13 is SVIP 3 and lights the dot with index 2.
    dots_->show(vipPages::levelOf(page) - 1);
    // The strip holds only levels of the player's own kind. When an SVIP player looks at page 4, a
    // VIP level, 0 is passed and the ring disappears instead of marking SVIP 4.
    if (levels_) levels_->choose(isSvipPage == isSvip() ? vipPages::levelOf(page) : 0);
}

// The two labels take turns: once the end has passed, the state text shows and the time is
// emptied. At exactly 0 the time is still shown.
void VipDetailView::onTimer() {
    const double left = GlobalData::playerInfo().vipEndTime() - getWorldTime();
    ui->m_stateTxt->setString(left < 0 ? getLang("103011") : "");
    ui->m_timeTxt->setString(left < 0 ? "" : format_time(left));
}

void VipDetailView::onClickLeftBtn() {
    // Points beyond the highest SVIP level are of use only in the SVIP store, see
    // VipStoreController::storePoints(). While that is closed, a player who has reached the
    // maximum gets a notice instead of the items. A maximum of 0 or less sets no limit.
    const int most = VipUtil::getMaxSpoint();
    if (!isFunOpenByKey("svip_shop") && most > 0 && GlobalData::playerInfo().SVIPPoint() >= most) {
        YesNoDialog::show(getLang("103105"));
        return;
    }
    openFull("UseToolView", {USE_TOOL_VIP_PIC, Dictionary(), "103002"});
}

}  // namespace
