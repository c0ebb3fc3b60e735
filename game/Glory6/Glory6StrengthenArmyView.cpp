// A kind of the new army: its values, and its four skills with the way to their strengthening.
#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "Glory6StrengthenArmyView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/StrengthenCommands.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/DayEnd.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Shows one kind of soldier with its picture, eight values and four skill slots, and opens the
// strengthening dialog of the slot that is touched. create() checks the kind, loads the sprites,
// builds the ui and stores the ids before initUI() draws what stays the same. refreshView() writes
// the levels and arrows, first from initUI() and then after kSkillsChanged. The view keeps no
// levels itself: it asks glory() for them by the ids in m_origonSkillTbl. Entry i of that list
// belongs to slot i of slots().
class Glory6StrengthenArmyView : public PopupBaseView {
public:
    static std::shared_ptr<Glory6StrengthenArmyView> create(const std::string& armyId, const Array& origonSkillTbl);

    void refreshView();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override {}

    std::shared_ptr<Glory6StrengthenArmyView_ui> ui;

private:
    void initUI();
    void addProperties(const ArmyInfo& army);

    // The ui nodes of a single skill: what is touched, where the picture hangs, the caption and
    // the arrow. These are plain pointers into ui, gathered anew by each slots() call, so they own
    // nothing.
    struct Slot {
        Node* area;
        Node* picture;
        Label* text;
        Sprite* arrow;
    };
    std::array<Slot, 4> slots() const;

    std::string m_armyId;
    // Has exactly as many entries as there are slots once create() has run, so a slot's index
    // always fits.
    std::vector<std::string> m_origonSkillTbl;
};

namespace {

const ScreenRows screens{
    {"Glory6StrengthenArmyView",
     creates<&Glory6StrengthenArmyView::create>,
     {"107010", Array{"8011100", "8012100", "8013100", "8014100"}},
     Shown::Full},
};

/// The picture of a kind of soldier or of a skill.
std::shared_ptr<Sprite> addPicture(Node* to, const std::string& id, float scale) {
    // Null when the sprite can't be made, so a caller that wants to change the picture has to test
    // the result first.
    auto picture = CCLoadSprite::createSprite(fieldOf(id, "icon") + ".png");
    if (!picture) return nullptr;
    picture->setScale(scale);
    to->addChild(picture);
    return picture;
}

/// Up, back down, and a rest; twice.
ActionPtr nod(Vec2 rest) {
    // The moves go to absolute points, so the node ends exactly at rest. One round takes three
    // steps of 0.2 s, both rounds together 1.2 s.
    constexpr float kStep = 0.2F, kHeight = 8;
    return actions::repeat(actions::sequence({actions::moveTo(kStep, rest + Vec2{0, kHeight}),
                                              actions::moveTo(kStep, rest), actions::delay(kStep)}),
                           2);
}

}  // namespace

