// One building and the heroes who could guard it: what it gives now, and what the chosen hero adds.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "GarrisonBuffCell_ui.h"
#include "GarrisonView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroHeadPortrait.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/GuideController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

namespace {

/// A line of the building's effects.
struct GarrisonBuff {
    // `line` and `value` stay as showBuffs() set them. select() rewrites `bonus`, and
    // updateButton() rewrites `bonusColor`.
    HeroGarrisonInfo::Line line;
    std::string value, bonus;
    Color3 nameColor, bonusColor;
};

constexpr Color3 kGold{234, 211, 148}, kPale{182, 209, 234};
constexpr Color3 kGrey{115, 115, 115}, kGreen{53, 195, 46}, kAmber{226, 178, 133};

// Sign "1" gives a plus, "2" a minus, anything else none; percent "1" adds the percent sign. A
// value of 5 with both set to "1" is shown with "+" before and "%" after it.
std::string textOf(const HeroGarrisonInfo::Line& line, double value) {
    const std::string sign = line.sign == "1" ? "+" : line.sign == "2" ? "-" : "";
    return sign + CC_ITOA_1(value) + (line.percent == "1" ? "%" : "");
}

bool isMarked(const HeroGarrisonInfo::Line& line, const std::string& marked) {
    const auto effects = splitString(line.show, ";");
    return std::any_of(effects.begin(), effects.end(), [&](const std::string& effect) {
        // Empty parts are skipped, because an empty string is found in any text and would mark the
        // line.
        return !effect.empty() && marked.find(effect) != marked.npos;
    });
}

/// The building's type. Some openers name the building itself, others only its uuid.
std::string typeOf(const Dictionary& opened) {
    constexpr std::size_t kDigitsOfType = 6;
    const FunBuildInfo building = FunBuildController::getFunBuildInfoByUuid(opened.text("uuid"));
    return (building ? std::to_string(building.itemId()) : opened.text("buildId")).substr(0, kDigitsOfType);
}

}  // namespace

class GarrisonBuffCell : public TableViewCell {
public:
    void refreshCell(const GarrisonBuff& buff) const {
        ui->m_nameLabel->setString(getLang(buff.line.dialog));
        ui->m_nameLabel->setColor(buff.nameColor);
        ui->m_valueLabel->setString(buff.value);
        ui->m_bonusLabel->setString(buff.bonus);
        ui->m_bonusLabel->setColor(buff.bonusColor);
    }

    std::shared_ptr<GarrisonBuffCell_ui> ui;
};

// create() fills the effects and the row of heroes. Choosing a hero runs select(), which computes
// his bonuses and lets updateButton() decide what the button may do. A click sends an order, and
// its answer comes back as kGuardsChanged, after which heads and button are brought up to date.
class HeroGarrisonView : public PopupBaseView {
public:
    /// `opened` holds "buildId" or "uuid" of the building, and "garrisonState": false forbids any change.
    static std::shared_ptr<HeroGarrisonView> create(const Dictionary& opened);

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    Node* getGuideNode(std::string_view key) override;

    void onGarrisonClick();
    void onTipBtnClick() { LuaController::showFAQ("45247"); }

    std::shared_ptr<GarrisonView_ui> ui;

private:
    void addGround();
    void showBuffs(const std::string& type);
    void showHeroes();
    void select(const std::string& heroId);
    void updateButton();

    // heroId_ stays empty until a hero is chosen.
    std::string uuid_, heroId_;
    bool isAllowed_ = true;
    std::vector<GarrisonBuff> buffs_;
    // Not owned: the row of heads lives as a child of m_heroListNode. It is set in showHeroes(),
    // before onEnter() can use it.
    HeroListNode* heads_ = nullptr;
};

namespace {

const Dictionary kSample{{"buildId", "400000"}, {"uuid", "b400000000"}, {"garrisonState", true}};
const ScreenRows screens{{"HeroGarrisonView", creates<&HeroGarrisonView::create>, {kSample}, Shown::Full}};

}  // namespace

