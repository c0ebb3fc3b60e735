// Every skill that the player can use, by who has it, and the lord's other talent page.
#include <algorithm>
#include <array>

#include "ActiveSkillView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/TalentCommands.h"
#include "game/skill/ActiveSkillCell.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/TalentPages.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"

namespace {

/// A tab, as it is remembered.
struct Tab {
    // The key that is stored between visits, so changing it loses the remembered tab.
    const char* page;
    const char* text;
    SkillOwner owner;
};
// The index is also the number of the tab's button and label, so the order has to match the
// layout. The first entry must stay the one for all skills, because the filter knows it by its
// place and not by its owner.
constexpr std::array<Tab, 4> kTabs{{{"all", "169855", SkillOwner::None},
                                    {"general", "169856", SkillOwner::Lord},
                                    {"dragon", "169858", SkillOwner::Dragon},
                                    {"hero", "169857", SkillOwner::Hero}}};
constexpr char kRemembered[] = "ActiveSkillView_page";
constexpr int kColumns = 3;
// One cell; three columns of 168 need a width of 504.
constexpr Size kGrid{168, 225};

class ActiveSkillView : public PanelPopup {
public:
    static std::shared_ptr<ActiveSkillView> create();

    void onEnter() override;
    void onExit() override;
    void onTab1ButtonClick() { showTab(0); }
    void onTab2ButtonClick() { showTab(1); }
    void onTab3ButtonClick() { showTab(2); }
    void onTab4ButtonClick() { showTab(3); }
    void onChangeSkillBtnClick();

    std::shared_ptr<ActiveSkillView_ui> ui;

private:
    void initGrid();
    void showTab(std::size_t tab);
    void initData();
    void refreshListView();
    void onCellTouch(const ActiveSkillCell* cell);
    void describe(const std::string& skillId);
    void placeBubble(const ActiveSkillCell& cell);

