// The cave's page on which a dragon is fed and rises in level.
#include "DragonInfo_New_ui.h"

#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "DragonInfoCell_New_ui.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonLevel.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CLuckdayController.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"
#include "host/ZKHyperlinkText.h"

namespace {

// Names the page in the screen table at the end and is also handed to the dialog that a cell
// opens; one constant keeps the two alike.
constexpr char kName[] = "DragonInfo_New";
constexpr Color3 kEnough{0, 215, 0}, kLacking{215, 0, 0}, kCaption{233, 194, 126}, kBar{0, 220, 255};

// `row` is a table id, here mostly the dragon's item id, which stands for its present level and
// changes when it rises.
double number(const std::string& row, const char* name) { return tonumber(fieldOf(row, name)); }

// Plays an effect once: the particle takes itself away when it finishes, so repeated feeding
// doesn't pile up nodes. The cast gives null for anything that isn't a Particle, and such a node
// stays until its parent is emptied.
void addEffect(Node& parent, const std::string& name, Vec2 place) {
    const NodePtr effect = addParticle(parent, name, place);
    if (const auto particle = std::dynamic_pointer_cast<Particle>(effect)) particle->setAutoRemoveOnFinish(true);
}

/// An item, or without an id the dragon's experience.
struct Cost {
    // The uuid and not the object, so that a cell looks up the present state each time it is
    // filled.
    std::string dragon;
    DragonLevelItem item;
    // What the held amount is compared with. For an item it repeats `item.needed`; for experience
    // it is the `exp` of the level's row.
    double needed = 0;
};

// One row of the cost list. It keeps the last Cost because the get button is pressed later and
// brings no item id of its own.
class DragonInfoCell_New : public Layer {
public:
    void refreshCell(const Cost& cost);
    void onClickGet() { openDialog("ItemGetMethodView", {cost_.item.id, Value(), kName}); }

    std::shared_ptr<DragonInfoCell_New_ui> ui;

private:
    Cost cost_;
};

// Sets each visible part in both directions, so the same cell can be filled again with another
// cost and shows nothing of the one before. If the dragon can't be found, the cell stays as it
// was.
void DragonInfoCell_New::refreshCell(const Cost& cost) {
    constexpr float kIcon = 44, kGap = 10;
    cost_ = cost;
    const DragonObject dragon = DragonController::getDragonInfoByUuid(cost.dragon);
    if (!dragon) return;
    const std::string& id = cost.item.id;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
    // The empty id is the mark of the experience row; from here on it decides where the held
    // amount, the icon and the name come from.
    const bool isItem = !id.empty();
    const double held = isItem ? tool.getCNT() : dragon.getExp();
    const bool isEnough = held >= cost.needed;
    // Only an item that runs short can be fetched: with 3 held of 5 the button shows, with 5 of 5
    // it doesn't.
    ui->m_getBtn->setVisible(isItem && tool && !isEnough);
    // Set both ways, so a cell hidden for an item without tool data comes back when it is filled
    // with another cost.
    setVisible(!isItem || tool);
    if (!isVisible()) return;
    ui->m_picNode->removeAllChildren();
    if (isItem) {
        CCCommonUtilsForLua::createGoodsIcon(id, ui->m_picNode, {kIcon, kIcon});
    } else if (const auto picture = CCLoadSprite::createSprite("icon_exp.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kIcon, true);
        picture->setPosition(kIcon / 2, kIcon / 2);
        ui->m_picNode->addChild(picture);
    }
    ui->m_nameLabel->setString(isItem ? tool.getName() : "EXP");
    ui->m_nameLabel->setColor(isEnough ? kCaption : kLacking);
    ui->m_valueLabel->setString(CC_ITOA_K(held));
    ui->m_valueLabel->setColor(isEnough ? kEnough : kLacking);

    // The reduction is a percentage and touches items only; the experience needed is shown in full
    // whatever the effect.
    const double less = CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::LevelUpItems);
    const bool isReduced = isItem && less > 0;
    ui->m_needValueLabel->setString("/" + CC_ITOA_K(isReduced ? cost.item.count : cost.needed));
    // The new price stands below the old one.
    const float line = ui->m_nameLabel->getPositionY() + (isReduced ? 10 : 0);
    ui->m_valueLabel->setPositionY(line);
    ui->m_needValueLabel->setPositionY(line);
    ui->m_reductRate->setPositionY(line);
    // The label itself carries `item.count`; `item.needed`, which decides whether there is enough,
    // goes below it when the price is reduced.
    setLabelReduce(ui->m_needValueLabel, isReduced ? Reduced::Below : Reduced::None, cost.item.needed, isEnough);
    ui->m_reductRate->setVisible(isReduced);
    ui->m_reductRate->setString("-" + numberText(less) + "%");
    // Has to follow the text of the needed amount, since the place depends on how wide that label
    // has become.
    ui->m_reductRate->setPositionX(ui->m_needValueLabel->getPositionX() + ui->m_needValueLabel->getContentSize().width +
                                   kGap);

    ui->m_yesSprite->setVisible(isEnough);
    ui->m_noSprite->setVisible(!isEnough);
    // The button takes the place of the sign.
    constexpr float kBesideButton = 54;
    // Measured from the other sign, which doesn't move. Counting from its own position would push
    // this sign another 54 to the left at each refresh.
    ui->m_noSprite->setPositionX(ui->m_yesSprite->getPositionX() - (isItem ? kBesideButton : 0));
}

// Holds the dragon's uuid and asks the controller for the dragon whenever it is needed, so no old
// copy is shown. The buttons only call the controller; the page changes when a notification leads
// to refreshView or refreshUpgrade. What was last shown, the level and the share of experience, is
// kept so that a rise can be told from a first drawing and animated.
class DragonInfo_New : public Layer {
public:
    static std::shared_ptr<DragonInfo_New> create(const Dictionary& params);

