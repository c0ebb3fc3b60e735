// The home of the idle battles: the stages of a chapter, the heroes' fight, and what they have earned.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "Editor/CustomUtility.h"
#include "EmpireHeroAutoBattleView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/ecs/HeroConst.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/HeroEffects.h"
#include "game/empireHero/battle/BattleChapter.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "game/empireHero/battle/HeroAutoFightScene.h"
#include "game/empireHero/battle/IdleStageCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/TipsView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

// create() builds the cells and asks the server for news. onEnter() draws the chapter, starts the
// ticking and listens for changes; tick() moves the fight on and asks for news again. From then on
// notifications redraw the parts: MSG_REF_AUTOBATTLE_REWARD the amounts, MSG_REF_AUTOBATTLE_TIP
// the red dots, MSG_REF_AUTOBATTLE_VIEW the fight and the chapter.
class EmpireHeroAutoBattleView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroAutoBattleView> create();

    void onEnter() override;
    Node* getGuideNode(std::string_view key) override;

    void onControlButton9();
    void onGetRewardClick();
    void onFormationClick() { openFull("EmpireHeroEmbattleView"); }
    void onHeroListClick() { openFull("EmpireHeroHallView"); }
    void onChapterClick();

    std::shared_ptr<EmpireHeroAutoBattleView_ui> ui;

private:
    struct Phase {
        std::string id;
        bool isComplete;
    };

    void addStages();
    void tick(float dt);
    void initAutoBattle();
    /// The heroes were sent to another stage, or a challenge is over.
    void onRefreshView();
    void initView();
    void showAmounts();
    void showBadges();
    void showNextChapter();
    /// The finished chapter whose successor waits for the player and was not yet looked for; 0 for none.
    int chapterToLeave() const;
    void clickPhase(std::size_t index);
    void showCollected(const IdleYield& earned);

    /// Ends when another player logs in; the screen then closes.
    std::weak_ptr<HeroAutoFightController> idleBattle_;
    std::shared_ptr<HeroAutoFightScene> fight_;
    // Held by m_stageNode as its children. A cell and the phase with the same index belong
    // together.
    std::vector<IdleStageCell*> cells_;
    /// Where the heroes fight; 0 while they have never fought.
    int currentPhaseId_ = 0;
    // The chapter on display. After MSG_REF_CHOOSECHAPTER it may differ from the one in which the
    // heroes fight.
    std::string chapter_;
    std::vector<Phase> phases_;
    /// The server was asked so many seconds ago, by whichever screen.
    inline static float sinceNews_ = 0;
    // The chapter that the effects in m_effectNode were made for, 0 when there are none, so that
    // they are rebuilt only on a change.
    int chapterToLeave_ = 0;
    /// Lists what was collected: it opens with the press, and goes when the server refuses.
    std::weak_ptr<Node> collected_;
};

