/*
 * Runs the popup in which a research is studied, started, bought or sped up. refreshView() redraws
 * everything from the controller's data; it runs on entering, on each research notification and
 * when the lucky day begins or ends, while a timer renews only the countdown parts. Clicks start
 * nothing by themselves in the view: they go to the controller or to a question first, and the
 * resulting notifications bring the redraw. Buttons switched off after a click are set anew by
 * that redraw.
 */
#include "game/HighTech/HighTechUpView.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechNotifications.h"
#include "game/HighTech/HighTechUpCell.h"
#include "game/HighTech/LuckyDayLine.h"
#include "game/HighTech/ProgressRing.h"
#include "game/HighTech/ResearchQueue.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/PopupViewController.h"
#include "host/PropSpeedupView.h"
#include "host/UseSpeedToolView.h"

namespace {

const ScreenRows screens{{"HighTechUpView", creates<&HighTechUpView::create>, {"772113"}}};

// Asked anew each time instead of keeping a pointer; null for an unknown id.
const HighTechData* find(const std::string& id) { return sciences().getScienceDataById(id); }

}  // namespace

std::shared_ptr<HighTechUpView> HighTechUpView::create(const std::string& scienceId) {
    constexpr float kIcon = 100;
    const HighTechData* research = find(scienceId);
    if (!research) return nullptr;
    auto view = std::make_shared<HighTechUpView>();
    if (!HighTechUpView_ui::create(*view)) return nullptr;
    HighTechUpView_ui& ui = *view->ui;
    view->scienceId_ = scienceId;
    // The layout's own measures are kept because refreshLuckyDay() subtracts from them;
    // subtracting from the current ones would shrink the popup further at each refresh.
    view->listSize_ = ui.m_listNode->getViewSize();
    view->groundSize_ = ui.m_bigBg->getContentSize();
    view->headerY_ = ui.m_conditionBg->getPositionY();
    view->ring_ = ProgressRing::addTo(*ui.m_barNode);
    ui.m_titleLabel->setString(getLang(research->getName()));
    ui.m_desCriptionLabel->setString(getLang(research->getDesCription()));
    addPicture(*ui.m_iconNode, CCLoadSprite::createSprite(research->getIconName(), CCLoadSpriteType_SCIENCE), kIcon);
    return view;
}

void HighTechUpView::onEnter() {
    refreshView();
    // The id is not compared, since any other research that begins or ends also adds or removes
    // the queue row here.
    CCSafeNotificationCenter::observe(
        this, {kResearchBegan, kResearchSpedUp, kResearchedAtOnce, kResearchFinished, kResearchCancelled},
        [this] { refreshView(); });
    // std::exchange hands back the state of the last tick while storing the present one, so the
    // full refresh runs only when the two differ. The lambda is mutable because it carries that
    // state from tick to tick.
    scheduleInScene(
        [this, wasLucky = isInHighTechLuckyDay()](float) mutable {
            // With the lucky day its lower costs end: what is taken is what is shown.
            if (std::exchange(wasLucky, isInHighTechLuckyDay()) != isInHighTechLuckyDay()) refreshView();
            refreshSmallButtonAndProBar();
            showLuckyDay(*ui->m_luckyLabel);
        },
        1);
}

void HighTechUpView::refreshView() {
    const HighTechData* research = find(scienceId_);
    // This test also covers refreshTop(), refreshBigSmallNode(), refreshUpConditionData() and
    // refreshBigButton(), which use the research without testing it. They must not be called for
    // an unknown id.
    if (!research) return;
    refreshLuckyDay();
    refreshTop();
    refreshBigSmallNode();
    refreshSmallButtonAndProBar();
    refreshUpConditionData();
    ui->m_bigTimeLabel->setString(format_time(research->getResearchTime()));
    refreshBigButton();
}

/// The line about the lucky day takes its place from the list.
void HighTechUpView::refreshLuckyDay() {
    constexpr float kLine = 40;
    // On a lucky day background and list lose 40 in height and the header moves down by 40;
    // otherwise the layout's measures are restored.
    const float lower = isInHighTechLuckyDay() ? kLine : 0;
    ui->m_bigBg->setContentSize(groundSize_.width, groundSize_.height - lower);
    ui->m_listNode->setViewSize({listSize_.width, listSize_.height - lower});
    ui->m_conditionBg->setPositionY(headerY_ - lower);
    ui->m_conditionLabel->setPositionY(headerY_ - lower);
    showLuckyDay(*ui->m_luckyLabel);
}