    void onEnter() override;
    /// Nothing beneath reacts while the page is open.
    bool onTouchBegan(float, float) override { return true; }

    // The flag chooses the payment: false takes the resource, true in onClickGold takes gold.
    // Nothing is checked here, because refreshEatInfo disables a button whose price can't be paid.
    void onClickResource() { DragonController::addDragonExp(uuid_, false, 1); }
    void onClickGold() { DragonController::addDragonExp(uuid_, true, 1); }
    void onClickUpgrade();

    std::shared_ptr<DragonInfo_New_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    void refreshView();
    void showExperience(const DragonObject& dragon);
    void growBar(float share);
    void showAttributes(const std::string& level, const std::string& next);
    void refreshSkillInfo(const DragonObject& dragon);
    void refreshEatInfo(const DragonObject& dragon);
    void setCostInfo(const DragonObject& dragon);
    void refreshUpgrade();
    void updateLuckydayLbl();

    std::string uuid_;
    // Filled in `create`, so that opening the page doesn't count as a rise in level.
    int oldLevel_ = 0;
    /// As last shown; nothing before the first time.
    float expShare_ = -1;
    /// Where the marker of the bar starts.
    float barStart_ = 0;
};

// Gives null if the layout can't be built. The order matters: the layout comes first because
// `barStart_` is read from one of its nodes, and `uuid_` is set before dragon() is asked for the
// level.
std::shared_ptr<DragonInfo_New> DragonInfo_New::create(const Dictionary& params) {
    auto page = std::make_shared<DragonInfo_New>();
    if (!DragonInfo_New_ui::create(*page)) return nullptr;
    page->uuid_ = params.text("uuid");
    page->oldLevel_ = page->dragon().getLevel();
    page->barStart_ = page->ui->m_parBarNode->getPositionX();
    return page;
}

// Draws the page before any message arrives, since the messages only tell of later changes. The
// first message redraws everything from the controller; the second only plays the burst and leaves
// the figures alone.
void DragonInfo_New::onEnter() {
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_UPGRADE_VIEW, [this] { refreshUpgrade(); });
    scheduleInScene([this](float) { updateLuckydayLbl(); }, 1);
    // Sets the label now instead of leaving it to the first tick.
    updateLuckydayLbl();
}

// Redraws from the dragon's present state and may run at any time; without a dragon the page stays
// as it is. The parts on skills, feeding and costs concern the way to the next level, so they are
// passed over once there is none.
void DragonInfo_New::refreshView() {
    const DragonObject info = dragon();
    if (!info) return;
    ui->m_powerText->setString(getLang("164430", CC_CMDITOA(info.getPower())));
    ui->m_stateLabel->setString(info.getUseFlag() == 1 ? getLang("169629") : std::string());
    const int level = info.getLevel();
    // Has to come before `oldLevel_` is overwritten. A jump from 4 to 6 plays the effects once, an
    // unchanged level not at all.
    if (level > oldLevel_) {
        for (const char* effect : {"DragonLvUp1", "DragonLvUp2"})
            addEffect(*ui->m_levelLabel->getParent(), effect, ui->m_levelLabel->getPosition());
    }
    oldLevel_ = level;
    ui->m_levelLabel->setString("Lv." + std::to_string(level));
    showExperience(info);

    const std::string row = info.getItemId(), next = fieldOf(row, "nextLevelItemId");
    // The table marks the last level either with an empty field or with "0".
    const bool isHighest = next.empty() || next == "0";
    // An empty first argument makes showAttributes clear its nodes and write nothing.
    showAttributes(isHighest ? std::string() : row, next);
    if (isHighest) return;
    refreshSkillInfo(info);
    refreshEatInfo(info);
    setCostInfo(info);
}

