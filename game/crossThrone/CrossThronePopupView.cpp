// One throne: the state of its war, who holds it, and the way there.
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "KingOfAllServerPopupView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/crossThrone/ThroneDialog.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

// Shows a single throne, picked by battleType_ and despotId_. What is drawn comes from thrones()
// at each refreshView(), which runs on entering, when new war data arrives and when the state
// changes. Only battleServerId_ is kept from the moment of opening.
class CrossThronePopupView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThronePopupView> create(int battleType, int despotId);

    void onGoButtonClick() const;
    void onLookButtonClick() const;
    void onHelpBtnClick() const;
    void onEnter() override;

    std::shared_ptr<KingOfAllServerPopupView_ui> ui;

private:
    void refreshView();
    void showDespot() const;
    void showDespotInfo(const ThronePlayer& holder) const;

    int battleType_ = DESPOT_BATTLE;
    int despotId_ = 0;
    /// Where the battle was when the popup opened; nothing while that isn't known.
    std::optional<int> battleServerId_;
    // The state that was last drawn. The tick in onEnter() compares it with the current one to see
    // whether a redraw is due.
    CrossThroneState shownState_ = CROSSTHRONE_PAUSE_STATE;
};

namespace {

/// A condition for entering, "kind;value", in words.
std::string conditionText(const std::string& condition) {
    // The kind of a condition is the index into these texts, so their order must stay, and
    // kPrestige must name the last one.
    constexpr const char* kTexts[] = {"138455", "138456", "138457", "138458"};
    constexpr int kPrestige = 3;
    const auto parts = splitString(condition, ";");
    // "2;15" has two parts, so kind is 2 and the result is text "138457" with "15" filled in.
    // Anything that doesn't split into exactly two parts gets -1 and ends as an empty string,
    // which the help text leaves out.
    const int kind = parts.size() == 2 ? static_cast<int>(tonumber(parts[0])) : -1;
    if (kind < 0 || kind > kPrestige) return {};
    if (kind != kPrestige) return getLang(kTexts[kind], parts[1]);
    // For prestige the value is a level, and the player is shown the name of that level instead of
    // its number.
    return getLang(kTexts[kind], civilizations().getCivPrestigeNameByLevel(static_cast<int>(tonumber(parts[1]))));
}

const ScreenRows screens{{"CrossThronePopupView",
                          creates<&CrossThronePopupView::create>,
                          {DESPOT_BATTLE, 1},
                          Shown::Dialog,
                          "m_lookButton: only the map of the war asks where it is fought"}};

}  // namespace

std::shared_ptr<CrossThronePopupView> CrossThronePopupView::create(int battleType, int despotId) {
    auto view = std::make_shared<CrossThronePopupView>();
    if (!KingOfAllServerPopupView_ui::create(*view)) return nullptr;
    // Every type but EMPIRE_BATTLE becomes DESPOT_BATTLE, so the rest of the class can tell the
    // two apart with a single comparison.
    view->battleType_ = battleType == EMPIRE_BATTLE ? EMPIRE_BATTLE : DESPOT_BATTLE;
    view->despotId_ = despotId;
    view->battleServerId_ = thrones().getDespotBattleServerId(despotId);
    view->standOver(view->ui->m_touchNode);
    return view;
}

void CrossThronePopupView::onEnter() {
    CCSafeNotificationCenter::observe(this, kThroneData, [this] { refreshView(); });
    // The state follows the clock.
    scheduleInScene(
        [this](float) {
            // The check runs each second, but the pictures are rebuilt only when the state differs
            // from the one shown.
            if (shownState_ != thrones().getDespotState(despotId_)) refreshView();
        },
        1);
    refreshView();
}

