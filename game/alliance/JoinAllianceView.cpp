// Where a player looks for an alliance: a list that grows as it is pulled up, a search, and a way to found one.
#include <algorithm>
#include <cmath>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "JoinAllianceCCB_lua_ui.h"
#include "JoinAllianceCell_lua_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/AllianceFlag.h"
#include "game/alliance/AllianceWelcome.h"
#include "game/command/AllianceRequests.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/LoadingMark.h"
#include "game/utility/Particles.h"
#include "game/utility/soundConst.h"
#include "host/AllianceManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/ShakeController.h"
#include "host/SoundController.h"
#include "host/YesNoDialog.h"

namespace {

/// Pulled further up than this, the list asks for more when it is let go.
constexpr float kPull = 30;

enum class OpenType : int { Default = 0, ListOnly = 1 };

/// The host has shown its own list for a while.
constexpr Notification MSG_ALERT_ALLIANCE_VIEW_CLOSE{"msg_alert_alliance_view_close"};
/// A list of alliances has arrived: "list" and "total".
constexpr Notification MSG_INVITES_DATA{"msg_invites_data"};

// Rounds up, so a partly filled page counts: 41 alliances at 20 a page give (41 + 19) / 20 = 3,
// and none give 0. onPage must not be 0.
int pagesOf(int alliances, int onPage) { return (alliances + onPage - 1) / onPage; }

Size rowSize() { return {sized(610, 1500), sized(220, 450)}; }

}  // namespace

class JoinAllianceCell : public TableViewCell {
public:
    static std::shared_ptr<JoinAllianceCell> create();

    /// Without an alliance it is the last row, which tells how to get more of them.
    void refreshCell(const AllianceInfo& alliance);
    void showPull(bool isPulled) const { ui->m_moreLabel->setString(getLang(isPulled ? "105318" : "115189")); }

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { highlight(false); }
    void onTouchCancelled(float, float) override { highlight(false); }
    // Only the way up or down counts: 30 or more makes the touch a drag of the list. A finger may
    // slide sideways out of the row, which onTap checks for itself.
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    // For a row with buttons of its own, and the answers to what they order.
    void onViewClick() { openAlliancePage(alliance_, true); }
    void success();
    void joinSuccess();
    void joinLater() { showOwnAlliance(); }
    void cancelApply();

    std::shared_ptr<JoinAllianceCell_lua_ui> ui;

private:
    void highlight(bool isPressed) const;

    AllianceInfo alliance_;
};

class JoinAllianceView : public PopupBaseView, public FollowsDrags {
public:
    static std::shared_ptr<JoinAllianceView> create(int openType, bool isRollType, bool isWhite);

    void onSearchClick();
    void createAlliacne();
    /// The list from its beginning.
    void pageChange() { ask("", AllianceListType::Recommended); }
    void getDataToServer();
    Size cellSizeForTable(TableView*, int) { return rowSize(); }

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }
    void touchMoved(const Touch& touch) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<JoinAllianceCCB_lua_ui> ui;

private:
    void initView(OpenType openType);
    void hideFounding();
    void showPrice(int castle);
    void ask(const std::string& key, int page, AllianceListType type, std::function<void(const Dictionary&)> answer);
    void ask(const std::string& key, AllianceListType type);
    void updateAlliances(const Dictionary& reply);
    void callMore();
    void askPage(int page);
    void getMoreInfo(const Dictionary& reply);
    void take(const Array& list);
    std::vector<AllianceInfo> rows() const;
    void followPull();
    void onAllianceShake();

    std::vector<AllianceInfo> alliances_;
    // How many alliances the server says there are, which can be more than alliances_ holds. At 0
    // the row for pulling goes away.
    int total_ = 0;
    /// Recommended alliances are listed until the first search.
    bool isRecommendView_ = true;
    bool isPulled_ = false;
    bool isRollType_ = false;
    bool isWhite_ = false;
    // Up from ask until the answer comes. While it is up, followPull does nothing, so an answer
    // that failed to hide it would stop the list from growing.
    LoadingMark loading_;
};

