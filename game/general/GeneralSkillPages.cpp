// The talent screen's controls over whole pages and trees: which page is shown, which is in use, resets and new trees.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/TalentCommands.h"
#include "game/general/FlyingBalls.h"
#include "game/general/GeneralSkillListPopUpView.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillType.h"
#include "game/skill/TalentPages.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

// The id is used twice: resetItem() looks for the stack with it, and showResetPrice() takes its
// icon from it, so what is shown and what is paid stay the same item.
constexpr int kResetItem = 200040;
constexpr Color3 kShownPage{255, 206, 87}, kOtherPage{126, 106, 91};

/// The stack of the reset item; empty when there is none.
std::string resetItem() {
    const ToolInfo item = ToolController::getToolInfoByIdForLua(kResetItem);
    // An empty id stands for "no item", and callers lean on that: showResetPrice() then shows
    // gold, and onSkillReset() asks for gold instead of the item.
    return item.getCNT() > 0 ? item.uuid() : std::string();
}

// Gives the place in the list that was passed in, not in kTrees: in a list of "50000" and "50002",
// the tree "50002" is 1. A tree that isn't there gives -1, for which the callers send nothing.
int indexIn(const Array& trees, const std::string& tree) {
    const auto found = std::find_if(trees.begin(), trees.end(), [&](const Value& each) { return each.text() == tree; });
    return found == trees.end() ? -1 : static_cast<int>(found - trees.begin());
}

/// While the duel is on, the page that holds it stays as it is.
bool isDueling(const char* refusal) {
    // The hint is shown before true is returned, so a caller has nothing left to do but return.
    if (!GeneralManager::checkSkillActivating(kDuel)) return false;
    CCCommonUtilsForLua::flyHint(getLang(refusal));
    return true;
}

}  // namespace

// Works from the page that is shown, selectMapIdx. The button of that page is disabled, so only
// the other one can be pressed.
void GeneralSkillListPopUpView::showPages() {
    const bool isFirst = selectMapIdx == 0;
    ui->m_skillChangeBtn1->setEnabled(!isFirst);
    ui->m_skillChangeBtn2->setEnabled(isFirst);
    ui->m_txtFlg1->setColor(isFirst ? kShownPage : kOtherPage);
    ui->m_txtFlg2->setColor(isFirst ? kOtherPage : kShownPage);
    ui->m_sprFlg1->setGray(!isFirst);
    ui->m_sprFlg2->setGray(isFirst);
    // The offer to switch appears only while the page that is looked at isn't the one in use.
    ui->m_changeSkillNode->setVisible(talentPages::areTwoOffered() && m_info.curMapIdx() != selectMapIdx);
    // Only an active VIP can use another page from here.
    ui->m_changeSkillBtn->setEnabled(GlobalData::playerInfo().vipEndTime() > getWorldTime());
}

// Titles and the fire frame follow the page in use, curMapIdx(), while colours and greying in
// showPages() follow the page shown. The two may differ.
void GeneralSkillListPopUpView::showPageTitles() {
    const int used = m_info.curMapIdx();
    const auto title = [&](int page) { return getLang(page == used ? "137706" : "137781"); };
    CCCommonUtilsForLua::setButtonTitle(ui->m_skillChangeBtn1, title(0));
    CCCommonUtilsForLua::setButtonTitle(ui->m_skillChangeBtn2, title(1));
    // The old frame goes first; otherwise each call would add one more, and the former page would
    // keep its own.
    ui->btn_parNode->removeAllChildren();
    const Button& button = used == 0 ? *ui->m_skillChangeBtn1 : *ui->m_skillChangeBtn2;
    if (talentPages::areTwoOffered()) addFireFrame(*ui->btn_parNode, button.getBoundingBox());
}

void GeneralSkillListPopUpView::showPage(int page) {
    if (selectMapIdx == page) return;
    // refreshView() isn't told the page, so the index has to be set before the call.
    selectMapIdx = page;
    refreshView();
}

void GeneralSkillListPopUpView::onSkillChangeBtn1Click() { showPage(0); }

void GeneralSkillListPopUpView::onSkillChangeBtn2Click() {
    // The version is checked before the offer, so an old client is told about its version and not
    // about the SVIP level. The first page needs neither check.
    if (!talentPages::isVersionNewEnough()) {
        YesNoDialog::show(getLang("138145"));
    } else if (!talentPages::areTwoOffered()) {
        YesNoDialog::show(getLang("137657", talentPages::neededSvip()));
    } else {
        showPage(1);
    }
}