void CrossThronePopupView::refreshView() {
    constexpr float kType = 50;
    // Each refresh adds its pictures anew, so the old ones must go first or they would pile up on
    // one another.
    for (Node* place : {ui->m_cityNode, ui->m_stateNode, ui->m_headNode, ui->m_picNode}) place->removeAllChildren();
    // Stored before anything is drawn, so that the next tick compares with this refresh and
    // doesn't start another one for the same state.
    shownState_ = thrones().getDespotState(despotId_);
    // The empire's throne gets only the parts below: type picture, button texts and item count.
    // Title, castle, state and holder are filled in for despots alone.
    if (battleType_ == DESPOT_BATTLE) showDespot();
    addPicture(*ui->m_picNode,
               CCLoadSprite::createSprite(CrossThroneManager::getThroneTypePic(battleType_), CCLoadSpriteType_GOODS),
               kType);
    CCCommonUtilsForLua::setButtonTitle(ui->m_lookButton, getLang("138314"));
    ui->m_goLabel->setString(getLang("138315"));
    ui->m_itemNumLabel->setString("x 1");
}

void CrossThronePopupView::showDespot() const {
    constexpr float kCastle = 200, kState = 80;
    constexpr Size kItem{30, 30};
    ui->m_titleLabel->setString(getLang("138316"));
    ui->m_cityNameLabel->setString(thrones().getDespotCastleName(despotId_));
    addPicture(*ui->m_cityNode, CCLoadSprite::createSprite(thrones().getDespotCastlePic(despotId_)), kCastle);
    ui->m_goButton->setEnabled(thrones().isDespotCanEnter(despotId_));
    addPicture(*ui->m_stateNode,
               CCLoadSprite::createSprite(thrones().getDespotStatePic(despotId_), CCLoadSpriteType_GOODS), kState);
    thrones().getDespotStateText(despotId_).showIn(*ui->m_stateLabel);
    // An item id of 0 means that there is no item to show.
    if (const int item = thrones().getDespotItemId(); item != 0)
        CCCommonUtilsForLua::createGoodsIcon(item, ui->m_itemNode, kItem);
    const ThronePlayer holder = thrones().getDespot(despotId_);
    // An empty uid stands for a throne without a holder. Then the holder's node is hidden and a
    // text takes its place; otherwise that text is emptied, since an earlier refresh may have set
    // it.
    ui->m_haveNode->setVisible(!holder.uid.empty());
    ui->m_noLabel->setString(holder.uid.empty() ? getLang("138329") : std::string());
    if (!holder.uid.empty()) showDespotInfo(holder);
}

void CrossThronePopupView::showDespotInfo(const ThronePlayer& holder) const {
    constexpr float kHead = 57;
    showThroneHead(ui->m_headNode, holder, kHead);
    ui->m_nameLabel->setString(holder.displayName());
}

// Entering takes at least one of the despot item in the bag. Without it the player is asked
// whether to see how to get one. The count is only read here; nothing is deducted.
void CrossThronePopupView::onGoButtonClick() const {
    const int item = thrones().getDespotItemId();
    const ToolInfo pass = ToolController::getToolInfoByIdForLua(item);
    if (pass.getCNT() > 0) return CrossThroneManager::enterCrossThrone(battleType_, ui->m_goButton);
    // The question keeps a copy of the item id and not the popup, so its answer works even after
    // the popup has closed.
    YesNoDialog::show(getLang("E100275", pass.getName()),
                      [item] { openDialog("ItemGetMethodView", {std::to_string(item)}); });
}

void CrossThronePopupView::onLookButtonClick() const {
    // Watching is switched separately for the two kinds of throne, each by its own key. While the
    // key is closed, a hint is all that happens.
    if (isFunOpenByKey(battleType_ == DESPOT_BATTLE ? "overlord_OB" : "monarch_OB")) {
        // An empty battleServerId_ may be passed on: obCrossThroneBattle() returns before it
        // changes anything.
        thrones().obCrossThroneBattle(battleServerId_);
    } else {
        CCCommonUtilsForLua::flyHint(getLang("102192"));
    }
}

void CrossThronePopupView::onHelpBtnClick() const {
    std::string text = getLang("138459") + "\n";
    if (battleType_ == DESPOT_BATTLE) {
        // Conditions are separated by "|", and kind and value within one by ";". So "0;5|3;2"
        // gives two lines, the second with the name of prestige level 2.
        for (const std::string& condition : splitString(thrones().getDespotCondition(despotId_), "|")) {
            if (const std::string line = conditionText(condition); !line.empty()) text += line + "\n";
        }
    }
    YesNoDialog::show(text);
}