namespace {

constexpr char kFirstStage[] = "1701001";

// This is the controller of the hall at present, while the member idleBattle_ watches the one the
// view was opened with. Code that may run after another login checks the member first.
HeroAutoFightController& idleBattle() { return *heroHall().getHeroAutoFightController(); }

const ScreenRows screens{
    {"EmpireHeroAutoBattleView", creates<&EmpireHeroAutoBattleView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<EmpireHeroAutoBattleView> EmpireHeroAutoBattleView::create() {
    CCLoadSprite::loadDynamicResourceByName("eh_common_7");
    auto view = std::make_shared<EmpireHeroAutoBattleView>();
    if (!EmpireHeroAutoBattleView_ui::create(*view, ViewType::IdleBattle)) return nullptr;
    view->idleBattle_ = heroHall().getHeroAutoFightController();
    view->setTag(112357);
    view->addStages();
    heroHall().getIdleInfo();
    view->currentPhaseId_ = idleBattle().m_curSceneId;
    // A beginner without a stage sees the chapter of the first one; otherwise initAutoBattle()
    // replaces it below.
    view->chapter_ = fieldOf(kFirstStage, "chapter");
    view->ui->m_rewardBtn->setTitle(getLang("107516"));
    if (view->currentPhaseId_ != 0) view->initAutoBattle();
    // Also while another screen covers it: nobody tells it again where the heroes fight.
    CCSafeNotificationCenter::registerScriptObserver(
        view.get(), [view = view.get()](const Value&) { view->onRefreshView(); }, MSG_REF_AUTOBATTLE_VIEW);
    return view;
}

void EmpireHeroAutoBattleView::addStages() {
    constexpr int kInRow = 3, kRows = 2;
    const Size room = ui->m_stageNode->getContentSize(), size{room.width / kInRow, room.height / kRows};
    for (std::size_t i = 0; i < kInRow * kRows; ++i) {
        const auto cell = IdleStageCell::create(size, [this, i] { clickPhase(i); });
        if (!cell) return;
        cell->setName("m_stage" + std::to_string(i + 1));
        // Fills row by row from the top: i = 4 gives column 1 in the lower row, at one cell's
        // width and height 0.
        cell->setPosition(static_cast<float>(i % kInRow) * size.width, i < kInRow ? size.height : 0);
        ui->m_stageNode->addChild(cell);
        cells_.push_back(cell.get());
    }
}

void EmpireHeroAutoBattleView::onEnter() {
    initView();
    UIComponent::showPopupView(HudMode::IdleBattle);
    constexpr float kTick = 0.1f;
    scheduleInScene([this](float dt) { tick(dt); }, kTick);
    showBadges();
    CCSafeNotificationCenter::observe(this, MSG_REF_AUTOBATTLE_REWARD, [this] {
        sinceNews_ = 0;
        showAmounts();
    });
    CCSafeNotificationCenter::observe(this, MSG_REF_AUTOBATTLE_TIP, [this] { showBadges(); });
    CCSafeNotificationCenter::observe(this, MSG_REF_CHOOSECHAPTER, [this](const Value& chapter) {
        if (!chapter.isText()) return;
        chapter_ = chapter.text();
        initView();
    });
    CCSafeNotificationCenter::observe(this, Msg_Animation_Play_End, [this](const Value& ended) {
        if (fight_) fight_->onCallBackAnimationFinished(ended.array());
    });
}

void EmpireHeroAutoBattleView::tick(float dt) {
    // Has to come first: the rest of the tick would otherwise go on with a controller that is gone
    // or another player's.
    if (idleBattle_.expired()) return closeSelf();
    if (fight_) fight_->update(dt);
    constexpr float kNewsEvery = 10;
    sinceNews_ += dt;
    if (sinceNews_ <= kNewsEvery) return;
    // Without the reset here each later tick would ask again until the answer comes.
    sinceNews_ = 0;
    heroHall().getIdleInfo();
}

void EmpireHeroAutoBattleView::initAutoBattle() {
    chapter_ = fieldOf(currentPhaseId_, "chapter");
    ui->m_rewardBtn->setTitle(getLang("700073"));
    fight_ = idleBattle().initFightScene({ui->m_actionNode1, ui->m_actionNode2, ui->m_actionNode3},
                                         {ui->m_actionNode4, ui->m_actionNode5, ui->m_actionNode6});
}

void EmpireHeroAutoBattleView::onRefreshView() {
    if (idleBattle_.expired()) return;
    currentPhaseId_ = idleBattle().m_curSceneId;
    // A running fight is restarted and chapter_ left alone, so a player who looks at another
    // chapter stays there.
    if (fight_) fight_->startFight();
    // A beginner who has lost his first challenge fights nowhere yet.
    else if (currentPhaseId_ != 0) initAutoBattle();
    initView();
}

void EmpireHeroAutoBattleView::initView() {
    ui->m_chapterName->setString(getLang(fieldOf(chapter_, "name")));
    showAmounts();
    phases_.clear();
    // In a finished chapter every stage counts as complete, whether or not finishPhases lists it.
    const bool isFinished = idleBattle().isChapterFinished(chapter_);
    for (const std::string& id : splitString(fieldOf(chapter_, "phase_id"), ";")) {
        if (!id.empty()) phases_.push_back({id, isFinished || idleBattle().finishPhases.contains(id)});
    }
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        cells_[i]->setVisible(i < phases_.size());
        if (i >= phases_.size()) continue;
        using State = IdleStageCell::State;
        const auto& [id, isComplete] = phases_[i];
        // The stage where the heroes fight is tested first, so it shows as Idling even when it is
        // complete.
        cells_[i]->show(id, id == std::to_string(currentPhaseId_) ? State::Idling
                            : isComplete                          ? State::Cleared
                                                                  : State::Open);
    }
    showNextChapter();
}

void EmpireHeroAutoBattleView::showAmounts() {
    const std::string awardItem = std::to_string(EmpireHeroAwardItemID);
    const IdleYield& earned = idleBattle().pending;
    // The award item has a label of its own; the tip sprite below stands for other earned items,
    // and shows if one of them has a count above 0.
    const auto* found = findIn(earned.items, awardItem);
    ui->m_ownExpLabel->setString(CC_ITOA(heroHall().playerExp));
    if (const ToolInfo held = ToolController::getToolInfoByIdForLua(awardItem))
        ui->m_ownItemLabel->setString(CC_ITOA(held.getCNT()));
    ui->m_awardExpLabel->setString(CC_ITOA(earned.exp));
    ui->m_awardItemLabel->setString(std::to_string(found ? *found : 0));
    ui->m_tipSprite->setVisible(std::ranges::any_of(
        earned.items, [&](const auto& item) { return item.first != awardItem && item.second > 0; }));
}

void EmpireHeroAutoBattleView::showBadges() {
    const auto& formation = idleBattle().m_heroFormationInfo;
    const auto fights = [&](const std::string& id) {
        return std::ranges::any_of(formation, [&](const auto& place) { return place.second == id; });
    };
    bool canGrow = false, canJoin = false;
    for (const auto& [id, hero] : heroHall().HeroInfos()) {
        // An owned hero is asked getEnoughStarItem(), another fracEnough(); one yes among all
        // heroes lights the dot.
        canGrow |= hero->obtain ? hero->getEnoughStarItem() : hero->fracEnough();
        canJoin |= hero->obtain && !fights(id);
    }
    ui->m_heroTipSprite->setVisible(canGrow);
    // Formation places can exist with an empty hero id, so they are counted by content and not by
    // size().
    const auto fighters = std::ranges::count_if(formation, [](const auto& place) { return !place.second.empty(); });
    ui->m_formationTipSprite->setVisible(canJoin && fighters < HeroAutoFightController::kFormationSlots);
}

int EmpireHeroAutoBattleView::chapterToLeave() const {
    const auto& chapters = idleBattle().finishChapters;
    // A finished stage in an unfinished chapter means that the player is already on his way
    // through a chapter, so nothing needs pointing out.
    const bool isHalfDone = std::ranges::any_of(idleBattle().finishPhases, [&](const std::string& phase) {
        return !chapters.contains(fieldOf(phase, "chapter"));
    });
    if (isHalfDone) return 0;
    int last = 0;
    // Compared as numbers, since as texts "9" would come after "10".
    for (const std::string& chapter : chapters) last = std::max(last, Value(chapter).integer());
    const std::string next = fieldOf(last, "next");
    // Nothing waits when no chapter is finished, when the last one was already looked past, when
    // it has no successor, or when the hall is too low for that successor.
    return last == 0 || last == heroHall().m_showChapter || next.empty() || next == "0" ||
                   !BattleChapter(next).hasHall()
               ? 0
               : last;
}

void EmpireHeroAutoBattleView::showNextChapter() {
    const int chapter = chapterToLeave();
    // initView() calls this at every redraw; without the return the effects would start over each
    // time.
    if (chapter == chapterToLeave_) return;
    chapterToLeave_ = chapter;
    ui->m_effectNode->removeAllChildren();
    if (chapter == 0) return;
    constexpr int kParticles = 10;
    constexpr float kApart = 18;
    for (int i = 0; i < kParticles; ++i) {
        // Spreads the ten sparks evenly about the middle, from -4.5 * 18 = -81 to 81.
        if (const NodePtr sparks = CustomUtility::createParticle(*ui->m_effectNode, "Chapter_Particle"))
            sparks->setPosition((static_cast<float>(i) - (kParticles - 1) / 2.0f) * kApart, 0);
    }
    if (hasHeroEffect("Chapter_Auto_Effect")) {
        CustomUtility::createSpine(*ui->m_effectNode, "Spine/Imperial/Chapter_Auto_Effect.json",
                                   "Imperial/Imperial_32.atlas", "animation");
    }
}

void EmpireHeroAutoBattleView::onChapterClick() {
    // Remembers the chapter as looked for, so that chapterToLeave() gives 0 and the next line
    // clears the effects. A 0 must not be stored: it would wipe that memory, and the effects would
    // come back.
    if (chapterToLeave_ != 0) heroHall().m_showChapter = chapterToLeave_;
    showNextChapter();
    openDialog("EmpireHeroChooseChapterView");
}

void EmpireHeroAutoBattleView::clickPhase(std::size_t index) {
    if (index >= phases_.size()) return;
    const auto& [phase, isComplete] = phases_[index];
    // The order matters: without a hero no stage opens, and the current stage is taken before the
    // complete ones, since it may be complete as well.
    if (heroHall().getObtainHeroCnt() == 0) {
        CCCommonUtilsForLua::flyHint(getLang("700214"));
    } else if (phase == std::to_string(currentPhaseId_)) {
        openDialog("EmpireHeroAwardDetailView", {phase, false});
    } else if (isComplete) {
        openDialog("EmpireHeroAwardDetailView", {phase, true});
    } else {
        openDialog("EmpireHeroBeginChallengeView", {phase});
    }
}

void EmpireHeroAutoBattleView::onControlButton9() { TipsView::show(getLang("700207")); }

void EmpireHeroAutoBattleView::onGetRewardClick() {
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "NewHero_Battle_reward");
    if (idleBattle().pending.exp <= 0) return CCCommonUtilsForLua::flyHint(getLang("700324"));
    // The callback is for a refusal: it closes the list that is opened below without waiting. If
    // the list is gone already, lock() gives null and nothing is left to do.
    heroHall().getReward(tied(this, [this] {
        if (const NodePtr collected = collected_.lock()) PopupViewController::removePopupView(collected.get());
    }));
    showCollected(idleBattle().pending);
}

void EmpireHeroAutoBattleView::showCollected(const IdleYield& earned) {
    if (std::ranges::any_of(earned.items, [](const auto& item) { return item.second > 0; })) {
        Dictionary items;
        for (const auto& [id, count] : earned.items) items.set(id, count);
        collected_ = openDialog("EmpireHeroGetRewardView", {earned.exp, items});
        return;
    }
    // The experience alone flies to where it is kept.
    const NodePtr sparks = CustomUtility::createParticle(*this, "Hero_Rank_Up_Particle");
    if (!sparks) return;
    constexpr float kHalf = 0.5f;
    constexpr Vec2 kRise{0, 80};
    // Icon and label may have different parents, so both places are taken through world space into
    // that of this view, where the sparks live.
    const auto placeOf = [this](const Node* node) { return convertToNodeSpace(node->convertToWorldSpace({0, 0})); };
    const Vec2 start = placeOf(ui->m_expIcon);
    sparks->setPosition(start);
    // Two moves run together for one second: a straight one to the label, and a rise of 80
    // followed by a fall of 80. The latter two cancel out, so the sparks fly an arc and still end
    // at the label, where they are removed.
    sparks->runAction(actions::sequence(
        {actions::spawn({actions::moveBy(2 * kHalf, placeOf(ui->m_ownExpLabel) - start),
                         actions::sequence({actions::easeOut(actions::moveBy(kHalf, kRise)),
                                            actions::easeIn(actions::moveBy(kHalf, Vec2{} - kRise))})}),
         actions::removeSelf()}));
}

// The added "_" makes the bare key match too, while a longer word doesn't: "NewHero_Battle_reward"
// and "NewHero_Battle_reward_2" give the button, "NewHero_Battle_rewards" gives null.
Node* EmpireHeroAutoBattleView::getGuideNode(std::string_view key) {
    // More may follow, behind another "_".
    return (std::string(key) + "_").starts_with("NewHero_Battle_reward_") ? ui->m_rewardBtn : nullptr;
}
