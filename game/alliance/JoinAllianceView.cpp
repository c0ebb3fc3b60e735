// Where a player looks for an alliance: a list that grows as it is pulled up, a search, and a way to found one.
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "JoinAllianceCCB_lua_ui.h"
#include "JoinAllianceCell_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/alliance/AllianceFlag.h"
#include "game/command/AllianceRequests.h"
#include "game/utility/LoadingMark.h"
#include "game/utility/ParticleFireAni.h"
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
#include "host/YesNoDialog.h"

namespace {

/// Pulled further up than this, the list asks for more when it is let go.
constexpr float kPull = 30;

enum class OpenType : int { Default = 0, ListOnly = 1 };

/// An alliance, or the last row, which tells how to get more of them.
struct AllianceRow {
    AllianceInfo alliance;
    bool isPulled = false;
};

}  // namespace

class JoinAllianceCell : public TableViewCell {
public:
    static std::shared_ptr<JoinAllianceCell> create(int);

    void refreshCell(const AllianceRow& row, int);
    void showPull(bool isPulled) const { ui->m_moreLabel->setString(getLang(isPulled ? "105318" : "115189")); }

    std::shared_ptr<JoinAllianceCell_lua_ui> ui;
};

class JoinAllianceView : public PopupBaseView {
public:
    static std::shared_ptr<JoinAllianceView> create(int openType, bool isRollType, bool isWhite);

    void onSearchClick();
    void createAlliacne();
    void tableCellTouched(TableView*, TableViewCell* cell);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    std::shared_ptr<JoinAllianceCCB_lua_ui> ui;

private:
    enum class Adds : std::uint8_t { No, Yes };

    void initView(OpenType openType);
    void hideFounding();
    void showPrice(int castle);
    void ask(const std::string& key, int page, AllianceListType type, Adds adds = Adds::No);
    void updateAlliances(const Dictionary& reply, Adds adds);
    void showList(Adds adds);
    void followPull();
    void onAllianceShake();
    bool hasMore() const { return isRecommendView_ && static_cast<int>(alliances_.size()) < total_; }

    std::vector<AllianceInfo> alliances_;
    int total_ = 0;
    /// Until the first search.
    bool isRecommendView_ = true;
    bool isPulled_ = false;
    bool isRollType_ = false;
    bool isWhite_ = false;
    LoadingMark loading_;
};

namespace {

const ScreenRows screens{
    {"JoinAllianceView", creates<&JoinAllianceView::create>, {}, Shown::Full, "m_btnSearch: no name is typed yet"}};

bool isMember() { return GlobalData::playerInfo().isInAlliance(); }

/// Payers and newcomers are met in different ways.
bool hasPaidAndGrown() {
    return GlobalData::playerInfo().isPayFlag() && FunBuildController::getMainCityLv() > GlobalData::allianceCost("k8");
}

bool isFirstOpening() { return GlobalData::isFirstInLogin() && !GlobalData::playerInfo().isChatView(); }

bool canShakeAlliance() { return !GuideController::isInTutorial() && !isMember() && GlobalData::canShakeAlliance(); }

}  // namespace

// --- A row.

std::shared_ptr<JoinAllianceCell> JoinAllianceCell::create(int) {
    auto cell = std::make_shared<JoinAllianceCell>();
    return JoinAllianceCell_lua_ui::create(*cell) ? cell : nullptr;
}

void JoinAllianceCell::refreshCell(const AllianceRow& row, int) {
    constexpr float kFlag = 84;
    const AllianceInfo& alliance = row.alliance;
    ui->m_mainNode->setVisible(static_cast<bool>(alliance));
    ui->m_moreLabel->setVisible(!alliance);
    if (!alliance) return showPull(row.isPulled);
    ui->m_nameTxt->setString("(" + alliance.shortName() + ")" + alliance.name());
    ui->m_allianceNumTxt->setString(std::to_string(alliance.currentNum()) + "/" + std::to_string(alliance.maxNum()));
    ui->m_forceTxt->setString(CC_CMDITOA(alliance.totalForce()));
    showFlag(*ui->m_allianceIcon, alliance, kFlag);
    ui->m_language->setString(getLang(alliance.language().empty() ? "115600" : alliance.language()));
    ui->m_language->setVisible(!alliance.isApplied());
    ui->m_appTxt->setVisible(alliance.isApplied());
    const bool isRestricted = alliance.powerRestriction() != 0 || alliance.castleRestriction() != 0;
    ui->m_RestrictIcon->setVisible(isRestricted && !alliance.isOpen());
}