void HighTechUpView::refreshTop() {
    constexpr float kGap = 10;
    const HighTechData* research = find(scienceId_);
    const int level = research->getCurLevel();
    const auto show = [&](Label* name, Label* value, bool isShown, int ofLevel) {
        name->setVisible(isShown);
        value->setString(isShown ? research->getBuffParaStrByLevel(ofLevel) : "");
        // Placed after the name's measured width, which varies with the language.
        value->setPositionX(name->getPositionX() + name->getContentSize().width + kGap);
    };
    show(ui->m_curLevelLabel, ui->m_curLevelParaLabel, true, level);
    // Beyond the highest level no row is found and the text would read 0, so the label is hidden
    // there.
    show(ui->m_nextLevelLabel, ui->m_nextLevelParaLabel, research->isStudying() || !research->isHighestLv(), level + 1);
    ui->m_levelLabel->setString(research->percent(level));
    ring_->setShare(research->share());
}

void HighTechUpView::refreshBigSmallNode() {
    const HighTechData* research = find(scienceId_);
    // The big part offers a start; the small one serves both a running research and one at its
    // highest level.
    const bool isReady = !research->isStudying() && !research->isHighestLv();
    ui->m_bigNode->setVisible(isReady);
    ui->m_smallNode->setVisible(!isReady);
    // The touch area has to match the visible part, or presses would be judged against the hidden
    // one.
    watchOutside(isReady ? ui->m_bigTouchNode : ui->m_smallTouchNode, Closes::PressedOutside, Touch::tremble());
}

void HighTechUpView::refreshSmallButtonAndProBar() {
    const HighTechData* research = find(scienceId_);
    // Tested here as well, because the timer calls this directly and not through refreshView().
    if (!research) return;
    const ResearchQueue queue = ResearchQueue::running();
    // The end time comes from the research but the total from the queue, so both have to be there.
    const bool isRunning = research->isStudying() && queue.info;
    ui->m_smallBtnNode->setVisible(isRunning);
    ui->m_cutDownNode->setVisible(isRunning);
    ui->m_maxLabel->setVisible(!research->isStudying() && research->isHighestLv());
    if (!isRunning) return;
    const double left = std::max(0.0, research->finishTime - getWorldTime()), total = queue.info.totalTime();
    ui->m_smallTimeLabel->setString(format_time(left));
    // 300 seconds left of 1200 fill the bar to 75 percent. The clamp holds it within 0 and 100
    // should the two sources disagree, and a total of 0 is kept out of the division.
    ui->m_timeBar->setPercentage(total > 0 ? static_cast<float>(100 * (1 - std::clamp(left / total, 0.0, 1.0))) : 0);
    ui->m_goldCDCntLabel->setString(CC_CMDITOA(CCCommonUtilsForLua::getGoldByTime(left)));
}

void HighTechUpView::refreshUpConditionData() {
    std::vector<HighTechCondition> rows;
    const HighTechData* research = find(scienceId_);
    const auto add = [&](HighTechUpCellType type, const Value& id, double needed, double usual) {
        rows.push_back({type, id.text(), needed, usual, scienceId_});
    };
    // A running or fully studied research gets no rows, and the empty list then clears the table.
    if (!research->isStudying() && !research->isHighestLv()) {
        // Needs no id, as the row asks the controller which research is running.
        if (ResearchQueue::running()) add(HighTechUpCellType::QUEUE, {}, 0, 0);
        for (const auto& [type, level] : research->getUpBuildingCondition())
            add(HighTechUpCellType::BUILDING, type, level, level);
        for (const auto& [id, level] : research->getUpScienceCondition())
            add(HighTechUpCellType::SCIENCE, id, level, level);
        for (const auto& [id, count] : research->getUpGoodsCondition())
            add(HighTechUpCellType::GOODS, id, count, count);
        // Both maps hold the same kinds, since resources() chooses by base amount alone; a kind
        // missing here would simply count as not reduced.
        const auto usual = research->getUpResourceConditionWithoutLuckyDayEffect();
        for (const auto& [kind, amount] : research->getUpResourceCondition())
            add(HighTechUpCellType::RESOURCE, kind, amount, valueIn(usual, kind, amount));
    }
    ui->updateTableViewDataSource<HighTechUpCell>(ui->m_listNode, rows);
}