namespace {

const ScreenRows screens{
    {"JoinAllianceView", creates<&JoinAllianceView::create>, {}, Shown::Full, "m_btnSearch: no name is typed yet"}};

bool isMember() { return GlobalData::playerInfo().isInAlliance(); }

/// Payers and newcomers are met in different ways.
bool hasPaidAndGrown() {
    // The castle must be above k8, while showPrice allows founding at k8 itself. If k8 were 5, a
    // castle of 5 could found an alliance but would not count as grown here.
    return GlobalData::playerInfo().isPayFlag() && FunBuildController::getMainCityLv() > GlobalData::allianceCost("k8");
}

bool isFirstOpening() { return GlobalData::isFirstInLogin() && !GlobalData::playerInfo().isChatView(); }

bool canShakeAlliance() { return !GuideController::isInTutorial() && !isMember() && GlobalData::canShakeAlliance(); }

}  // namespace

std::shared_ptr<JoinAllianceCell> JoinAllianceCell::create() {
    auto cell = std::make_shared<JoinAllianceCell>();
    return JoinAllianceCell_lua_ui::create(*cell, ViewType::Titled, rowSize()) ? cell : nullptr;
}

void JoinAllianceCell::refreshCell(const AllianceInfo& alliance) {
    constexpr float kFlag = 124;
    alliance_ = alliance;
    ui->m_mainNode->setVisible(static_cast<bool>(alliance));
    ui->m_moreLabel->setVisible(!alliance);
    if (!alliance) return showPull(false);
    ui->m_nameTxt->setString("(" + alliance.shortName() + ")" + alliance.name());
    ui->m_allianceNumTxt->setString(std::to_string(alliance.currentNum()) + "/" + std::to_string(alliance.maxNum()));
    ui->m_forceTxt->setString(CC_CMDITOA(alliance.totalForce()));
    showFlag(*ui->m_allianceIcon, alliance, kFlag);
    ui->m_language->setString(getLang(alliance.language().empty() ? "115600" : alliance.language()));
    ui->m_language->setVisible(!alliance.isApplied());
    ui->m_appTxt->setVisible(alliance.isApplied());
    // A restriction of 0 means none. An alliance that asks for 5000 power gets the icon if it
    // isn't open, and none if it is.
    const bool isRestricted = alliance.powerRestriction() != 0 || alliance.castleRestriction() != 0;
    ui->m_RestrictIcon->setVisible(isRestricted && !alliance.isOpen());
}

bool JoinAllianceCell::onTouchBegan(float x, float y) {
    if (!alliance_ || !isPointInside({x, y})) return false;
    highlight(true);
    return true;
}

void JoinAllianceCell::highlight(bool isPressed) const {
    constexpr Color3 kPressed{128, 128, 128};
    ui->m_bg->setColor(isPressed ? kPressed : colors::kWhite);
    ui->m_allianceIcon->setColor(isPressed ? kPressed : colors::kWhite);
}

void JoinAllianceCell::onTap(float x, float y) {
    constexpr int kFromList = 3;
    if (!isPointInside({x, y})) return;
    SoundController::playEffects(Music_Sfx_click_button);
    openFull("CheckAllianceInfoView", {Value(alliance_)});
    AllianceManager::setJoinType(kFromList);
}

void JoinAllianceCell::success() {
    refreshCell(alliance_);
    tellApplied(alliance_.name());
}

void JoinAllianceCell::joinSuccess() {
    YesNoDialog::showVariableTitle(getLang("115024", AllianceInfo::own().name()), showOwnAlliance, getLang("confirm"));
}

void JoinAllianceCell::cancelApply() {
    // Cleared before the redraw, because refreshCell reads it to choose between the language and
    // the mark for a sent application.
    alliance_.setApplied(false);
    refreshCell(alliance_);
}

std::shared_ptr<JoinAllianceView> JoinAllianceView::create(int openType, bool isRollType, bool isWhite) {
    auto view = std::make_shared<JoinAllianceView>();
    if (!JoinAllianceCCB_lua_ui::create(*view)) return nullptr;
    view->setFollowsChildTouches(true);
    view->isRollType_ = isRollType;
    view->isWhite_ = isWhite;
    view->initView(static_cast<OpenType>(openType));
    return view;
}