std::shared_ptr<HeroGarrisonView> HeroGarrisonView::create(const Dictionary& opened) {
    constexpr char kGuide[] = "3494100";
    auto view = std::make_shared<HeroGarrisonView>();
    if (!GarrisonView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->addGround();
    // The order matters from here: showHeroes() needs uuid_ to put the guard first, and it ends in
    // updateButton(), which recolours the lines that showBuffs() has made.
    view->uuid_ = opened.text("uuid");
    view->isAllowed_ = !(opened["garrisonState"] == Value(false));
    view->showBuffs(typeOf(opened));
    view->showHeroes();
    GuideController::triggerWhenDue(kGuide);
    view->setModelLayerOpacity(0);
    return view;
}

// Adds the backdrop in code, behind the other children by its order of -1. If the picture is
// missing, the page simply goes without it.
void HeroGarrisonView::addGround() {
    constexpr float kScale = 6.0f / 960;
    const auto arc = CCLoadSprite::createSprite("arcdlg.png");
    if (!arc) return;
    const Size page = ui->nodeccb->getContentSize();
    arc->setRotation(90);
    // The scale grows with the page: 6 at a height of 960, 8 at 1280.
    arc->setScale(kScale * page.height);
    arc->setPosition(page.width / 2, page.height / 2);
    ui->nodeccb->addChild(arc, -1);
}

void HeroGarrisonView::showBuffs(const std::string& type) {
    const HeroGarrisonInfo info = HeroManager::getBuildGarrisonInfo(type);
    // A building without a title of its own keeps the text of the layout.
    if (const std::string title = getLang(info.row.text("title")); !title.empty()) ui->m_buffTitle1->setString(title);
    const std::string marked = info.row.text("spe_show");
    // The value is what the player's effects give at this moment. The bonus stays empty and grey
    // until a hero is chosen.
    for (const HeroGarrisonInfo::Line& line : info.lines)
        buffs_.push_back({line, textOf(line, HeroManager::getMyEffectValue(line.show)), "",
                          isMarked(line, marked) ? kPale : kGold, kGrey});
    ui->setTableViewDataSource<GarrisonBuffCell>(ui->m_buffListNode, buffs_);
    // A list that fits stays where it is.
    ui->m_buffListNode->setBounceable(ui->m_buffListNode->getScrollSize().height >
                                      ui->m_buffListNode->getViewSize().height);
}

// Offers owned heroes who are free or on guard. Guards of other buildings are listed too, but
// updateButton() keeps the button off for them.
void HeroGarrisonView::showHeroes() {
    std::vector<std::string> heroIds;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        if (hero->isObtain() && (hero->state == HeroState::Free || hero->state == HeroState::Garrison))
            heroIds.push_back(id);
    }
    std::sort(heroIds.begin(), heroIds.end(), [](const std::string& one, const std::string& other) {
        // Ids are compared as numbers, since as text "10" would come before "9".
        return Value(one).number() < Value(other).number();
    });
    const auto heads = HeroListNode::create(
        ui->m_heroListNode->getContentSize().height, [this](const std::string& id) { select(id); }, heroIds);
    heads_ = heads.get();
    ui->m_heroListNode->addChild(heads);
    heads_->setGarrisonHeroFirst(uuid_);
    // No hero is chosen yet, so this normally disables the button and leaves the bonuses grey.
    updateButton();
}

/// Also an order of an earlier visit may be answered now.
void HeroGarrisonView::onEnter() {
    CCSafeNotificationCenter::observe(this, kGuardsChanged, [this] {
        // The chosen hero stays chosen, so the button changes from placing him to calling him
        // back, or the other way round.
        heads_->updateList();
        updateButton();
    });
}

// Works out what the hero adds to each line. A line may cover several effects: "101;102" with
// bonuses of 2 and 3 shows 5. The new texts reach the list through updateButton().
void HeroGarrisonView::select(const std::string& heroId) {
    heroId_ = heroId;
    for (GarrisonBuff& buff : buffs_) {
        double bonus = 0;
        for (const std::string& effect : splitString(buff.line.show, ";"))
            bonus += heroes().updateHeroEffectList(heroId, Value(effect).integer());
        buff.bonus = textOf(buff.line, bonus);
    }
    updateButton();
}

// Button and colours follow from two states that exclude each other: free to guard, or guarding
// this very building. A hero who guards elsewhere, may not guard, or isn't chosen is in neither,
// so the button is disabled and his bonuses are grey.
void HeroGarrisonView::updateButton() {
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    const bool canGuard = hero && hero->fieldNumber("garrison") == 1;
    const bool isFree = canGuard && hero->state == HeroState::Free;
    const bool isHere = canGuard && hero->state == HeroState::Garrison && hero->buildUuid == uuid_;
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnGarrison, getLang(isHere ? "111906" : "169616"));
    ui->m_btnGarrison->setEnabled(isFree || isHere);
    for (GarrisonBuff& buff : buffs_) buff.bonusColor = isFree ? kGreen : isHere ? kAmber : kGrey;
    // Hands the lines over again, as both the colours set here and the bonuses set by select() are
    // changed only in buffs_ until then.
    ui->updateTableViewDataSource<GarrisonBuffCell>(ui->m_buffListNode, buffs_);
}

// If changes are forbidden the player is told so, whichever hero is chosen. Otherwise the hero's
// present state picks the order: a free one is placed, a guard is called back, and any other state
// sends nothing.
void HeroGarrisonView::onGarrisonClick() {
    if (!isAllowed_) {
        YesNoDialog::show(getLang("169698"));
        return;
    }
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    if (!hero) return;
    // The host shows the guard on his building, also when this page has closed meanwhile.
    const auto done = [] { CCSafeNotificationCenter::postNotification(kGuardsChanged); };
    const int id = Value(heroId_).integer();
    if (hero->state == HeroState::Free) heroes().heroGarrison(id, uuid_, done);
    else if (hero->state == HeroState::Garrison) heroes().cancleGarrison(id, uuid_, done);
}

// Gives the guide the node behind one of two keys, and null for other keys, in which case no
// callback is set.
Node* HeroGarrisonView::getGuideNode(std::string_view key) {
    Node* node = key == "LUA_HG_eff1" ? ui->m_buffNode1 : key == "LUA_HG_eff2" ? ui->m_buffNode2 : nullptr;
    if (node)
        GuideController::setCallback(
            [key = std::string(key)] { CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, key); });
    return node;
}