void HighTechUpView::refreshBigButton() {
    const HighTechData* research = find(scienceId_);
    const double gold = research->getInstanteGold(), before = research->getOriginGold();
    // Two prices appear only if the feature is open and the earlier price is really higher; with
    // equal prices the single one stays.
    const bool isReduced = isFunOpenByKey("gold_less") && before > 0 && before > gold;
    ui->node_onePrice->setVisible(!isReduced);
    ui->node_twoPrice->setVisible(isReduced);
    ui->m_goldLabel->setString(CC_CMDITOA(gold));
    if (isReduced) {
        constexpr float kGap = 10;
        ui->txt_twoPriceOrigon->setString(CC_ITOA(before));
        ui->txt_twoPriceNow->setString(CC_ITOA(gold));
        const float width = ui->txt_twoPriceOrigon->getContentSize().width;
        ui->txt_twoPriceLine->setContentSize(width, ui->txt_twoPriceLine->getContentSize().height);
        ui->txt_twoPriceNow->setPositionX(width + kGap);
    }
    // Missing resources don't block the buttons, because they can be paid for in gold, and neither
    // does a running research, which onClickResearchBtn() deals with.
    const bool canBegin =
        research->isScienceConditionOK() && research->isBuildingConditionOK() && research->isGoodsConditionOK();
    for (Button* button : {ui->m_researchBtn, ui->m_instanteResearchBtn}) button->setEnabled(canBegin);
    // onClickGoldCDBtn() switches this off, so a refresh has to bring it back.
    ui->m_goldCDBtn->setEnabled(true);
}

void HighTechUpView::onClickResearchBtn() {
    const HighTechData* research = find(scienceId_);
    if (!research) return;
    // Comes before any price, so no gold for resources is asked while the start would still have
    // to wait.
    if (ResearchQueue::running()) return ResearchQueue::askToFinish(getLang("146508"));
    // With all resources at hand there is nothing to pay, so it starts without a question.
    if (research->getCDResourceGold() <= 0) {
        sciences().startResearchHightech(scienceId_);
        return;
    }
    payFor(getLang("102197"), &HighTechData::getCDResourceGold, &HighTechController::startResearchHightechByGold,
           ui->m_researchBtn);
}

void HighTechUpView::onClickInstanteResearchBtn() {
    const HighTechData* research = find(scienceId_);
    // Unlike onClickResearchBtn(), this does not stop at a running research.
    if (!research || !hasGold(research->getInstanteGold())) return;
    payFor(getLang("146510"), &HighTechData::getInstanteGold, &HighTechController::startResearchHightechImmediate,
           ui->m_instanteResearchBtn);
}

void HighTechUpView::payFor(const std::string& question, double (HighTechData::*gold)() const,
                            bool (HighTechController::*begin)(const std::string&), Button* button) {
    // The level is copied when the question opens. If it goes from 3 to 4 meanwhile, the offer no
    // longer holds, as its price was for another level. Callers must have found the research
    // already, since it is read here untested.
    const auto isStillThere = [id = scienceId_, level = find(scienceId_)->level] {
        return find(id) && find(id)->level == level;
    };
    // The price is a function, not a number, so it can be reckoned again as stocks and effects
    // change while the question is open.
    askToPay(this, {.text = question,
                    .button = getLang("102326"),
                    .price = [id = scienceId_, gold] { return find(id) ? (find(id)->*gold)() : 0; },
                    .holds = isStillThere,
                    .pay =
                        [this, begin, button](int) {
                            (sciences().*begin)(scienceId_);
                            // Keeps a second click from starting it twice; refreshBigButton()
                            // decides anew at the next refresh.
                            button->setEnabled(false);
                        }});
}

void HighTechUpView::onClickGoldCDBtn() {
    const HighTechData* research = find(scienceId_);
    if (!research || !research->isStudying()) return;
    // The button goes off only through this callback, so opening the question alone leaves it
    // usable.
    ResearchQueue::askToFinish(getLang("146510"), tied(this, [this] { ui->m_goldCDBtn->setEnabled(false); }));
}

void HighTechUpView::onClickGoodsCDBtn() {
    const ResearchQueue queue = ResearchQueue::running();
    if (!queue) return;
    const int building = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HIGHTECH);
    // As the host has it now: the login's answer may be old.
    if (!CCCommonUtilsForLua::isFunOpenByKey("speedup_new"))
        return PropSpeedupView::showForResearch(building, queue.qid);
    const NodePtr items = UseSpeedToolView::createForResearch(building, queue.qid);
    // Without the item view this popup stays open; otherwise it closes once the new view has been
    // added.
    if (!items) return;
    PopupViewController::addPopupInView(items);
    closeSelf();
}