void GeneralSkillListPopUpView::onChangeSkillBtnClick() {
    if (isDueling("167018")) return;
    // The page is copied when the button is pressed. What is sent and counted is that page, even
    // if selectMapIdx has changed by the time the question is answered.
    talentPages::askToUse(this, selectMapIdx, [this, page = selectMapIdx] {
        // Disabled while the command is out, so that a second press can't send it again;
        // showUsedPage() enables it when the reply is here.
        ui->m_changeSkillBtn->setEnabled(false);
        std::make_shared<GeneralSkillSwitchCommand>(m_info.uuid(), page,
                                                    tied(this,
                                                         [this](const Dictionary& reply) {
                                                             // Without gold the page in use is still the same.
                                                             showUsedPage(reply.has("gold"));
                                                         }))
            ->use();
        // The statistics count pages from 1: page 0 is reported as 1.
        sendAdjustStatistic("SwitchSkillPage", Dictionary{{"which", page + 1}});
    });
}

void GeneralSkillListPopUpView::showUsedPage(bool isPaid) {
    constexpr int kBalls = 40;
    if (isPaid) {
        // The view goes to the page that is now in use. The refresh is asked not to scroll.
        selectMapIdx = m_info.curMapIdx();
        refreshView(false);
    }
    ui->m_changeSkillBtn->setEnabled(true);
    showPageTitles();
    const Button& page = m_info.curMapIdx() == 0 ? *ui->m_skillChangeBtn1 : *ui->m_skillChangeBtn2;
    Node& layer = *ui->m_aniContainer;
    const Size size = page.getContentSize();
    // The balls fly from the switch button to a point given relative to the page's button: for a
    // button of 100 by 40 the offset is (50, -40).
    flyBalls(layer, placeIn(layer, *ui->m_changeSkillBtn), placeIn(layer, page, {size.width / 2, -size.height}),
             {.count = kBalls, .fade = 1.5f, .aside = pickAside()});
    ui->m_changeSkillNode->setVisible(false);
}

void GeneralSkillListPopUpView::showResetPrice() {
    constexpr float kPicture = 35;
    const bool hasItem = !resetItem().empty();
    const auto picture = CCLoadSprite::createSprite(hasItem ? CCCommonUtilsForLua::getIcon(kResetItem) : "ui_gold.png");
    // The old picture is removed even when no new one could be made, so a wrong currency never
    // stays on the button.
    ui->m_resetNode->removeAllChildren();
    if (picture) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture);
        ui->m_resetNode->addChild(picture);
    }
    // With the item the price is one piece; without it, the gold price. This has to be called
    // again whenever the stack may have changed, as after a reset.
    ui->m_btnReseValue->setString(hasItem ? 1 : GlobalData::abilityResetGold());
}

/// The same button learns a tree that the lord may choose.
void GeneralSkillListPopUpView::onSkillReset() {
    // The order matters: a running duel blocks both uses of the button, and only a tree that the
    // lord has gets as far as a reset.
    if (isDueling("167019")) return;
    if (!isLearned()) return learnTree();
    // The dialog may be answered later, so it keeps the page for which it was opened.
    const int page = selectMapIdx;
    if (resetItem().empty()) return askToResetForGold(page);
    YesNoDialog::show(getLang("105453"), tied(this, [this, page] {
                          if (pointsOn(page) == 0) return CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
                          // Nobody pays gold who was asked for the item.
                          if (const std::string item = resetItem(); item.empty()) askToResetForGold(page);
                          else resetPage(page, item);
                      }));
}

// Adds up all three trees, since a reset covers the page and not just the tree on view: 10, 5 and
// 0 points give 15. Zero means that there is nothing to reset.
int GeneralSkillListPopUpView::pointsOn(int page) const {
    int points = 0;
    for (const char* tree : kTrees) points += m_info.getUsePoint(tree, page);
    return points;
}

// Price and condition are handed over as functions, so askToPay gets the values of the moment when
// it calls them. The empty item passed to resetPage() means payment in gold.
void GeneralSkillListPopUpView::askToResetForGold(int page) {
    askToPay(this, {.text = getLang("105453"),
                    .button = getLang("105447"),
                    .price = GlobalData::abilityResetGold,
                    .holds = [this, page] { return pointsOn(page) > 0; },
                    .pay = [this, page](int) { resetPage(page, {}); },
                    .needsGold = true,
                    .icon = ""});
}

void GeneralSkillListPopUpView::resetPage(int page, const std::string& item) {
    const auto request = std::make_shared<GeneralSkillResetCommand>(m_info.uuid(), item, page,
                                                                    tied(this, [this, page](const Dictionary&) {
                                                                        // The balls and the count belong to the page on
                                                                        // view, so they are left out if the player has
                                                                        // turned to the other page. The price is renewed
                                                                        // either way, as the item may be used up.
                                                                        if (page == selectMapIdx) returnPoints();
                                                                        showResetPrice();
                                                                        return true;
                                                                    }));
    // When nothing was sent, the button stays usable and no reset is counted.
    if (!request->send({.about = SkillController::resetOf(page)})) return;
    ui->m_skillResetBtn->setEnabled(false);
    sendAdjustStatistic(
        "ClearSkillPoint",
        Dictionary{{"uuid", m_info.uuid()}, {"abilityId", m_abilityId}, {"itemUuid", item}, {"which", page + 1}});
}