// Fills the bar with the part of the level's experience already gained: 150 of 600 gives 0.25, and
// 700 of 600 is held at 1 so the bar can't outgrow its frame. A row without `exp` gives 0.
void DragonInfo_New::showExperience(const DragonObject& info) {
    const double needed = number(info.getItemId(), "exp");
    const float share = needed > 0 ? static_cast<float>(std::min(1.0, info.getExp() / needed)) : 0;
    ui->m_expTxt->setString(numberText(info.getExp()) + "/" + numberText(needed));
    // Only growth is animated. The first drawing, when `expShare_` is still -1, and a fall, as
    // when a new level asks for more, are set at once; an equal share changes nothing.
    if (share > expShare_ && expShare_ >= 0) {
        growBar(share);
    } else if (share != expShare_) {
        // A growth may still be running. Left alone it would go on to its old goal over the scale
        // set here, and the colour could stop halfway to white.
        ui->m_expProgress->stopAllActions();
        ui->m_expProgress->setColor(kBar);
        ui->m_expProgress->setScaleX(share);
        ui->m_expProgress2->setScaleX(share);
    }
    // Stored last, because growBar starts the marker from the share shown before.
    expShare_ = share;
}

// `m_expProgress` stretches to the new share while `m_expProgress2` keeps the old length and
// catches up at the end, together with two bursts. The marker travels alongside for the same time:
// from 0.25 to 0.5 it moves from 90 to 180 beyond `barStart_`.
void DragonInfo_New::growBar(float share) {
    constexpr float kSeconds = 0.4f, kFlash = 0.1f, kLength = 360;
    constexpr Color3 kWhite{255, 255, 255};
    Node& bar = *ui->m_expProgress;
    bar.stopAllActions();
    bar.runAction(actions::sequence({actions::scaleTo(kSeconds, share, 1), actions::call([this, share] {
                                         ui->m_expProgress2->setScaleX(share);
                                         ui->m_parBarNode2->removeAllChildren();
                                         addEffect(*ui->m_parBarNode2, "long_shengjibaoji1", {-10, -4});
                                         addEffect(*ui->m_parBarNode2, "long_shengjibaoji2", {10, -4});
                                     })}));
    // Two flashes of 0.2 seconds last exactly as long as the growth, and each ends on `kBar`, so
    // the bar comes to rest in its usual colour.
    bar.runAction(
        actions::repeat(actions::sequence({actions::tintTo(kFlash, kWhite), actions::tintTo(kFlash, kBar)}), 2));
    Node& marker = *ui->m_parBarNode;
    marker.stopAllActions();
    marker.removeAllChildren();
    addEffect(marker, "DragonExpUp", {});
    // Starts from the share last shown, not from wherever an interrupted move left the marker.
    marker.setPositionX(barStart_ + kLength * expShare_);
    marker.runAction(actions::moveTo(kSeconds, {barStart_ + kLength * share, marker.getPositionY()}));
}

