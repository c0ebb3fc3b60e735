// The skills that the player can use as a list, by category: the lord's, and those of his dragons.
#include <map>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "UseCKFSkillView_NewCell_ui.h"
#include "UseCKFSkillView_NewToggleCell_ui.h"
#include "UseCKFSkillView_New_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillUse.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"

namespace {

// Serves as the key for the dragons' skills in data_ and as the last index into the names, so a
// new category has to keep both in step.
constexpr int kDragons = 3;

/// A category that nobody has named shows no text.
const char* tagName(int category) {
    constexpr const char* kNames[] = {"128001", "128002", "108633", "139104"};
    return category >= 0 && category <= kDragons ? kNames[category] : "";
}

class UseSkillPopUpCell : public TableViewCell {
public:
    void refreshCell(const std::string& skillId) {
        id_ = skillId;
        redraw();
    }

    // Draws what depends on the skill, then calls tick() for what changes with time, so that a new
    // row doesn't wait a second for its buttons.
    void redraw() {
        constexpr float kPicture = 120, kBehind = 10;
        ui->m_iconSprite->setFrame(activeSkills::pictureOf(id_));
        // A row may have shown a dragon's skill before, whose picture was scaled to fit, so the
        // scale is put back first.
        ui->m_iconSprite->setScale(1);
        if (isDragons()) CCCommonUtilsForLua::setSpriteMaxSize(ui->m_iconSprite, kPicture, true);
        const bool isKnown = activeSkills::statusOf(id_).state != activeSkills::State::Unknown;
        ui->m_nameLabel->setString(isKnown ? activeSkills::nameOf(id_) : std::string());
        // Uses the width of the name, so the name has to be set before: a name at 100 that is 80
        // wide puts the tip at 190.
        ui->m_tipsTxt->setPositionX(ui->m_nameLabel->getPositionX() + ui->m_nameLabel->getContentSize().width +
                                    kBehind);
        ui->m_desLabel->setString(activeSkills::descriptionOf(id_));
        ui->m_cancelBtn->setEnabled(true);
        tick();
    }

    void onEnter() override {
        // Each row hears the answers for all skills and takes only its own. Here the id is a field
        // of the reply; for an ended skill or a dragon's, the value sent is the id itself.
        CCSafeNotificationCenter::observe(this, kLordSkillRefused, [this](const Value& reply) {
            if (reply.dictionary().text("cacheSkillId") == id_) takeAnswer();
        });
        CCSafeNotificationCenter::observe(this, {kLordSkillEnded, kDragonSkillUsed}, [this](const Value& skillId) {
            if (skillId.text() == id_) takeAnswer();
        });
        CCSafeNotificationCenter::observe(this, kLordSkillUsed, [this](const Value& reply) {
            if (reply.dictionary().text("cacheSkillId") != id_) return;
            takeAnswer();
            // The answer is taken before the scene changes. A skill of the World type leads to the
            // world map, and the others show their outcome here.
            if (skillType(id_) == SkillType::World) SceneController::gotoScene(SCENE_ID_WORLD);
            else skillUse::showOutcome(reply.dictionary());
        });
        scheduleInScene([this](float) { tick(); }, 1);
    }
    void onClickUseBtn() {
        if (isDragons()) skillUse::press(id_, useButton());
        else skillUse::useOfLord(id_, false, useButton(), true);
    }
    void onClickSpecialUseBtn() { openDialog("UseSkillViewItemView", {id_, useButton(), true}); }
    void onClickCancelBtn() { skillUse::end(id_, ref<Control>(ui->m_cancelBtn)); }
    void onClickGoStudyBtn() {
        // The way to a lord's talent closes all open popups first; for a dragon's skill they stay.
        if (!isDragons()) PopupViewController::removeAllPopupView();
        skillUse::learn(id_);
    }

    std::shared_ptr<UseCKFSkillView_NewCell_ui> ui;

private:
    bool isDragons() const { return skillOwner(id_) == SkillOwner::Dragon; }
    std::shared_ptr<Control> useButton() const { return ref<Control>(ui->m_useBtn); }

    /// With the answer here, another category can be chosen again.
    void takeAnswer() {
        // The flag is dropped only for the lord's skills; an answer about a dragon's skill leaves
        // it as it is.
        if (!isDragons()) talents().isSkillAwaited = false;
        redraw();
    }

