// The wishing pool: the player prays for a resource and gets it once, twice, five or ten times.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "SacrificeCCB_Lua_ui.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/SacrificeCommands.h"
#include "game/controller/EquipmentController.h"
#include "game/sacrifice/DropSacrificeAnim.h"
#include "game/sacrifice/SacrificeCell.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/Particles.h"
#include "game/utility/gameConst.h"
#include "host/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/FBUtiliesInLua.h"
#include "host/FlyingHint.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/SacrificeInfo.h"
#include "host/TipsView.h"

// Keeps the screen in step with the host's pool record. create builds the layout and the lasting
// effects and asks the server for the pool; onEnter then subscribes to the host's notifications
// and draws at once. A change of the pool or of the items leads to refresh, which fills the rows
// and the line below them anew, while the reply to a prayer goes to refreashData, which plays the
// effects first and then refreshes too.
class SacrificePopUpView : public PopupBaseView {
public:
    static std::shared_ptr<SacrificePopUpView> create();

    void refresh();
    /// Celebrates a prayer: its amount, multiplier and resource.
    void refreashData(const Dictionary& result);
    void getData();
    void onTipBtnClick();
    /// The resource that the player has less of.
    Node* getGuideNode(std::string_view key) override;

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<SacrificeCCB_Lua_ui> ui;

private:
    void addGround();
    void showFirstTip();
    void showRows();
    void showDescription();
    void reportSteel(int amount, int multiplier);

    // Effects.
    void addCommonAnim();
    void addRewardPoolAnim();
    void addDropAnim(int resource, int multiplier);
    void showAmount(int amount);
    void showMultiplier(int multiplier);
    void burst(int multiplier);
    void addShakeAnim();

    // True until the tip for the first free prayer has been shown, not merely until the first
    // refresh.
    bool m_isInit = true;
    // Set by the first filling of the list, after which showRows may update it in place.
    bool hasRows_ = false;
    // The "X2", "X5" or "X10" of the latest prayer, empty when it was a single one. showMultiplier
    // makes it and the callback in showAmount reads it later.
    std::shared_ptr<Label> m_HintSpr;
};