// Writes each attribute of the row `level` with its gain in the row `next` behind it. An empty
// `level` only clears the nodes.
void DragonInfo_New::showAttributes(const std::string& level, const std::string& next) {
    struct Attribute {
        Node* node;
        const char* text;
        const char* field;
        // `percent` scales the table's value and `added` is put on top afterwards. Attack uses the
        // first, the two crit values the second, and the others keep the plain figure.
        double percent = 100;
        double added = 0;
        const char* unit = "";
    };
    const auto effect = [](int id) { return CCCommonUtilsForLua::getEffectValueByNum(id); };
    const Attribute attributes[] = {
        {ui->m_attackNode, "164433", "attack", 100 + effect(DragonEffectNum::PowerEnhance)},
        {ui->m_attackDisNode, "164434", "att_distance"},
        {ui->m_critNode, "164437", "crit_rate", 100, effect(DragonEffectNum::CritRateEnhance), "%"},
        {ui->m_critDamageNode, "164436", "crit_damage", 100, effect(DragonEffectNum::CritDamageEnhance), "%"},
        {ui->m_intimacyNode, "164448", "friendship"},
    };
    // Adds without clearing, so a node has to be emptied before it comes here or texts would lie
    // on top of each other.
    const auto show = [](Node* node, const std::string& text) {
        constexpr float kWidth = 250;
        const NodePtr label = ZKHyperlinkText::create("<s 18><c ca965dff>" + text, kWidth);
        if (!label) return;
        label->setAnchorPoint(0, 1);
        node->addChild(label);
    };
    // These two aren't in the array, so they are emptied apart, and before the return for an empty
    // level.
    for (Node* node : {ui->m_targetNode, ui->m_attackInterNode}) node->removeAllChildren();
    for (const Attribute& each : attributes) {
        each.node->removeAllChildren();
        if (level.empty()) continue;
        // With a crit_rate of 5 now, 7 next and 3 added, `value` is 8 and `more` is 2: the bonus
        // counts in both levels and cancels out in the gain. A gain of 0 or less isn't written.
        const double value = portion(number(level, each.field), each.percent) + each.added;
        const double more = portion(number(next, each.field), each.percent) + each.added - value;
        std::string text = getLang(each.text, numberText(value) + each.unit);
        if (more > 0) text += "<c 16b301ff>+" + numberText(more) + each.unit;
        show(each.node, text);
    }
    if (level.empty()) return;
    show(ui->m_targetNode,
         getLang("164438", DragonController::getFristTargetName(static_cast<int>(number(next, "first_target")))));
    show(ui->m_attackInterNode, getLang("164435", fieldOf(next, "att_interval")));
}

// Shows the skill that the dragon will unlock next: the one with the lowest unlock level still
// above its own.
void DragonInfo_New::refreshSkillInfo(const DragonObject& info) {
    DragonSkillObject nearest;
    int unlock = 0;
    for (const std::string& uuid : splitString(info.getSkill(), "|")) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
        if (!skill) continue;
        const int level = DragonController::getDragonSkillUnlockLevel(uuid_, skill.getIndex());
        // At level 12 with unlock levels 10, 20 and 15, the first is already reached, the second
        // is taken and the third replaces it. `unlock` means nothing until `nearest` is set, hence
        // the test for it first. On a tie the earlier skill stays.
        if (level <= info.getLevel() || (nearest && level >= unlock)) continue;
        nearest = skill;
        unlock = level;
    }
    ui->m_skillNode->setVisible(static_cast<bool>(nearest));
    ui->m_skillAllTIps->setString(nearest ? std::string() : getLang("164604"));
    if (!nearest) return;

    constexpr float kWidth = 500, kIcon = 90;
    const std::string id = nearest.getItemId(), name = CCCommonUtilsForLua::getNameById(id);
    // At least 1, since the loop keeps only levels above the dragon's. One level left has a text
    // of its own that takes no number.
    const int left = unlock - info.getLevel();
    ui->m_skillName->setString(left == 1 ? getLang("164449", name) : getLang("164479", name, left));
    ui->m_skillDescNode->removeAllChildren();
    const std::string value = "+" + numberText(DragonController::getDragonSkillDescValue(id, nearest.getLevel()));
    if (const NodePtr text =
            ZKHyperlinkText::create("<s 18><c ca965dff>" + getLang(fieldOf(id, "desc"), value), kWidth)) {
        text->setAnchorPoint(0, 1);
        ui->m_skillDescNode->addChild(text);
    }
    ui->m_skillPicNode->removeAllChildren();
    addDragonSkillPicture(*ui->m_skillPicNode, id, kIcon);
}