    std::string page_;
    // All skills, and those of the chosen tab. The grid reads the second by index, so a change to
    // it has to be followed by a reload.
    std::vector<std::string> data_, curData_;
    TableViewMultiCol* grid_ = nullptr;
};

const ScreenRows screens{{"ActiveSkillView", creates<&ActiveSkillView::create>}};

std::shared_ptr<ActiveSkillView> ActiveSkillView::create() {
    for (const int sheets : {5, 500}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    for (const char* pack : {"newHero", "science", "Common_209_face", "dragonCave"})
        CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<ActiveSkillView>();
    if (!ActiveSkillView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    const std::array labels{view->ui->m_tab1Label, view->ui->m_tab2Label, view->ui->m_tab3Label, view->ui->m_tab4Label};
    for (std::size_t i = 0; i < kTabs.size(); ++i) labels[i]->setString(getLang(kTabs[i].text));
    const std::string known = KeyValueStore::text(kRemembered);
    // With nothing remembered, the tab with all skills is shown.
    view->page_ = known.empty() ? kTabs[0].page : known;
    view->initGrid();
    view->initData();
    return view;
}

void ActiveSkillView::initGrid() {
    // The count and the ids are read from curData_ whenever the grid asks, not stored in it. The
    // callbacks hold this view, and each new cell reports its touches to onCellTouch.
    grid_ = TableViewMultiCol::addTo<ActiveSkillCell>(
        *ui->m_listNode, {kGrid, kColumns, [this] { return curData_.size(); }},
        [this](ActiveSkillCell& cell, int idx) { cell.setData(curData_[idx]); },
        [this] { return ActiveSkillCell::create([this](const ActiveSkillCell* cell) { onCellTouch(cell); }); });
}

void ActiveSkillView::onEnter() {
    // Other talents are learned on the other page, and the dragons' skills are asked for at the first look.
    CCSafeNotificationCenter::observe(this, {kPageSwitched, kDragonSkillsArrived}, [this] {
        // The list has to be fetched anew before it is filtered, since refreshListView only picks
        // from data_.
        initData();
        refreshListView();
    });
    // The first filling of the grid: create fetched the skills but left curData_ empty.
    refreshListView();
}

// The tab is stored once, on leaving, and not at each change.
void ActiveSkillView::onExit() { KeyValueStore::set(kRemembered, page_); }

void ActiveSkillView::initData() { data_ = activeSkills::all(); }

void ActiveSkillView::showTab(std::size_t tab) {
    page_ = kTabs[tab].page;
    refreshListView();
}

// Brings buttons, list and bubble in line with page_. The shown tab's button is disabled, so it
// cannot be chosen twice. A page_ that matches no tab leaves shown null: the list is then empty
// and all tabs can be pressed.
void ActiveSkillView::refreshListView() {
    const std::array buttons{ui->m_tab1Button, ui->m_tab2Button, ui->m_tab3Button, ui->m_tab4Button};
    const Tab* shown = nullptr;
    for (std::size_t i = 0; i < kTabs.size(); ++i) {
        const bool isShown = page_ == kTabs[i].page;
        buttons[i]->setEnabled(!isShown);
        if (isShown) shown = &kTabs[i];
    }
    curData_.clear();
    // Copying keeps the order of data_, with the obtained skills in front.
    std::copy_if(data_.begin(), data_.end(), std::back_inserter(curData_), [&](const std::string& id) {
        return shown && (shown == &kTabs[0] || skillOwner(id) == shown->owner);
    });
    // The reload below may give the touched cell another skill, so its bubble is closed first.
    onCellTouch(nullptr);
    ui->m_changeSkillBtn->setEnabled(true);
    // The tab with all skills has no owner, so the switch stays hidden there even though it lists
    // the lord's skills.
    ui->m_changeNode->setVisible(shown && shown->owner == SkillOwner::Lord && talentPages::areTwoOffered());
    grid_->reloadData();
}

void ActiveSkillView::onChangeSkillBtnClick() {
    const LordInfo lord = SkillController::getGeneralInfo();
    // The two pages are 0 and 1, so this turns 0 into 1 and 1 into 0.
    const int other = 1 - lord.curMapIdx();
    // The uuid and the page number are captured by value, because lord is gone once this method
    // returns.
    talentPages::askToUse(this, other, [this, uuid = lord.uuid(), other] {
        // Off until the page is in use, or a tab is chosen.
        ui->m_changeSkillBtn->setEnabled(false);
        std::make_shared<GeneralSkillSwitchCommand>(uuid, other)->use();
    });
}

/// The bubble is there for as long as a finger rests on a skill.
void ActiveSkillView::onCellTouch(const ActiveSkillCell* cell) {
    ui->m_desNode->setVisible(cell != nullptr);
    if (!cell) return;
    // The text comes first: placeBubble reads the height of the background, which describe sets.
    describe(cell->id());
    placeBubble(*cell);
}

// Builds the bubble from up to three lines: name, state and description. A skill of unknown state
// gets none, and the bubble is then empty at its lowest height.
void ActiveSkillView::describe(const std::string& id) {
    constexpr Color3 kActive{255, 225, 58}, kResting{58, 216, 255};
    constexpr float kFont = 16, kWidth = 330, kBubble = 360, kLowest = 150;
    const activeSkills::Status status = activeSkills::statusOf(id);
    struct Line {
        std::string text;
        Color3 color;
    };
    std::vector<Line> lines;
    if (status.state != activeSkills::State::Unknown) {
        lines.push_back({activeSkills::nameOf(id), {229, 198, 148}});
        // Resting is asked first, so a lasting skill that rests shows the resting line.
        if (status.state == activeSkills::State::Resting) lines.push_back({getLang("146323"), kResting});
        else if (status.state == activeSkills::State::Active || status.isLasting())
            lines.push_back({getLang("169629"), kActive});
        lines.push_back({activeSkills::descriptionOf(id), {152, 114, 56}});
    }

    ui->m_labelNode->removeAllChildren();
    float y = 0;
    for (const Line& line : lines) {
        const auto label = Label::create(line.text, kFont);
        // The width is fixed and the height is left open, so long text wraps. This has to come
        // before the height is read below.
        label->setDimensions({kWidth, 0});
        label->setColor(line.color);
        label->setAnchorPoint(0.5f, 1);
        // Each label hangs by its top edge from the bottom of the one before. Heights of 20, 20
        // and 60 put them at 0, -20 and -40 and make y 100.
        label->setPosition(0, -y);
        y += label->getContentSize().height;
        ui->m_labelNode->addChild(label);
    }
    // Raises the block by half its height to centre it: 50 for a height of 100, while the
    // background keeps its minimum of 150.
    ui->m_labelNode->setPosition(0, y / 2);
    ui->m_desBg->setContentSize({kBubble, std::max(y, kLowest)});
}

/// Above a skill of the middle column, beside the others.
void ActiveSkillView::placeBubble(const ActiveSkillCell& cell) {
    constexpr float kMiddle = 20, kLeft = 165, kRight = 340, kAbove = 50;
    // Goes by way of world coordinates, as the picture sits deep inside a grid that may have
    // scrolled.
    const Vec2 at = ui->m_listNode->convertToNodeSpace(cell.picNode()->convertToWorldSpace({}));
    const float half = ui->m_listNode->getContentSize().width / 2;
    // In a list 504 wide, half is 252: a picture beyond 272 puts the bubble at 165, one before 232
    // puts it at 340. Between them it is centred, and with a height of 150 it sits 75 + 50 = 125
    // above the picture's origin.
    if (at.x > half + kMiddle) ui->m_desNode->setPosition(kLeft, at.y);
    else if (at.x < half - kMiddle) ui->m_desNode->setPosition(kRight, at.y);
    else ui->m_desNode->setPosition(half, at.y + ui->m_desBg->getContentSize().height / 2 + kAbove);
}

}  // namespace