// --- The screen.

std::shared_ptr<JoinAllianceView> JoinAllianceView::create(int openType, bool isRollType, bool isWhite) {
    auto view = std::make_shared<JoinAllianceView>();
    if (!JoinAllianceCCB_lua_ui::create(*view)) return nullptr;
    view->isRollType_ = isRollType;
    view->isWhite_ = isWhite;
    view->initView(static_cast<OpenType>(openType));
    return view;
}

void JoinAllianceView::initView(OpenType openType) {
    AllianceManager::clearAllianceList();
    for (Node* place : {ui->m_fireNode1, ui->m_fireNode2}) place->addChild(ParticleFireAni::create());
    ui->m_btnAlliance->setVisible(openType != OpenType::ListOnly);
    showPrice(FunBuildController::getMainCityLv());
    ui->m_allianceList->scrolled = [this] { followPull(); };
    const bool isNewcomer = isFirstOpening() && !isMember() && !hasPaidAndGrown();
    AllianceManager::setNeedRefresh(false);
    ask("", 1, isNewcomer ? AllianceListType::Newcomer : AllianceListType::Recommended);
}

/// For members the list takes the place of the bar below it.
void JoinAllianceView::hideFounding() {
    if (!ui->m_bottomNode->isVisible()) return;
    const Size size = ui->m_allianceList->getViewSize();
    const float bar = ui->m_bottomNode->getContentSize().height;
    ui->m_bottomNode->setVisible(false);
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
    ui->m_iconGold->setVisible(!isFree || castle < allowedFrom);
    if (castle < allowedFrom) {
        ui->m_createBtnCost->setString(gold + "&" + getLang("115515", allowedFrom));
    } else {
        ui->m_createBtnCost->setString(isFree ? getLang("115062") : gold + "/" + getLang("115241", freeFrom));
    }
    // The coin and the words stand in the middle together.
    constexpr float kCoin = 36;
    const float coin = ui->m_iconGold->isVisible() ? kCoin : 0;
    const float left = ui->m_btnAlliance->getPosition().x - (coin + ui->m_createBtnCost->getContentSize().width) / 2;
    ui->m_iconGold->setPositionX(left + kCoin / 2);
    ui->m_createBtnCost->setPositionX(left + coin);
}

void JoinAllianceView::onEnter() {
    constexpr int kHintSeconds = 60;
    setTouchEnabled(true);
    ShakeController::addAccelerometer();
    if (isMember()) hideFounding();
    if (isFirstOpening() && isMember()) {
        LuaController::openPopViewInLua({{"name", "AddAllianceTipsView"}, {"type", hasPaidAndGrown() ? "1" : "0"}});
        GlobalData::setFirstInLogin(false);
    }
    if (canShakeAlliance() && AllianceManager::isOpenInMainUI()) {
        CCCommonUtilsForLua::flySystemUpdateHint(GlobalData::renewTime(getWorldTime() * 1000) + kHintSeconds * 1000,
                                                 getLang("115550"));
    }
    if (AllianceManager::needRefresh()) {
        AllianceManager::setNeedRefresh(false);
        ask("", 1, AllianceListType::Recommended);
    }
    if (isRollType_) setTitleName(getLang(isWhite_ ? "115849" : "115850"));
    else setTitleName(getLang(isMember() ? "138062" : "115008"));
    CCSafeNotificationCenter::observe(this, MSG_ON_SHAKE, [this] { onAllianceShake(); });
    if (!alliances_.empty()) showList(Adds::Yes);
}

void JoinAllianceView::onExit() {
    constexpr Notification kRemoveHint{"remove_hint"};
    AllianceManager::setOpenInMainUI(false);
    CCSafeNotificationCenter::postNotification(kRemoveHint);
    if (SceneController::getCurrentSceneId() != SCENE_ID_WORLD) ShakeController::removeAccelerometer();
    GlobalData::playerInfo().setChatView(false);
}