std::shared_ptr<Glory6StrengthenArmyView> Glory6StrengthenArmyView::create(const std::string& armyId,
                                                                           const Array& origonSkillTbl) {
    // An unknown kind is turned away before any sheet is loaded; initUI() later reads
    // ArmyInfo::byId() without testing it again.
    if (!ArmyInfo::byId(armyId)) return nullptr;
    auto view = std::make_shared<Glory6StrengthenArmyView>();
    for (const int sheets : {513, 203, 202, 201, 8, 310, 200, 518}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    CCLoadSprite::loadDynamicResourceByName("goods");
    if (!Glory6StrengthenArmyView_ui::create(*view)) return nullptr;
    view->m_armyId = armyId;
    for (const Value& id : origonSkillTbl) view->m_origonSkillTbl.push_back(id.text());
    // Three ids get an empty fourth, and a fifth would be cut off. slots() reads the ui, so this
    // has to come after the ui was created.
    view->m_origonSkillTbl.resize(view->slots().size());
    view->initUI();
    return view;
}

std::array<Glory6StrengthenArmyView::Slot, 4> Glory6StrengthenArmyView::slots() const {
    return {Slot{ui->spr_skillBg1, ui->node_skillSpr1, ui->txt_armySkill1, ui->spr_jiantou1},
            Slot{ui->spr_skillBg2, ui->node_skillSpr2, ui->txt_armySkill2, ui->spr_jiantou2},
            Slot{ui->spr_skillBg3, ui->node_skillSpr3, ui->txt_armySkill3, ui->spr_jiantou3},
            Slot{ui->spr_skillBg4, ui->node_skillSpr4, ui->txt_armySkill4, ui->spr_jiantou4}};
}

void Glory6StrengthenArmyView::initUI() {
    constexpr float kSkill = 1.2F, kNewArmy = 0.8F;
    const bool isNew = fieldOf(m_armyId, "new_arms") == "1";
    ui->m_soldierBg->setVisible(!isNew);
    // Anchored at the middle of its lower edge, so pictures of different heights stand on the same
    // line.
    if (const auto army = addPicture(ui->node_armySpr, m_armyId, isNew ? kNewArmy : 1)) army->setAnchorPoint(0.5F, 0);
    ui->txt_armyName->setString(getLang(fieldOf(m_armyId, "name")));
    const auto all = slots();
    for (std::size_t i = 0; i < all.size(); ++i) addPicture(all[i].picture, m_origonSkillTbl[i], kSkill);
    addProperties(ArmyInfo::byId(m_armyId));
    refreshView();
}

void Glory6StrengthenArmyView::addProperties(const ArmyInfo& army) {
    constexpr float kFontSize = 18, kLine = 26, kSecondColumn = 310;
    // Each pair is a language key and its finished text, and the order here is the order on the
    // screen. The load is rounded down. The range is divided by 10 but shown as at least 1: a
    // range of 5 would be 0.5 and becomes 1.
    const std::pair<const char*, std::string> lines[] = {{"105034", decimals(army.power(), 1)},
                                                         {"103600", CC_ITOA(army.attack())},
                                                         {"103601", CC_ITOA(army.defence())},
                                                         {"103605", CC_ITOA(army.health())},
                                                         {"103602", CC_ITOA(army.speed())},
                                                         {"103604", CC_ITOA(std::floor(ArmyController::getLoad(army)))},
                                                         {"103603", CC_ITOA(std::max(1.0, army.range() / 10))},
                                                         {"103606", decimals(army.upkeep(), 2)}};
    for (std::size_t i = 0; i < std::size(lines); ++i) {
        auto label = Label::create(getLang(lines[i].first) + ":" + lines[i].second, kFontSize);
        label->setAnchorPoint(0, 1);
        // Fills two columns row by row: entry 5 is odd and goes to x = 310, and 5 / 2 = 2 puts it
        // at y = -52.
        label->setPosition(i % 2 == 0 ? 0 : kSecondColumn, -kLine * static_cast<float>(i / 2));
        ui->node_armyPropertyList->addChild(std::move(label));
    }
}

void Glory6StrengthenArmyView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("5000030"));
    // initUI() has already drawn the skills once; this catches what changes while the screen is
    // open. Nothing is taken from the notification, since refreshView() reads glory() again.
    CCSafeNotificationCenter::observe(this, kSkillsChanged, [this] { refreshView(); });
    // Each strengthening of a day makes the next one dearer.
    followDay(this, [] { std::make_shared<Glory6StrengthenInfoCmd>()->send(); });
}

void Glory6StrengthenArmyView::refreshView() {
    const auto all = slots();
    for (std::size_t i = 0; i < all.size(); ++i) {
        const StrengthenedSkill* skill = glory().skill(m_origonSkillTbl[i]);
        // A skill without a record is written as level 0, and its arrow stays hidden.
        const int level = skill ? skill->level : 0;
        all[i].text->setString("Lv." + std::to_string(level) + " " + getLang(fieldOf(m_origonSkillTbl[i], "name")));
        Sprite* arrow = all[i].arrow;
        arrow->setVisible(skill && glory().getStrenType(level) == StrenType::normal);
        // An arrow still in motion gets no second nod: its position would then be somewhere above
        // its rest, and the new nod would take that for the rest and leave it there.
        if (arrow->getNumberOfRunningActions() == 0 && arrow->isVisible()) arrow->runAction(nod(arrow->getPosition()));
    }
}

bool Glory6StrengthenArmyView::onTouchBegan(float x, float y) {
    const auto all = slots();
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (!isTouchInside(all[i].area, x, y)) continue;
        // The dialog opens on the touch itself, so onTouchEnded() has nothing to do. The loop
        // stops at the first area hit, so one touch opens one dialog at most.
        openDialog("Glory6StrengthenPopupView", {m_armyId, m_origonSkillTbl[i]});
        break;
    }
    return true;
}
