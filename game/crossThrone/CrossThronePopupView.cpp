// One throne: the state of its war, who holds it, and the way there.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "CommonLib/UpToDate.h"
#include "KingOfAllServerPopupView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

class CrossThronePopupView : public PanelPopup {
public:
    static std::shared_ptr<CrossThronePopupView> create(int battleType, int despotId);

    void onGoButtonClick() const;
    void onLookButtonClick() const;
    void onHelpBtnClick() const;
    void onEnter() override;

    std::shared_ptr<KingOfAllServerPopupView_ui> ui;

private:
    void refreshView();
    void showState();
    void showDespotInfo(const ThronePlayer& holder) const;

    int battleType_ = DESPOT_BATTLE;
    int despotId_ = 0;
    std::optional<CrossThroneState> shownState_;
};

namespace {

const CrossThroneManager& wars() { return CrossThroneManager::getInstance(); }

/// A condition for entering, "kind;value", in words.
std::string conditionText(const std::string& condition) {
    constexpr const char* kTexts[] = {"138455", "138456", "138457", "138458"};
    constexpr int kPrestige = 3;
    const auto parts = splitString(condition, ";");
    const int kind = parts.size() == 2 ? static_cast<int>(tonumber(parts[0])) : -1;
    if (kind < 0 || kind > kPrestige) return {};
    if (kind != kPrestige) return getLang(kTexts[kind], parts[1]);
    return getLang(kTexts[kind], CivilizationController::getInstance().getCivPrestigeNameByLevel(
                                     static_cast<int>(tonumber(parts[1]))));
}

const ScreenRows screens{{"CrossThronePopupView", creates<&CrossThronePopupView::create>, {DESPOT_BATTLE, 1}}};

}  // namespace

std::shared_ptr<CrossThronePopupView> CrossThronePopupView::create(int battleType, int despotId) {
    auto view = std::make_shared<CrossThronePopupView>();
    if (!KingOfAllServerPopupView_ui::create(*view)) return nullptr;
    view->setModelLayerDisplay(false);
    view->battleType_ = battleType == EMPIRE_BATTLE ? EMPIRE_BATTLE : DESPOT_BATTLE;
    view->despotId_ = despotId;
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside, 20);
    return view;
}

void CrossThronePopupView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kThroneData, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA},
                                      [this] { refreshView(); });
    // The state follows the clock.
    scheduleInScene([this](float) { showState(); }, 1);
    askUntilTold(this, kThroneData, CrossThroneManager::requestCrossThroneData);
    refreshView();
}

void CrossThronePopupView::refreshView() {
    constexpr float kType = 50, kCastle = 200;
    constexpr Size kItem{30, 30};
    ui->m_picNode->removeAllChildren();
    addPicture(*ui->m_picNode,
               CCLoadSprite::createSprite(CrossThroneManager::getThroneTypePic(battleType_), CCLoadSpriteType_GOODS),
               kType);
    ui->m_titleLabel->setString(getLang("138316"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_lookButton, getLang("138314"));
    ui->m_goLabel->setString(getLang("138315"));
    ui->m_itemNumLabel->setString("x 1");
    if (battleType_ != DESPOT_BATTLE) return;
    ui->m_cityNameLabel->setString(wars().getDespotCastleName(despotId_));
    ui->m_cityNode->removeAllChildren();
    addPicture(*ui->m_cityNode, CCLoadSprite::createSprite(wars().getDespotCastlePic(despotId_)), kCastle);
    if (const int item = wars().getDespotItemId(); item != 0) {
        const ToolInfo pass = ToolController::getToolInfoByIdForLua(item);
        CCCommonUtilsForLua::createGoodsIcon(item, ui->m_itemNode, kItem);
        ui->m_itemNameLabel->setString(getLang("throne_entry_cost", pass.getName(), pass.getCNT()));
    }
    const ThronePlayer holder = wars().getDespot(despotId_);
    ui->m_haveNode->setVisible(!holder.uid.empty());
    ui->m_noLabel->setString(holder.uid.empty() ? getLang("138329") : std::string());
    if (!holder.uid.empty()) showDespotInfo(holder);
    shownState_.reset();
    showState();
}

void CrossThronePopupView::showState() {
    constexpr float kIcon = 80;
    if (battleType_ != DESPOT_BATTLE) return;
    const auto countdown = wars().getDespotStateTime(despotId_);
    const bool isOther = wars().getDespotId() != 0 && !wars().isUserDespot(despotId_);
    ui->m_timeLabel->setString(countdown ? countdown->text : std::string());
    if (isOther) ui->m_itemNameLabel->setString(getLang("throne_other_area"));
    const CrossThroneState state = wars().getDespotState(despotId_);
    if (shownState_ == state) return;
    const bool isOver =
        shownState_.value_or(CROSSTHRONE_PEACE_STATE) != CROSSTHRONE_PEACE_STATE && state == CROSSTHRONE_PEACE_STATE;
    shownState_ = state;
    ui->m_goButton->setEnabled(wars().isDespotCanEnter(despotId_));
    ui->m_stateNode->removeAllChildren();
    addPicture(*ui->m_stateNode,
               CCLoadSprite::createSprite(wars().getDespotStatePic(despotId_), CCLoadSpriteType_GOODS), kIcon);
    wars().getDespotStateText(despotId_).showIn(*ui->m_stateLabel);
    // The next war's times are the server's to tell.
    if (isOver) CrossThroneManager::requestCrossThroneData();
}

void CrossThronePopupView::showDespotInfo(const ThronePlayer& holder) const {
    constexpr float kHead = 57;
    showThroneHead(ui->m_headNode, holder, kHead);
    ui->m_nameLabel->setString(holder.displayName());
}

void CrossThronePopupView::onGoButtonClick() const {
    const int item = wars().getDespotItemId();
    const ToolInfo pass = ToolController::getToolInfoByIdForLua(item);
    if (pass.getCNT() > 0) return CrossThroneManager::enterCrossThrone(battleType_);
    YesNoDialog::show(getLang("E100275", pass.getName()),
                      [item] { openDialog("ItemGetMethodView", {std::to_string(item)}); });
}

void CrossThronePopupView::onLookButtonClick() const {
    if (isFunOpenByKey(battleType_ == DESPOT_BATTLE ? "overlord_OB" : "monarch_OB")) {
        wars().obCrossThroneBattle(wars().getDespotBattleServerId(despotId_));
    } else {
        CCCommonUtilsForLua::flyHint(getLang("102192"));
    }
}

void CrossThronePopupView::onHelpBtnClick() const {
    std::string text = getLang("138459") + "\n";
    if (battleType_ == DESPOT_BATTLE) {
        for (const std::string& condition : splitString(wars().getDespotCondition(despotId_), "|")) {
            if (const std::string line = conditionText(condition); !line.empty()) text += line + "\n";
        }
    }
    YesNoDialog::show(text);
}