// --- The list.

void JoinAllianceView::ask(const std::string& key, int page, AllianceListType type, Adds adds) {
    loading_.show(*ui->m_allianceList);
    const auto command = GetAllianceListCommand::create(
        key, page, type, [this, adds](const Dictionary& reply) { updateAlliances(reply, adds); });
    command->tieTo(this);
    command->send();
}

void JoinAllianceView::updateAlliances(const Dictionary& reply, Adds adds) {
    loading_.hide();
    if (!reply["list"].isArray()) return;
    total_ = reply.integer("total");
    if (adds == Adds::No) alliances_.clear();
    for (const Value& record : reply.array("list")) alliances_.push_back(AllianceInfo::create(record.dictionary()));
    constexpr int kPage = GetAllianceListCommand::kPageSize;
    AllianceManager::setMaxAlliancePage((total_ + kPage - 1) / kPage);
    if (!alliances_.empty()) AllianceManager::setRecommended(alliances_.front().uid());
    ui->m_emptyLabel->setVisible(alliances_.empty());
    showList(adds);
}

void JoinAllianceView::showList(Adds adds) {
    std::vector<AllianceRow> rows;
    for (const AllianceInfo& alliance : alliances_) rows.push_back({alliance});
    if (hasMore()) rows.push_back({{}, isPulled_});
    if (adds == Adds::Yes) ui->updateTableViewDataSource<JoinAllianceCell>(ui->m_allianceList, std::move(rows));
    else ui->setTableViewDataSource<JoinAllianceCell>(ui->m_allianceList, std::move(rows));
}

/// The last row says when the list is pulled far enough; letting go asks for more.
void JoinAllianceView::followPull() {
    if (!hasMore() || loading_.isShown()) return;
    const bool wasPulled = isPulled_;
    if (ui->m_allianceList->isDragging()) {
        isPulled_ = ui->m_allianceList->getContentOffset().y > kPull;
        auto* last =
            dynamic_cast<JoinAllianceCell*>(ui->m_allianceList->cellAtIndex(static_cast<int>(alliances_.size())));
        if (last && isPulled_ != wasPulled) last->showPull(isPulled_);
    } else if (wasPulled) {
        isPulled_ = false;
        const int page = static_cast<int>(alliances_.size()) / GetAllianceListCommand::kPageSize + 1;
        ask("", page, AllianceListType::Recommended, Adds::Yes);
    }
}

void JoinAllianceView::onSearchClick() {
    const std::string key = ui->m_editBox->getText();
    if (key.empty()) return;
    isRecommendView_ = false;
    ui->m_emptyLabel->setVisible(false);
    ask(key, 1, AllianceListType::Search);
}

void JoinAllianceView::tableCellTouched(TableView*, TableViewCell* cell) {
    constexpr int kFromList = 3;
    const auto index = static_cast<std::size_t>(cell->getIdx());
    if (index >= alliances_.size()) return;
    openFull("CheckAllianceInfoView", {Value(alliances_[index])});
    AllianceManager::setJoinType(kFromList);
}

// --- Other ways to an alliance.

void JoinAllianceView::onAllianceShake() {
    if (!canShakeAlliance()) return;
    if (ShakeController::alliances().size() > 0) {
        LuaController::openPopViewInLua({{"name", "ZKAllianceShakeLayer"}});
        return;
    }
    const int page = KeyValueStore::integer("shakeAlliancePage") + 1;
    const auto command =
        GetAllianceListCommand::create("", page, AllianceListType::Newcomer, [](const Dictionary& reply) {
            Array offered;
            for (const Value& record : reply.array("list")) offered.add(AllianceInfo::create(record.dictionary()));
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
void JoinAllianceView::onTap(float x, float y) {
    const Button* found = ui->m_btnAlliance;
    if (!found->isShown() || found->isEnabled() || !isTouchInside(found, x, y)) return;
    CCCommonUtilsForLua::flyHint("", "", getLang("115506", GlobalData::allianceCost("k8")), 3, 0, true);
}
