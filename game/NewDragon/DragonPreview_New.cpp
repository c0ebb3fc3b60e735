// Presents a kind of dragon, or one that another player shared, with its egg and its skills.
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "DragonPreviewCell_New_ui.h"
#include "DragonPreview_New_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonPortrait.h"
#include "game/NewDragon/DragonSkillNote.h"
#include "game/civilization/CivilizationController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/DragonController.h"
#include "host/PopupBaseView.h"

// Shows the portrait's egg and a table of its skills. A tapped cell doesn't know the view: it
// posts its skill id, the view remembers it in `selected_`, fills the table anew and shows the
// note.
class DragonPreview_New : public PopupBaseView {
public:
    static std::shared_ptr<DragonPreview_New> create(const Dictionary& params);

    void onClickGet();

    void onEnter() override;

    std::shared_ptr<DragonPreview_New_ui> ui;

private:
    void refreshView();
    void setSkillDesc(const std::string& skillId);

    // Empty until `create` fills it; nothing reads it before that.
    DragonPortrait dragon_{Dictionary()};
    /// The skill that was tapped last.
    std::string selected_;
};

namespace {

/// Which skill was tapped.
constexpr Notification kSkillTouched{"dragonPreviewCell_touched"};

}  // namespace

/// One skill. Once one was chosen, the others step back.
class DragonPreviewCell_New : public TableViewCell {
public:
    // What a cell needs to draw itself. The view decides who steps back, as a cell can't tell what
    // was chosen elsewhere in the table.
    struct Row {
        std::string skillId;
        bool stepsBack = false;
    };

    void refreshCell(const Row& row);

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touch, x, y); }
    // Says yes wherever the finger went, so `onTap` has to check the place once more.
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (isTouchInside(ui->m_touch, x, y)) CCSafeNotificationCenter::postNotification(kSkillTouched, skillId_);
    }

    std::shared_ptr<DragonPreviewCell_New_ui> ui;

private:
    // Kept from the last `refreshCell`, because a tap comes later and has to name the skill that
    // the cell shows by then.
    std::string skillId_;
};

namespace {

// In the shared sample the third skill has no level of its own and is explained at level 1.
const ScreenRows screens{
    {"DragonPreview_New", creates<&DragonPreview_New::create>, {Dictionary{{"baseId", "700400"}}}, Shown::Full},
    {"DragonPreview_New.shared",
     creates<&DragonPreview_New::create>,
     {Dictionary{{"baseId", "700100"},
                 {"itemId", "700112"},
                 {"fromShare", "1"},
                 {"power", "12,345"},
                 {"owner", "Hearthkeeper"},
                 {"name", "Cinder"},
                 {"skill", "710011|710012|710013"},
                 {"skillLv", "4|5"}}},
     Shown::Full},
};

}  // namespace

std::shared_ptr<DragonPreview_New> DragonPreview_New::create(const Dictionary& params) {
    CCLoadSprite::loadDynamicResourceByName("dragonCave1");
    auto view = std::make_shared<DragonPreview_New>();
    if (!DragonPreview_New_ui::create(*view)) return nullptr;
    view->dragon_ = DragonPortrait(params);
    // This refers into the view's own portrait, so it may only be taken after the portrait was put
    // in.
    const std::string& kind = view->dragon_.baseId;
    view->ui->m_getBtn->setVisible(!fieldOf(kind, "egg_id").empty());
    if (CCLoadSprite::getSF("dCaveBgNew.png")) view->ui->m_dragonBg->setFrame("dCaveBgNew.png");
    // The result isn't needed: a kind without any egg picture just leaves the place empty.
    addDragonEgg(*view->ui->m_dragon, kind);
    view->refreshView();
    return view;
}

void DragonPreview_New::onEnter() {
    setTitleName(dragon_.isShared ? dragon_.name : CCCommonUtilsForLua::getNameById(dragon_.baseId));
    CCSafeNotificationCenter::observe(this, kSkillTouched, [this](const Value& skill) { setSkillDesc(skill.text()); });
}

// Runs once in `create`, when nothing is chosen and no cell steps back, and again after each tap.
// With 710011, 710012 and 710013 in the list, a tap on 710012 sends the other two back.
void DragonPreview_New::refreshView() {
    constexpr std::size_t kInView = 4;
    ui->m_powerTxt->setString(dragon_.powerText());
    std::vector<DragonPreviewCell_New::Row> cells;
    for (const DragonPortrait::Skill& skill : dragon_.skills)
        cells.push_back({skill.id, !selected_.empty() && skill.id != selected_});
    ui->updateTableViewDataSource<DragonPreviewCell_New>(ui->m_pTableView36, std::move(cells));
    ui->m_moreNode->setVisible(dragon_.skills.size() > kInView);
}

void DragonPreview_New::setSkillDesc(const std::string& skillId) {
    // The choice must be stored before the refresh, which compares every row with it.
    selected_ = skillId;
    refreshView();
    const DragonPortrait::Skill* skill = dragon_.find(skillId);
    if (!skill) return;
    const Value value = DragonController::getDragonSkillDescValue(skillId, skill->level);
    showSkillNote(*ui, getLang(fieldOf(skillId, "name")), getLang(fieldOf(skillId, "desc_long"), value));
}

void DragonPreview_New::onClickGet() {
    // A kind that asks for reputation can't be had through its egg's dialog here, so its button
    // leads to the prestige page. The button itself still depends on "egg_id" alone.
    if (fieldOf(dragon_.baseId, "reputation_condition").empty())
        openDialog("ItemGetMethodView", {fieldOf(dragon_.baseId, "egg_id")});
    else civilizations().fireCommonEvent("openPrestigeMainView");
}

void DragonPreviewCell_New::refreshCell(const Row& row) {
    constexpr float kPicture = 99;
    constexpr float kSmall = 0.8F;
    skillId_ = row.skillId;
    // A cell can be filled more than once; without this the new icon would lie on top of the old
    // one.
    ui->m_picNode->removeAllChildren();
    addDragonSkillPicture(*ui->m_picNode, row.skillId, kPicture);
    ui->m_lock->setVisible(row.stepsBack);
    // The full size is set as well, since the cell may have been small for its last row.
    ui->m_baseNode->setScale(row.stepsBack ? kSmall : 1);
}