void JoinAllianceView::initView(OpenType openType) {
    AllianceManager::clearAllianceList();
    for (Node* place : {ui->m_fireNode1, ui->m_fireNode2}) {
        for (const char* effect : {"UiFire_1", "UiFire_2", "UiFire_3", "UiFire_4"}) {
            addParticle(*place, effect);
        }
    }
    ui->m_buttonNode->setVisible(openType != OpenType::ListOnly);
    showPrice(FunBuildController::getMainCityLv());
    ui->m_allianceList->scrolled = [this] { followPull(); };
    // Decided before this view's onEnter can clear the mark of the first login. A player in an
    // alliance, or one who has paid and grown, gets the recommended list even then.
    const bool isNewcomer = isFirstOpening() && !isMember() && !hasPaidAndGrown();
    // The list is asked for right below; with the mark left on, onEnter would ask for it a second
    // time.
    AllianceManager::setNeedRefresh(false);
    ask("", isNewcomer ? AllianceListType::Newcomer : AllianceListType::Recommended);
}

/// For members the list takes the place of the bar below it.
void JoinAllianceView::hideFounding() {
    // The bar's visibility tells whether this was done already. onEnter can run again, and a
    // second pass would stretch the list by another bar.
    if (!ui->m_bottomNode->isVisible()) return;
    const Size size = ui->m_allianceList->getViewSize();
    const float bar = ui->m_bottomNode->getContentSize().height;
    ui->m_bottomNode->setVisible(false);
    // Down by the bar and taller by the bar, so the top edge stays: from y 100 and height 600 with
    // a bar of 100 to y 0 and height 700.
    ui->m_allianceList->setPositionY(ui->m_allianceList->getPositionY() - bar);
    ui->m_allianceList->setViewSize({size.width, size.height + bar});
}

/// Founding an alliance costs gold until the castle is high enough.
void JoinAllianceView::showPrice(int castle) {
    const int allowedFrom = GlobalData::allianceCost("k8");
    const int freeFrom = GlobalData::allianceCost("k6");
    const std::string gold = std::to_string(GlobalData::allianceCost("k5"));
    const bool isFree = castle >= freeFrom;
    ui->m_btnAlliance->setEnabled(castle >= allowedFrom);
    // Say founding is allowed from 5 and free from 10: castle 4 sees the coin and a disabled
    // button, 7 the coin and the price, 10 only words. The second test matters if the free level
    // lies below the allowed one, as a castle too low is still shown the gold.
    ui->m_iconGold->setVisible(!isFree || castle < allowedFrom);
    if (castle < allowedFrom) {
        ui->m_createBtnCost->setString(gold + "&" + getLang("115515", allowedFrom));
    } else {
        ui->m_createBtnCost->setString(isFree ? getLang("115062") : gold + "/" + getLang("115241", freeFrom));
    }
    // The words take the coin's place.
    if (!ui->m_iconGold->isVisible()) {
        // Moves the label from where it stands, so a second call would move it again. initView
        // calls showPrice once for each view.
        ui->m_createBtnCost->setPositionX(ui->m_createBtnCost->getPositionX() + sized(70, 110));
    }
}