// Prepares both ways of feeding, with a resource and with gold, from the level's row. The
// resource's price is written as "type;amount"; anything that doesn't split into two parts counts
// as wood at a price of 0.
void DragonInfo_New::refreshEatInfo(const DragonObject& info) {
    const std::string level = info.getItemId();
    const auto price = splitString(fieldOf(level, "exp_resource"), ";");
    const int type = price.size() == 2 ? Value(price[0]).integer() : WorldResourceType::Wood;
    const double cost = price.size() == 2 ? tonumber(price[1]) : 0, gold = number(level, "exp_gold");
    const ResourceInfo stock = GlobalData::resourceInfo();
    // Of a type other than these four the player counts as holding 0, so a price above 0 keeps the
    // button disabled.
    const double held = type == WorldResourceType::Wood    ? stock.totalWood()
                        : type == WorldResourceType::Stone ? stock.totalStone()
                        : type == WorldResourceType::Iron  ? stock.totalIron()
                        : type == WorldResourceType::Food  ? stock.totalFood()
                                                           : 0;
    constexpr float kIcon = 50;
    ui->m_resPicNode->removeAllChildren();
    addPicture(*ui->m_resPicNode, CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(type)), kIcon);

    const std::string meal = "+" + CC_ITOA_K(number(level, "exp_once")) + " EXP";
    // Once the level's experience is reached, both buttons are disabled and both tips say so,
    // however much the player holds.
    const bool isFull = info.getExp() >= number(level, "exp");
    constexpr float kAboveTip = 56;
    // One rule for both payments. Asked 500 with 300 held, the tip tells what is held and the
    // button is off; with 500 held there is no tip and the button works.
    const auto offer = [&](Label* label, Button* button, Label* tip, double asked, double has) {
        label->setString(getLang("139095", CC_ITOA_K(asked)));
        CCCommonUtilsForLua::setButtonTitle(button, meal);
        const bool hasTip = isFull || asked > has;
        tip->setString(isFull ? getLang("139098") : hasTip ? getLang("139096", CC_ITOA_K(has)) : std::string());
        // Without a tip below it the label stands in the middle.
        label->setPositionY(hasTip ? kAboveTip : label->getParent()->getContentSize().height / 2);
        button->setEnabled(!isFull && asked <= has);
    };
    offer(ui->m_resLabel, ui->m_resBtn, ui->m_resTipLabel, cost, held);
    offer(ui->m_goldLabel, ui->m_goldBtn, ui->m_goldTipLabel, gold,
          static_cast<double>(GlobalData::playerInfo().gold()));
}

// Lists the items first and the experience last, the latter as a Cost with an empty item. The
// items come from the same dragonLevelItems that onClickUpgrade checks, so the list and the button
// agree. The vector is moved into the data source and is of no use here afterwards.
void DragonInfo_New::setCostInfo(const DragonObject& info) {
    std::vector<Cost> costs;
    for (const DragonLevelItem& item : dragonLevelItems(info.getItemId()))
        costs.push_back({uuid_, item, static_cast<double>(item.needed)});
    costs.push_back({uuid_, {}, number(info.getItemId(), "exp")});
    ui->setTableViewDataSource<DragonInfoCell_New>(ui->m_pNode22, std::move(costs));
}

// Experience is checked before the items, so a player who lacks both sees only the first hint. The
// burst isn't started here but waits for MSG_DRAGON_UPGRADE_VIEW.
void DragonInfo_New::onClickUpgrade() {
    const DragonObject info = dragon();
    if (!info) return;
    if (info.getExp() < number(info.getItemId(), "exp")) CCCommonUtilsForLua::flyHint(getLang("164456"));
    else if (!holdsAll(dragonLevelItems(info.getItemId()))) CCCommonUtilsForLua::flyHint(getLang("164457"));
    else DragonController::upgradeDragon(uuid_);
}

// Uses the same node as the end of growBar, and both empty it first, so the later of the two cuts
// off what the earlier still plays.
void DragonInfo_New::refreshUpgrade() {
    Node& burst = *ui->m_parBarNode2;
    burst.removeAllChildren();
    const std::pair<const char*, Vec2> effects[] = {{"long_shengji1", {-180, 0}}, {"long_shengji2", {0, 10}},
                                                    {"long_shengji3", {180, 0}},  {"long_shengji4", {0, -10}},
                                                    {"shengjifx1", {-180, 0}},    {"shengjifx2", {-180, 0}},
                                                    {"shengjifx3", {-180, 0}},    {"shengjifx4", {-180, 0}}};
    for (const auto& [name, place] : effects) addEffect(burst, name, place);
}

// Runs each second, so the label appears and goes while the page is open. The text is asked for
// only when it will be seen.
void DragonInfo_New::updateLuckydayLbl() {
    constexpr int kDragonLevelUp = 10;
    const bool isLucky = CLuckdayController::checkLuckyDayType(kDragonLevelUp);
    ui->m_luckyDayReduceLbl->setVisible(isLucky);
    if (isLucky) ui->m_luckyDayReduceLbl->setString(CLuckdayController::getLuckyDayEffectDialog());
}

// Ties the name to `create`, which reads only `uuid` from the parameters.
const ScreenRows screens{
    {kName,
     creates<&DragonInfo_New::create>,
     {Dictionary{{"uuid", "dragon1"}}},
     Shown::Dialog,
     "m_goldBtn: each press feeds"},
};

}  // namespace
