/*
 * Builds the entry icon of the welfare center and keeps its picture and red badge in step with the
 * pages behind it. A full update asks the available pages for their counts, sums them for the
 * badge and picks one page for the picture. A fast update only switches the badge on or off. A
 * poll every two seconds watches the timed reward page that the last full update remembered, and
 * starts a full update when something falls due there.
 */
#include "game/UIComponent/WelfareIntegrateIcon.h"

#include <algorithm>
#include <limits>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/utility/Skeletons.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"

namespace {

constexpr int kPictureTag = 623;
constexpr float kPicture = 76;
constexpr char kDefaultPicture[] = "n_libaozhenghe_icon.png";
constexpr std::string_view kTimedReward = "integrateRewardShow", kNewcomers = "integrateFreshRecharge";

const HudIconRows icons{
    {"game.UIComponent.WelfareIntegrateIcon", IconPlace::RightTop,
     [](Size icon, Size) -> std::shared_ptr<HudIcon> { return WelfareIntegrateIcon::create(icon); }},
};

}  // namespace

std::shared_ptr<WelfareIntegrateIcon> WelfareIntegrateIcon::create(Size nodeSize) {
    const std::string needed = fieldOf("99048", "k1");
    // An empty setting asks for level 1.
    const double level = needed.empty() ? 1 : tonumber(needed);
    if (!isFunOpenByKey("entrance_integration") || FunBuildController::getMainCityLv() < level) return nullptr;
    auto icon = std::make_shared<WelfareIntegrateIcon>();
    icon->initView(nodeSize);
    return icon;
}

void WelfareIntegrateIcon::initView(Size nodeSize) {
    constexpr int kSheets = 11;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    setName("WelfareIntegrateIcon");
    setContentSize(nodeSize);
    addIcon(CCLoadSprite::createSprite(kDefaultPicture));
    const Vec2 middle{nodeSize.width / 2, nodeSize.height / 2};
    if (const auto effect = createSkeleton("Spine/Imperial/fulizhongxin_icon_eff.json", "Imperial/Imperial_32.atlas")) {
        effect->setPosition(middle);
        addChild(effect);
    }
    constexpr char kRibbon[] = "Recharge_hongdai.png";
    constexpr float kFontSize = 16;
    const std::string text = getLang("900085");
    Size ribbon = hudParts::stretched(kRibbon, 1);
    // A label is built just to measure the text. If the ribbon is 60 wide and the text 70, the
    // ribbon is stretched to 72; a text of 50 leaves it at 60.
    ribbon.width = std::max(ribbon.width, Label::create(text, kFontSize)->getContentSize().width + 2);
    hudParts::addStrip(*this, kRibbon, {middle.x, -12}, text, ribbon, kFontSize);
    const hudParts::Strip tip = hudParts::addBadge(*this, {nodeSize.width * 0.8f, nodeSize.width * 0.8f}, 1, 22);
    m_redTip = tip.node;
    m_tipCount = tip.label;
    // Without a badge there is no label to name either. Both updates test m_redTip first, so then
    // they do nothing and the usual picture stays.
    if (!m_redTip) return;
    m_redTip->setName("m_redTip");
    m_tipCount->setName("m_tipCount");
}

void WelfareIntegrateIcon::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_UPDATE_WELFARE_ICON_TIP_FAST, [this] { updateRedTipFast(); });
    CCSafeNotificationCenter::observe(this, MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY, [this] { updateRedTip(); });
    // Has to run before the poll's first tick: it finds the timed reward page, and a tick that
    // finds none stops the poll until the icon enters again.
    updateRedTip();
    constexpr float kSeconds = 2;
    poll_ = scheduleInScene([this](float) { updateRwdTime(); }, kSeconds);
}

void WelfareIntegrateIcon::addIcon(const NodePtr& icon) {
    // A page without a picture leaves the old one standing, since this comes before the removal.
    if (!icon) return;
    removeChildByTag(kPictureTag);
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kPicture, true);
    const Size size = getContentSize();
    icon->setPosition(size.width / 2, size.height / 2);
    // The order of -1 puts the picture behind the effect, the ribbon and the badge, even when it
    // is replaced after them. The tag lets the next call find it.
    addChild(icon, -1, kPictureTag);
}

void WelfareIntegrateIcon::updateRedTip() {
    if (!m_redTip) return;
    // Forgotten first, so that a timed reward page that is no longer available isn't polled
    // further.
    calRwdTimeShowCtr = nullptr;
    const std::vector<Entry> pages = WelfareIntegrateMainController::getAvailableCtrlTbl();
    // What has no place in the order gives way to what has one; of equal ones the first counts.
    const Entry* chosen = nullptr;
    const Entry* fallback = nullptr;
    double best = 0;
    int sum = 0;
    for (const Entry& page : pages) {
        const int count = page.ctrl->getTipsCount();
        sum += count;
        if (page.key == kTimedReward) {
            calRwdTimeShowCtr = page.ctrl;
            rwdTimeShowStatus = count;
        }
        if (count > 0) {
            constexpr double kLast = std::numeric_limits<double>::infinity();
            const double place = WelfareIntegrateMainController::placeOf(page.key).value_or(kLast);
            // The first page with a count is taken even without a place, since nothing is chosen
            // yet. With places none, 3, 1 and 1 in turn, the choice goes to the first, then to 3,
            // then to the first 1; the last one is passed over because it is equal.
            if (chosen && place >= best) continue;
            chosen = &page;
            best = place;
        } else if (page.key == kNewcomers) {
            // Reached only with a count of zero. With something waiting, this page competes like
            // the others.
            fallback = &page;
        }
    }
    // The chosen entry points into the local list of pages, so it must be used before this method
    // returns.
    updateIcon(chosen ? chosen : fallback);
    m_redTip->setVisible(sum > 0);
    if (sum > 0) m_tipCount->setString(sum);
}

void WelfareIntegrateIcon::updateIcon(const Entry* page) {
    const std::string_view key = page ? page->key : std::string_view();
    // The same page as before keeps its picture. At the start the key is empty, which fits the
    // usual picture set by initView.
    if (key == recordIconKey) return;
    recordIconKey = key;
    addIcon(page ? page->ctrl->getObjIcon() : CCLoadSprite::createSprite(kDefaultPicture));
}

void WelfareIntegrateIcon::updateRedTipFast() {
    if (!m_redTip) return;
    // The number on the badge isn't touched here; it stays that of the last full update.
    m_redTip->setVisible(WelfareIntegrateMainController::hasTipCount() ||
                         (calRwdTimeShowCtr && calRwdTimeShowCtr->getTipsCount() > 0));
}

void WelfareIntegrateIcon::updateRwdTime() {
    // With a status of 0, the first tick that finds a count of 1 runs the full update, which
    // stores 1; later ticks then leave the pages alone.
    if (!calRwdTimeShowCtr) unschedule(poll_);
    else if (rwdTimeShowStatus != 1 && calRwdTimeShowCtr->getTipsCount() > 0) updateRedTip();
}

void WelfareIntegrateIcon::touchEvent() {
    postEventLog("homepage");
    openFull("WelfareIntegrateMainView");
}