    /// Only the duel can be ended here, and what has a second way to use it needs no rest to ask for the way.
    void tick() {
        using enum activeSkills::State;
        // Read once for each tick, so that the buttons, the rest and the tip all speak of the same
        // moment.
        const activeSkills::Status status = activeSkills::statusOf(id_);
        // Leans on the order of the states: those placed after NotLearned count as learned, which
        // matters when a state is added.
        const bool isLearned = status.state > NotLearned, isUnlearned = status.state == NotLearned;
        const bool isResting = status.rest > 0, isDueling = id_ == kDuel && status.isOn;
        ui->m_iconSprite->setGray(isUnlearned);
        ui->m_lockSprite->setVisible(isUnlearned && !isDragons());
        ui->m_goStudyBtn->setVisible(isUnlearned);
        ui->m_useBtn->setVisible(isLearned && !hasItemUse(id_));
        ui->m_useBtn->setEnabled(!isResting);
        CCCommonUtilsForLua::setButtonTitle(ui->m_useBtn, isResting ? "" : getLang("105460"));
        // A learned skill has either this button or the plain one, depending on whether it is used
        // with an item. While the duel is on, the button to end it takes this place.
        ui->m_specialUseBtn->setVisible(isLearned && hasItemUse(id_) && !isDueling);
        ui->m_cancelBtn->setVisible(isDueling);
        constexpr float kOnButton = 46, kAboveButton = 86;
        ui->m_CDNode->setVisible(isResting);
        // Asks whether the use button is visible, so it must come after the line that decides
        // that.
        ui->m_CDNode->setPositionY(ui->m_useBtn->isVisible() ? kOnButton : kAboveButton);
        ui->m_CDLabel->setString(format_time(status.rest));
        std::string tip;
        // Later lines replace earlier ones: an active skill shows its time left, a lord's puts
        // that time into a sentence, and a lasting one shows a fixed text instead of either.
        if (status.state == Active) tip = format_time(status.seconds);
        if (status.state == Active && !isDragons()) tip = getLang("130089", tip);
        if (status.isLasting()) tip = getLang("130088");
        ui->m_tipsTxt->setString(tip);
    }

    std::string id_;
};

class UseSkillPopUpView : public PanelPopup {
public:
    static std::shared_ptr<UseSkillPopUpView> create();

    void onEnter() override;

    std::shared_ptr<UseCKFSkillView_New_ui> ui;

private:
    void generateData();
    void showTag(int category);
    void onTagTouched(int category);

    std::map<int, std::vector<std::string>> data_;
    std::vector<int> tags_;
    int curTag_ = 0;
};

class UseSkillTagCell : public TableViewCell {
public:
    void refreshCell(const std::pair<int, bool>& tag) {
        const std::string text = tagName(tag.first);
        for (Label* label : {ui->m_label1, ui->m_label2}) label->setString(text.empty() ? text : getLang(text));
        // Without a name both looks of the tag are hidden, whether it is chosen or not.
        ui->m_activeNode->setVisible(tag.second && !text.empty());
        ui->m_unActiveNode->setVisible(!tag.second && !text.empty());
    }

    std::shared_ptr<UseCKFSkillView_NewToggleCell_ui> ui;
};

const ScreenRows screens{{"UseSkillPopUpView", creates<&UseSkillPopUpView::create>}};

std::shared_ptr<UseSkillPopUpView> UseSkillPopUpView::create() {
    if (!SkillController::getGeneralInfo()) return nullptr;
    for (const char* pack : {"Common_209_face", "dragonCave"}) CCLoadSprite::loadDynamicResourceByName(pack);
    for (const int sheets : {105, 500}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<UseSkillPopUpView>();
    if (!UseCKFSkillView_New_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    // The view owns the layout that holds this callback, so it keeps a plain pointer; a shared one
    // would keep the view alive for good.
    view->ui->m_tagNode->source.touched = [view = view.get()](TableViewCell& cell) {
        view->onTagTouched(view->tags_[cell.getIdx()]);
    };
    return view;
}

void UseSkillPopUpView::onEnter() {
    // A use left unanswered from an earlier visit would otherwise keep the categories locked.
    talents().isSkillAwaited = false;
    CCSafeNotificationCenter::observe(this, kDragonSkillsArrived, [this] { generateData(); });
    generateData();
}

// Builds everything anew, also when the dragons' skills arrive later, and then goes back to the
// first category. The map is sorted, so the tags stand in rising order.
void UseSkillPopUpView::generateData() {
    data_.clear();
    tags_.clear();
    for (const std::string& id : activeSkills::ofLord()) {
        const int category = static_cast<int>(tonumber(fieldOf(id, "activeskill_type")));
        // The dragons' number is kept for the list added below, so a lord's skill with that
        // category is left out.
        if (category != kDragons) data_[category].push_back(id);
    }
    // Stored only when there are some, because an empty entry would still give a tag.
    if (auto dragons = dragonTalents().getOwnDragonActiveSkillIds(); !dragons.empty())
        data_[kDragons] = std::move(dragons);
    for (const auto& [category, ids] : data_) tags_.push_back(category);
    // With no skills at all, category 0 is shown, for which showTag() finds an empty list.
    showTag(tags_.empty() ? 0 : tags_.front());
}

/// While a skill is being used, its category stays.
void UseSkillPopUpView::onTagTouched(int category) {
    if (category == curTag_ || talents().isSkillAwaited) return;
    showTag(category);
    CCSafeNotificationCenter::postNotification(kSkillTagTouched);
}

void UseSkillPopUpView::showTag(int category) {
    curTag_ = category;
    std::vector<std::pair<int, bool>> tags;
    for (const int tag : tags_) tags.emplace_back(tag, tag == category);
    // The choice is part of the tags' data, so the tags are handed over again with each change and
    // not only the list.
    ui->updateTableViewDataSource<UseSkillTagCell>(ui->m_tagNode, tags);
    ui->setTableViewDataSource<UseSkillPopUpCell>(ui->m_listNode, data_[category]);
}

}  // namespace