void GeneralSkillListPopUpView::returnPoints() {
    constexpr int kMost = 35, kMany = 30;
    constexpr float kUntilCount = 0.9f;
    // The number from which countOn() climbs. It is read before kPageReset goes out, so no
    // listener can shift the start.
    m_lastPoint = GeneralManager::getTotalFreeSkillPoint(m_info, selectMapIdx);
    CCSafeNotificationCenter::postNotification(kPageReset);
    Node& layer = *ui->m_aniContainer;
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    const float aside = pickAside();
    for (std::size_t i = 0; i < kTrees.size(); ++i) {
        // One ball for each point, up to 35: a tree with 50 points sends 35 balls. Above 30
        // points, `more` drops from 0.08 to 0.07.
        const int points = std::min(kMost, m_info.getUsePoint(kTrees[i], selectMapIdx));
        flyBalls(layer, placeIn(layer, *values[i]), aboveWindow(layer),
                 {.count = points, .more = points > kMany ? 0.07f : 0.08f, .aside = aside});
    }
    performWithDelay(
        this, [this] { countUp(); }, kUntilCount);
}

void GeneralSkillListPopUpView::countUp() {
    constexpr float kStep = 0.3f, kPulse = 0.1f, kUntilPulse = 0.05f;
    ui->m_expTxt->stopAllActions();
    ui->m_expTxt->runAction(actions::sequence(
        {actions::delay(kUntilPulse),
         actions::repeat(actions::sequence({actions::scaleTo(kPulse, 1.2f, 1.1f), actions::scaleTo(kPulse, 1)}), 4)}));
    m_countNum = 5;
    // A second reset may come while the first is still counting; without this, two timers would
    // use up the same steps.
    unschedule(countTimer_);
    countTimer_ = schedule([this](float) { countOn(); }, kStep);
    // The first step is taken at once and the timer does the other five, so the last comes after
    // about 1.5 seconds.
    countOn();
    CCSafeNotificationCenter::postNotification(kTalentsChanged);
}

/// Five points one by one, then all that are free.
void GeneralSkillListPopUpView::countOn() {
    const int free = GeneralManager::getTotalFreeSkillPoint(m_info, selectMapIdx);
    // From 10 with 40 free, the six calls show 11, 12, 13, 14, 15 and then 40. With only 12 free
    // the number stops at 12, as each step is capped by what is free at that moment.
    m_lastPoint = m_countNum > 0 ? std::min(m_lastPoint + 1, free) : free;
    ui->m_expTxt->setString(getLang("105032", m_lastPoint));
    if (m_countNum-- > 0) return;
    // The handle is set to zero with the stop, so that a later countUp() doesn't unschedule an old
    // one.
    unschedule(std::exchange(countTimer_, 0));
    ui->m_aniContainer->removeAllChildren();
}

/// The tree is the lord's when the server agrees; the screen doesn't wait for it.
void GeneralSkillListPopUpView::learnTree() {
    // The server gets the tree's place among those on offer. If it is no longer offered, nothing
    // is sent and the screen stays open.
    const int index = indexIn(m_info.abilityToChoose(), m_abilityId);
    if (index < 0) return;
    std::make_shared<GeneralAbilityChooseCommand>(m_info.uuid(), index, m_abilityId)
        ->send({.about = "choice of a talent tree"});
    PopupViewController::goBackPopupView();
}

void GeneralSkillListPopUpView::onAbilityResetClick() {
    askToPay(this,
             {.text = [] { return getLang("105454", GlobalData::abilityResetGold()); },
              .button = getLang("105448"),
              .price = GlobalData::abilityResetGold,
              .pay =
                  [this, tree = m_abilityId, page = selectMapIdx](int) {
                      // The place is looked up when the payment is confirmed, as the list of trees
                      // may have changed since the question. If the tree is gone nothing is sent,
                      // but the screen closes all the same.
                      const int index = indexIn(m_info.ability(), tree);
                      if (index >= 0)
                          std::make_shared<GeneralAbilityResetCommand>(m_info.uuid(), tree, index, tree, page)
                              ->send({.about = SkillController::exchangeOf(tree)});
                      PopupViewController::goBackPopupView();
                  },
              .needsGold = true,
              .icon = ""});
}