namespace {

constexpr char kFont[] = "pve_fnt_boss.fnt";

// Registers the screen by name, which is how WishingActView opens it. The name must stay the same
// as in such calls.
const ScreenRows screens{{"SacrificePopUpView", creates<&SacrificePopUpView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<SacrificePopUpView> SacrificePopUpView::create() {
    auto view = std::make_shared<SacrificePopUpView>();
    // The sheets are loaded ahead of the layout and of the sprites that addGround makes.
    for (const int sheets : {8, 7, 6, 310}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    // Everything below this check uses ui, so a layout that can't be built ends the creation here
    // with nothing.
    if (!SacrificeCCB_Lua_ui::create(*view, ViewType::Building)) return nullptr;
    // Any touch takes the hint away, also one on a resource.
    view->setFollowsChildTouches(true);
    view->addGround();
    view->addCommonAnim();
    view->getData();
    return view;
}

// Puts the fountain's picture in place and tiles the ground below it with strips, from the top
// downwards.
void SacrificePopUpView::addGround() {
    constexpr float kStrip = 100;
    ui->m_battlePicNode->addChild(CCLoadSprite::createSprite("The-fountain_tupian.png"));
    // The division is cut to a whole number, and the two extra strips cover the remainder and
    // leave some to spare. A ground 850 high gives 8 + 2 = 10 strips, placed at 0, -100 and so on
    // to -900.
    const int strips = static_cast<int>(ui->m_buildBG->getContentSize().height / kStrip) + 2;
    for (int i = 0; i < strips; ++i) {
        const auto strip = CCLoadSprite::createSprite("technology_09.png");
        // Without the picture no strip can be made, so the loop ends rather than trying again.
        if (!strip) return;
        strip->setPosition(0, -kStrip * static_cast<float>(i));
        ui->m_bgNode->addChild(strip);
    }
}

// Only sends the request. Nothing is returned here, and the screen is redrawn when one of the
// notifications observed in onEnter arrives.
void SacrificePopUpView::getData() { std::make_shared<SacrificeGetCommand>()->send(); }

void SacrificePopUpView::onEnter() {
    setTitleName("");
    // These notifications only say that something has changed, so refresh reads the new state from
    // GlobalData. The one for a prayer brings its result along and has its own handler.
    CCSafeNotificationCenter::observe(this, {kPrayInfo, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA},
                                      [this] { refresh(); });
    CCSafeNotificationCenter::observe(this, kPray, [this](const Value& result) { refreashData(result.dictionary()); });
    setTouchEnabled(true);
    // Draws what the host already holds, without waiting for a notification.
    refresh();
}

void SacrificePopUpView::onExit() { ui->m_desText->stopAllActions(); }

void SacrificePopUpView::refresh() {
    showFirstTip();
    showRows();
    showDescription();
}

void SacrificePopUpView::showFirstTip() {
    // The flag falls only when the tip is really shown. While the first prayer isn't free, each
    // later refresh checks again.
    if (!m_isInit || !GlobalData::sacrificeInfo().isFirstFree()) return;
    m_isInit = false;
    const float below = CCCommonUtilsForLua::isIosAndroidPad() ? 1400 : 700;
    // Places the tip by the height of the window less a fixed distance: a window 1280 high gives
    // 1280 - 700 = 580, or on a pad 2048 - 1400 = 648.
    const int height = static_cast<int>(std::floor(Director::getInstance().getWinSize().height - below));
    LuaController::openPopViewInLua(
        {{"name", "TipsGuideView"}, {"msg", getLang("102330")}, {"dy", height}, {"align", 1}});
}

// Shows two rows, and a third once steel is open.
void SacrificePopUpView::showRows() {
    constexpr float kRowHeight = 230;
    std::vector<int> rows = {0, 1};
    if (GlobalData::sacrificeInfo().isSteelOpen()) rows.push_back(2);
    // Dragging is allowed only when the rows don't fit: two need 460 and three need 690, so a view
    // 500 high scrolls with three rows but not with two.
    const bool scrolls = ui->m_infoList->getViewSize().height < kRowHeight * static_cast<float>(rows.size());
    ui->m_infoList->setDragEnabled(scrolls);
    // The exchange has to stand first, since it notes the first filling even when the list doesn't
    // scroll. The list is updated in place only if it was filled before and scrolls; otherwise its
    // source is set anew.
    if (std::exchange(hasRows_, true) && scrolls)
        ui->updateTableViewDataSource<SacrificeCell>(ui->m_infoList, std::move(rows));
    else ui->setTableViewDataSource<SacrificeCell>(ui->m_infoList, std::move(rows));
}

// Chooses one of three texts: the number of free prayers if there are some, else a count worked
// out from the pool's limits, else the plain text for a player who can't pray.
void SacrificePopUpView::showDescription() {
    const SacrificeInfo pool = GlobalData::sacrificeInfo();
    const int free = pool.getLeftFreeCount();
    std::string text = getLang("102325");
    if (pool.canPray() && free > 0) text = getLang("102324") + ":" + CC_CMDITOA(free);
    else if (pool.canPray())
        text = getLang("102514", std::max(std::int64_t{0}, std::int64_t{pool.getMaxAllCount()} - pool.getLeftCount()));
    // Set in every case, so a text from an earlier refresh never stays behind.
    ui->m_desText->setString(text);
}

// Ignores the key and compares wood and food alone. With 500 wood and 300 food it gives the right
// resource of the first row; with equal amounts, the left one. Nothing if the list has no first
// cell at the moment.
Node* SacrificePopUpView::getGuideNode(std::string_view) {
    const auto* row = static_cast<SacrificeCell*>(ui->m_infoList->cellAtIndex(0));
    if (!row) return nullptr;
    const ResourceInfo held = GlobalData::resourceInfo();
    const bool needsFood = held.amount("lWood") > held.amount("lFood");
    return row->resourceCell(needsFood ? SacrificeCell::kRight : SacrificeCell::kLeft);
}

bool SacrificePopUpView::onTouchBegan(float x, float y) {
    // Comes before the test of the place, because a touch anywhere has to take the hint away, even
    // one that this view doesn't claim.
    FlyingHint::dismiss();
    return isTouchInside(ui->m_desTouchNode, x, y);
}

/// The line about what is left leads to the wish item.
void SacrificePopUpView::onTap(float x, float y) {
    constexpr char kTitle[] = "104306";
    // isTap accepts any movement here, so a finger may have left the line since onTouchBegan. The
    // place is therefore tested again.
    if (!isTouchInside(ui->m_desTouchNode, x, y)) return;
    if (CCCommonUtilsForLua::isTestPlatformAndServer("use_tool_ui"))
        openFull("UseToolView", {USE_TOOL_WISH, Value(), kTitle});
    else LuaController::openPopViewInLua({{"name", "UseToolView"}, {"type", USE_TOOL_WISH}, {"title", kTitle}});
}

void SacrificePopUpView::onTipBtnClick() { TipsView::show(getLang("102327")); }

// Reads the reply once and hands its parts to the effects. refresh follows them, so the prices and
// counts on the screen match the pool after the prayer.
void SacrificePopUpView::refreashData(const Dictionary& result) {
    constexpr int kWorthTelling = 5, kMost = 10;
    const int amount = result.integer("num");
    const int multiplier = result.integer("hint");
    const int resource = result.integer("resource");
    addRewardPoolAnim();
    addDropAnim(resource, multiplier);
    if (resource == WorldResourceType::Silver) reportSteel(amount, multiplier);
    showAmount(amount);
    showMultiplier(multiplier);
    refresh();
    // Only fivefold and tenfold prayers are posted, and only with a Facebook login: 2 returns
    // here, 5 posts "wishing_five" and 10 "wishing_ten".
    if (multiplier < kWorthTelling || !FBUtiliesInLua::fbIsLogin()) return;
    host::ActivityController::facebookPostMethod(multiplier == kMost ? "wishing_ten" : "wishing_five",
                                                 Array{std::to_string(multiplier)});
}

void SacrificePopUpView::reportSteel(int amount, int multiplier) {
    // The product is formed as a double, so a large amount times ten can't overflow an int. An
    // amount of 3000 with multiplier 5 is announced as 15000.
    CCCommonUtilsForLua::flyHintWithDefault("", "", getLang("102364", CC_CMDITOA(double(amount) * multiplier)));
    // Below the threshold that EquipmentController gives, only the hint above appears and no
    // scrolling message is added.
    if (multiplier < EquipmentController::smithy_history_pary()) return;
    EquipmentController::insertScrollInfo(GlobalData::playerInfo().name() + "|2|" + CC_ITOA(amount));
}

void SacrificePopUpView::addCommonAnim() {
    const auto& u = *ui;
    // The numbers of the effects don't follow those of the nodes: m_parNode2 takes Banner_2, but
    // m_parNode4 takes Banner_1. Each node is dereferenced below, so the layout must have them
    // all.
    const std::pair<Node*, const char*> effects[] = {
        {u.m_parNode1, "FountainUIBanner_0"},  {u.m_parNode2, "FountainUIBanner_2"},
        {u.m_parNode3, "FountainUIBanner_3"},  {u.m_parNode4, "FountainUIBanner_1"},
        {u.m_parNode5, "FountainUIspring_0"},  {u.m_parNode6, "FountainUIspring_0"},
        {u.m_parNode7, "FountainUIspring_0"},  {u.m_parNode8, "FountainUIspring_0"},
        {u.m_parNode9, "FountainUIspring_1"},  {u.m_parNode10, "FountainUIspring_1"},
        {u.m_parNode11, "FountainUIspring_1"}, {u.m_parNode12, "FountainUIspring_1"},
        {u.m_parNode13, "FountainUIspring_2"}, {u.m_parNode14, "FountainUIspring_2"},
        {u.m_parNode15, "FountainUIspring_3"}, {u.m_parNode16, "FountainUIspring_4"},
        {u.m_parNode17, "FountainUIspring_4"}, {u.m_parNode18, "FountainUIspring_5"},
        {u.m_parNode19, "FountainUIspring_6"}, {u.m_parNode20, "FountainUIspring_6"},
        {u.m_parNode21, "FountainUIspring_6"}, {u.m_parNode22, "FountainUIspring_6"},
        {u.m_parNode23, "FountainUIspring_6"}, {u.m_parNode24, "FountainUIspring_6"}};
    for (const auto& [place, name] : effects) {
        addParticle(*place, name);
    }
}

void SacrificePopUpView::addRewardPoolAnim() {
    // The effects of the prayer before are removed first, or they would pile up with each new one.
    ui->m_middleRewardNode->removeAllChildren();
    addParticles(*ui->m_middleRewardNode, "WishPoolReward_", 5, 1);
}

void SacrificePopUpView::addDropAnim(int resource, int multiplier) {
    // When no animation can be made for this resource and multiplier, the rest of the celebration
    // goes on without it.
    if (const auto drops = DropSacrificeAnim::create(resource, multiplier)) ui->m_dropNode->addChild(drops);
}

void SacrificePopUpView::showAmount(int amount) {
    Label* label = ui->m_getNumText;
    // A quick second prayer may find the label still moving. Stopping it also drops the pending
    // callback, which would otherwise fade the new multiplier too early. The earlier run may have
    // left the label hidden and transparent, so both are reset below.
    label->stopAllActions();
    label->setVisible(true);
    label->setScale(sized(0.1F, 0.2F));
    label->setOpacity(255);
    label->setString(CC_CMDITOA(amount));
    label->runAction(
        actions::sequence({actions::easeIn(actions::scaleTo(0.2F, sized(1.2F, 2.4F))), actions::delay(0.65F),
                           actions::fadeOut(0.2F), actions::hide(), actions::call([this] {
                               // Runs after 0.2 + 0.65 + 0.2 = 1.05 seconds and reads the field
                               // only then, so it meets the label that showMultiplier has made in
                               // the meantime, or none after a single prayer.
                               if (m_HintSpr) m_HintSpr->runAction(actions::fadeOut(0.1F));
                           })}));
    ui->m_getNumNode->removeAllChildren();
    addParticles(*ui->m_getNumNode, "WishPoolReward_", 4, 6);
}

void SacrificePopUpView::showMultiplier(int multiplier) {
    ui->m_hintNode->removeAllChildren();
    // Cleared before the early return, so that after a single prayer the callback in showAmount
    // finds no label.
    m_HintSpr.reset();
    if (multiplier <= 1) return;
    constexpr float kFontSize = 48;
    // Any multiplier above 1 other than 5 and 10 is shown as "X2".
    m_HintSpr = Label::create(multiplier == 5 ? "X5" : multiplier == 10 ? "X10" : "X2", kFontSize, kFont);
    m_HintSpr->setOpacity(0);
    m_HintSpr->setScale(sized(5, 10));
    ui->m_hintNode->addChild(m_HintSpr);
    // The label stays transparent for 0.25 seconds, then appears large and shrinks for 0.2. The
    // burst follows at 0.7 and the shake at 0.75, and by 0.85 the label has faded.
    m_HintSpr->runAction(actions::sequence(
        {actions::delay(0.25F), actions::spawn({actions::fadeIn(0), actions::scaleTo(0.2F, sized(1, 2))}),
         actions::delay(0.25F), actions::call([this, multiplier] { burst(multiplier); }), actions::delay(0.05F),
         actions::call([this] { addShakeAnim(); }), actions::fadeOut(0.1F)}));
}

// The effects grow with the multiplier: none for 2, one group for 5, and for 10 that group with
// the LevelUp ones on top. They hang on m_hintNode, which the next prayer empties.
void SacrificePopUpView::burst(int multiplier) {
    constexpr Vec2 kShifted{20, 0};
    if (multiplier == 5 || multiplier == 10) addParticles(*ui->m_hintNode, "ScienceOut_", 8, 1, kShifted);
    if (multiplier != 10) return;
    addParticle(*ui->m_hintNode, "LevelUp_1");
    addParticles(*ui->m_hintNode, "LevelUp_", 5, 3);
}

void SacrificePopUpView::addShakeAnim() {
    constexpr float kStep = 0.1F, kLarger = 1.03F;
    stopAllActions();
    ui->m_totalNode->stopAllActions();
    // Both scales are absolute, so a shake that was cut off halfway still ends at 1 after the next
    // one and the size doesn't drift.
    ui->m_totalNode->runAction(actions::sequence(
        {actions::easeIn(actions::scaleTo(kStep, kLarger)), actions::easeIn(actions::scaleTo(kStep, 1))}));
}