void JoinAllianceView::onEnter() {
    constexpr int kHintSeconds = 60;
    ShakeController::addAccelerometer();
    if (isMember()) hideFounding();
    // Only members use up the first login here, so they don't get the tips at every opening;
    // anyone else keeps the mark.
    if (isFirstOpening() && isMember()) {
        LuaController::openPopViewInLua({{"name", "AddAllianceTipsView"}, {"type", hasPaidAndGrown() ? "1" : "0"}});
        GlobalData::setFirstInLogin(false);
    }
    if (canShakeAlliance() && AllianceManager::isOpenInMainUI()) {
        CCCommonUtilsForLua::flySystemUpdateHint(GlobalData::renewTime(getWorldTime() * 1000) + kHintSeconds * 1000,
                                                 getLang("115550"));
    }
    // initView has turned this mark off, so the list is asked for only if something turned it on
    // since, as it may on a later return to the view.
    if (AllianceManager::needRefresh()) ask("", AllianceListType::Recommended);
    if (isRollType_) setTitleName(getLang(isWhite_ ? "115849" : "115850"));
    else setTitleName(getLang(isMember() ? "138062" : "115008"));
    // Answers for a list begun anew come this way, from the ask that takes no page. Those for a
    // further page don't, or updateAlliances would clear what is shown.
    CCSafeNotificationCenter::observe(this, MSG_INVITES_DATA,
                                      [this](const Value& reply) { updateAlliances(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, MSG_ALERT_ALLIANCE_VIEW_CLOSE,
                                      [this] { ui->m_allianceList->setVisible(true); });
    CCSafeNotificationCenter::observe(this, MSG_ON_SHAKE, [this] { onAllianceShake(); });
    ui->updateTableViewDataSource<JoinAllianceCell>(ui->m_allianceList, rows());
}

void JoinAllianceView::onExit() {
    constexpr Notification kRemoveHint{"remove_hint"};
    AllianceManager::setOpenInMainUI(false);
    CCSafeNotificationCenter::postNotification(kRemoveHint);
    // The world keeps listening for shakes after the view is gone; in any other scene the view
    // takes back what it added in onEnter.
    if (SceneController::getCurrentSceneId() != SCENE_ID_WORLD) ShakeController::removeAccelerometer();
    // isFirstOpening is false while this is set, so it must not outlast the visit.
    GlobalData::playerInfo().setChatView(false);
}

void JoinAllianceView::ask(const std::string& key, int page, AllianceListType type,
                           std::function<void(const Dictionary&)> answer) {
    const auto command = std::make_shared<GetAllianceListCommand>(key, page, type, std::move(answer));
    command->tieTo(this);
    loading_.show(*ui->m_allianceList, command->getName());
    command->send();
}

void JoinAllianceView::ask(const std::string& key, AllianceListType type) {
    ask(key, 1, type,
        [](const Dictionary& reply) { CCSafeNotificationCenter::postNotification(MSG_INVITES_DATA, reply); });
}

void JoinAllianceView::updateAlliances(const Dictionary& reply) {
    loading_.hide();
    if (!reply["list"].isArray()) return;
    alliances_.clear();
    total_ = reply.integer("total");
    AllianceManager::setMaxAlliancePage(pagesOf(total_, GetAllianceListCommand::kPageSize));
    take(reply.array("list"));
    // After a search this is the first one found. The test is needed, as front() on an empty
    // vector is undefined.
    if (!alliances_.empty()) AllianceManager::setRecommended(alliances_.front().uid());
    ui->m_emptyLabel->setVisible(total_ == 0);
    ui->setTableViewDataSource<JoinAllianceCell>(ui->m_allianceList, rows());
}

void JoinAllianceView::take(const Array& list) {
    for (const Value& record : list) {
        // Adds to what is there, so for a fresh list the caller has to clear first. Records of
        // another kind are left out, and the new rows can be fewer than the list's entries.
        if (record.isDictionary()) alliances_.push_back(AllianceInfo::create(record.dictionary()));
    }
}

/// The recommended ones end with a row that can be pulled up for more.
std::vector<AllianceInfo> JoinAllianceView::rows() const {
    std::vector<AllianceInfo> rows = alliances_;
    // An empty alliance makes the row for pulling: refreshCell then shows the words instead of an
    // alliance. 20 alliances give 21 rows, the last at index 20, which is alliances_.size() as
    // followPull expects.
    if (isRecommendView_ && total_ != 0 && !rows.empty()) rows.emplace_back();
    return rows;
}

/// Past its end the list stands where the finger's whole way leads it.
void JoinAllianceView::touchMoved(const Touch& touch) {
    TableView* list = ui->m_allianceList;
    // An offset above 0 means the end of the list has been passed; up to there the list scrolls by
    // itself.
    if (alliances_.empty() || !list->isDragging() || list->getContentOffset().y <= 0) return;
    // The list gives way by a fifth of the finger's way: from 0, a finger 200 up moves it 40, past
    // kPull, and one at 150 only 30, which isn't enough. A list shorter than its window starts
    // from its own resting place instead of 0.
    list->setContentOffset({0, std::max(0.0F, list->minContainerOffset().y) + touch.way().y / 5});
}

/// The last row says when the list is pulled far enough; letting go asks for more.
void JoinAllianceView::followPull() {
    // Search results have no row to pull, and while an answer is awaited a second pull must not
    // ask for the same page.
    if (!isRecommendView_ || total_ == 0 || loading_.isShown()) return;
    if (ui->m_allianceList->isDragging()) {
        isPulled_ = ui->m_allianceList->getContentOffset().y > kPull;
        const auto last = static_cast<int>(alliances_.size());
        if (auto* row = dynamic_cast<JoinAllianceCell*>(ui->m_allianceList->cellAtIndex(last)))
            row->showPull(isPulled_);
    } else if (std::exchange(isPulled_, false)) {
        // Reached at the first scroll after letting go. The mark was cleared in the test above, so
        // the scrolls that follow as the list springs back don't ask again.
        callMore();
    }
}

void JoinAllianceView::callMore() {
    constexpr int kPage = 10;
    askPage(pagesOf(static_cast<int>(alliances_.size()), kPage) + 1);
}

/// The next page, while there is one and no name is searched for.
void JoinAllianceView::getDataToServer() {
    // With pages of 20 and a last page of 3, 40 shown alliances ask for page 3, and 60 ask for
    // nothing.
    const int shown = pagesOf(static_cast<int>(alliances_.size()), GetAllianceListCommand::kPageSize);
    if (ui->m_editBox->getText().empty() && shown < AllianceManager::maxAlliancePage()) askPage(shown + 1);
}

void JoinAllianceView::askPage(int page) {
    ask("", page, AllianceListType::Recommended, [this](const Dictionary& reply) { getMoreInfo(reply); });
}

/// What was shown stays in place, and the first new ones come into view.
void JoinAllianceView::getMoreInfo(const Dictionary& reply) {
    constexpr float kFurther = 200, kSeconds = 0.5F;
    loading_.hide();
    total_ = reply.integer("total");
    TableView* list = ui->m_allianceList;
    // A total without a list changes no rows. A total of 0 goes on, so that rows() drops the row
    // for pulling while the alliances stay.
    if (total_ != 0 && !reply["list"].isArray()) return;
    if (total_ != 0) take(reply.array("list"));
    ui->updateTableViewDataSource<JoinAllianceCell>(list, rows());
    // Read after the rows have grown. From -350 the list glides 200 further to -150, from -120
    // only to 0, so it doesn't run past its end.
    const Vec2 offset = list->getContentOffset();
    if (total_ == 0) list->setContentOffset({offset.x, 0});
    else if (offset.y < 0) list->setContentOffsetInDuration({offset.x, std::min(0.0F, offset.y + kFurther)}, kSeconds);
}

void JoinAllianceView::onSearchClick() {
    const std::string key = ui->m_editBox->getText();
    if (key.empty()) return;
    isRecommendView_ = false;
    ui->m_emptyLabel->setVisible(false);
    ask(key, AllianceListType::Search);
}

void JoinAllianceView::onAllianceShake() {
    // Asked again at each shake, since the player may have joined an alliance after the view
    // opened. isRunning keeps out shakes while the view is off the stage.
    if (!canShakeAlliance() || !isRunning()) return;
    if (ShakeController::alliances().size() > 0) {
        LuaController::openPopViewInLua({{"name", "ZKAllianceShakeLayer"}});
        return;
    }
    const int page = KeyValueStore::integer("shakeAlliancePage") + 1;
    // The answer only stores the alliances and holds nothing of the view, so it can come after the
    // view has closed. A later shake finds them and opens the layer.
    const auto command =
        std::make_shared<GetAllianceListCommand>("", page, AllianceListType::Newcomer, [](const Dictionary& reply) {
            if (!reply["list"].isArray()) return;
            Array offered;
            for (const Dictionary& record : reply.array("list").records()) offered.add(AllianceInfo::create(record));
            ShakeController::setAlliances(offered);
        });
    command->send();
}

void JoinAllianceView::createAlliacne() {
    if (GlobalData::serverType() >= SERVER_BATTLE_FIELD) {
        YesNoDialog::show(getLang("138064"));
    } else if (CCCommonUtilsForLua::isKuaFuWangZhan()) {
        YesNoDialog::show(getLang("170048"));
    } else {
        LuaController::openPopViewInLua({{"name", "CreateAllianceView"}, {"operateAreaHeight", "11"}});
    }
}

/// A disabled button says what it waits for.
void JoinAllianceView::onTouchEnded(float x, float y) {
    const Button* found = ui->m_btnAlliance;
    // An enabled button answers for itself through its click, so only a visible, disabled one gets
    // the hint.
    if (!found->isShown() || found->isEnabled() || !isTouchInside(found, x, y)) return;
    CCCommonUtilsForLua::flyHint("", "", getLang("115506", GlobalData::allianceCost("k8")), 3, 0, true);
}
