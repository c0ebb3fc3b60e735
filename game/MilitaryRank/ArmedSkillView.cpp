// The military skills and effects of each civilization, until the week ends.
#include <array>
#include <string>
#include <vector>

#include "ArmedSkillEffectCell_ui.h"
#include "ArmedSkillView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/civilization/CivilizationController.h"
#include "game/command/ArmedCommand.h"
#include "game/utility/CountDown.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

class ArmedSkillEffectCell : public Layer {
public:
    void refreshCell(const std::string& skillId);

    std::shared_ptr<ArmedSkillEffectCell_ui> ui;
};

class ArmedSkillView : public PopupBaseView {
public:
    /// `resetTime`: when the week ends, in seconds of the world clock; of no kind when that isn't known.
    static std::shared_ptr<ArmedSkillView> create(const Value& resetTime);

    // The tabs send with the default options. onEnter() sends the same command with `covers`,
    // which is why ask() leaves the sending to its caller.
    void onSkillButton1Click() { ask(1)->send(); }
    void onSkillButton2Click() { ask(2)->send(); }
    void onSkillButton3Click() { ask(3)->send(); }
    void onMoreSkillClick();
    // True chooses the list of what each rank does instead of the prizes for places.
    void onInfoClick() { openDialog("ArmedPrizeView", {true}); }
    void onEnter() override;

    std::shared_ptr<ArmedSkillView_ui> ui;

private:
    // The order matters: ask() takes the index plus 1 as the type of the civilization.
    std::array<Button*, 3> tabs() const { return {ui->m_skillButton1, ui->m_skillButton2, ui->m_skillButton3}; }
    /// Selects a civilization's tab. The request is still to be sent.
    std::shared_ptr<ArmedCommand> ask(int type);
    void show(const Dictionary& reply);
    void list(std::vector<std::string> skills);
    void showRank();

    // The civilization whose tab is selected. It outlives a visit to another screen, so onEnter()
    // asks for the same tab again.
    int type_ = 0;
    // Seconds of the world clock. At 0 the screen doesn't close by itself.
    double resetTime_ = 0;
};

namespace {

const ScreenRows screens{{"ArmedSkillView", creates<&ArmedSkillView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<ArmedSkillView> ArmedSkillView::create(const Value& resetTime) {
    auto view = std::make_shared<ArmedSkillView>();
    if (!ArmedSkillView_ui::create(*view)) return nullptr;
    showPlayer(view->ui->m_playerHeadNode, view->ui->m_civilizationLevel);
    // The player's own civilization is shown first. A type that isn't 1, 2 or 3 matches no tab,
    // and then all three buttons stay enabled.
    view->type_ = CivilizationController::getCivilizationType();
    // Hidden until a reply tells whether there is something to list, so that neither note flashes
    // up while the screen waits.
    for (Node* none : {view->ui->m_armedSkillNone, view->ui->m_armedEffectNone}) none->setVisible(false);
    view->resetTime_ = resetTime.number();
    countDown(view->ui->m_resetTimeLabel, worldTime(view->resetTime_), "165288");
    return view;
}

void ArmedSkillView::onEnter() {
    setTitleName(getLang("171025"));
    // A dialog above closes first, and this screen a second later.
    scheduleInScene(
        [this](float) {
            // Checked every second. Without the test for more than 0, an unknown time would count
            // as long past and close the screen on the first check.
            if (resetTime_ > 0 && getWorldTime() >= resetTime_) PopupViewController::goBackPopupView();
        },
        1);
    // Asked on every entry, so skills that were raised in the shop show their new level on the way
    // back.
    ask(type_)->send({.covers = true});
}

std::shared_ptr<ArmedCommand> ArmedSkillView::ask(int type) {
    type_ = type;
    const auto tabs = this->tabs();
    // The selected tab's button is disabled, which marks it and keeps it from being asked for
    // again. For type 2 the index 1 is off, and 0 and 2 are on.
    for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->setEnabled(static_cast<int>(i) + 1 != type);
    const auto command = std::make_shared<ArmedEffectCommand>("military.rank.effect", type, this,
                                                              [this](const Dictionary& reply) { show(reply); });
    command->tieTo(this);
    return command;
}

// The level is read from the controller at each reply. Without a rank, at level 0, the badge and
// the level's text are hidden.
void ArmedSkillView::showRank() {
    constexpr float kBadge = 84;
    const int level = ArmedRankController::getArmedRankInfo().getLevel();
    ui->m_armedName->setString(ArmedRankController::getArmedLevelName(level));
    ui->m_armedLevel->setVisible(level > 0);
    ui->m_armedLevel->setString(getLang("171015", level));
    showBadge(ui->m_armedRankIcon, level, kBadge);
}

// Replaces everything that depends on the tab: the rank, the skills, the two effects and the notes
// for when there are none.
void ArmedSkillView::show(const Dictionary& reply) {
    showRank();
    const Array sent = reply.array("skillArr");
    std::vector<std::string> skills;
    // The last one stands at the top.
    for (std::size_t i = sent.size(); i-- > 0;) skills.push_back(sent[i].text());
    // Has to come before the list is moved away, because a moved vector no longer tells whether it
    // had entries.
    ui->m_armedSkillNone->setVisible(skills.empty());
    list(std::move(skills));

    // Both are cleared first, since the loop below writes just those for which a status came.
    // Otherwise effects of the tab shown before would stay.
    for (Label* effect : {ui->m_armedEffect1, ui->m_armedEffect2}) effect->setString("");
    const Array statuses = reply.array("statusArr");
    bool hasEffect = false;
    for (std::size_t i = 0; i < statuses.size(); ++i) {
        const auto effect = ArmedRankController::effectOfStatus(statuses[i].dictionary().text("statusId"));
        // A status the controller doesn't know is skipped but keeps its position: if the first is
        // unknown, the second still goes to the second label.
        if (!effect) continue;
        (i == 0 ? ui->m_armedEffect1 : ui->m_armedEffect2)->setString(*effect);
        // An effect with an empty text doesn't count, so the note for none appears even when
        // statuses came but have nothing to say.
        if (!effect->empty()) hasEffect = true;
    }
    ui->m_armedEffectNone->setVisible(!hasEffect);
}

void ArmedSkillView::list(std::vector<std::string> skills) {
    ui->setTableViewDataSource<ArmedSkillEffectCell>(ui->m_skillScrollNode, std::move(skills));
}

void ArmedSkillView::onMoreSkillClick() {
    // The shop opens while its switch is on; otherwise the player gets a short hint and stays
    // here.
    if (isFunOpenByKey("wr_skill_on")) openFull("ArmedItemsShopEnterView");
    else LuaController::flyHint(getLang("137782"));
}

void ArmedSkillEffectCell::refreshCell(const std::string& skillId) {
    constexpr float kIcon = 84;
    const ArmedSkillInfo skill = ArmedRankController::skill(skillId);
    // One that the host doesn't know has an empty row.
    ui->m_skillLevel->setString(skill ? "LV." + std::to_string(skill.getLevel()) : std::string());
    ui->m_skillName->setString(skill.getName());
    ui->m_skillDesc->setString(skill.getDesc());
    // addPicture() adds a child, so without this a refilled cell would pile up the icons of
    // earlier skills.
    ui->m_skillIcon->removeAllChildren();
    addPicture(*ui->m_skillIcon, CCLoadSprite::createSprite(skill.getPic()), kIcon, false);
}
