// Strengthens a skill of the new army: its experience grows with each time, and fills levels.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "Glory6StrengthenPopupView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/StrengthenCommands.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/ToolController.h"
#include "host/ZKHyperlinkText.h"

// Shows one skill's level, experience, price and effects, and sends the command that strengthens
// it. refreshData() reads the record from glory() on entering and again after kStrengthened or
// kSkillsArrived; without a record it leaves the drawing to showUntrained() and disables the
// button. New levels and shares go to riseTo() and startProgress(), which only set the goal, while
// the scheduled onEnterFrame() moves the bar towards it. A click first brings a running bar
// forward and then sends the command if the level may still rise.
class Glory6StrengthenPopupView : public PanelPopup {
public:
    static std::shared_ptr<Glory6StrengthenPopupView> create(const std::string& armyId,
                                                             const std::string& origonSkillId);

    void refreshData();
    void onClickSrenth();
    void onClickAddResource();

    void onEnter() override;

    std::shared_ptr<Glory6StrengthenPopupView_ui> ui;

private:
    /// Nothing before the server has named the skill.
    const StrengthenedSkill* skill() const { return glory().skill(m_origonSkillId); }
    void initUI();
    void showUntrained();
    void showStock(int cost);
    void showEffects();

    // The bar runs to its end for a new level, and on from its start.
    void riseTo(int level);
    void startProgress(double target);
    void onEnterFrame();
    void drawBar(double share);

    std::string m_origonSkillId;
    // The level the bar is being drawn for, m_preLevel, and the one it is to reach. While they
    // differ the bar first runs to its end. A rise of several levels is still one run, because
    // m_preLevel is then set straight to m_nowLevel.
    int m_nowLevel = 0, m_preLevel = 0;
    // The goal of the bar and the share reached so far, where 1 is full. Both begin at 0, so the
    // bar runs up from empty when the dialog opens. m_preScaleX may pass 1 on the way to a new
    // level.
    double m_nowScaleX = 0, m_preScaleX = 0;
    bool m_isProgressing = false;
};

namespace {

const ScreenRows screens{
    {"Glory6StrengthenPopupView", creates<&Glory6StrengthenPopupView::create>, {"107010", "8011100"}},
};

constexpr double kFull = 1;

std::string rowOf(const StrengthenedSkill& skill) {
    // A record at level 0 has an empty nowSkillId; the skill's first id then names the row.
    return skill.nowSkillId.empty() ? skill.origonSkillId : skill.nowSkillId;
}
double number(const std::string& row, std::string_view field) { return Value(fieldOf(row, field)).number(); }

/// What a level of a skill does, a line each.
std::vector<std::string> effectsOf(const std::string& row) {
    std::vector<std::string> lines;
    const auto texts = CCCommonUtilsForLua::splitString(fieldOf(row, "desc"), "|");
    const auto groups = CCCommonUtilsForLua::splitString(fieldOf(row, "num"), "|");
    // Text i belongs to number group i, and whatever one list has beyond the other is ignored.
    for (std::size_t i = 0; i < std::min(texts.size(), groups.size()); ++i) {
        const auto numbers = CCCommonUtilsForLua::splitString(groups[i], ";");
        // A leading 0 means no line: "5;2|0" gives one line with 5 and 2, and none for the second
        // text.
        if (Value(numbers[0]).number() == 0) continue;
        // A group of more than three numbers gives an empty line, which still takes its place in
        // the list.
        lines.push_back(numbers.size() == 1   ? getLang(texts[i], numbers[0])
                        : numbers.size() == 2 ? getLang(texts[i], numbers[0], numbers[1])
                        : numbers.size() == 3 ? getLang(texts[i], numbers[0], numbers[1], numbers[2])
                                              : "");
    }
    return lines;
}

void fill(ScrollView& list, const std::vector<std::string>& lines) {
    constexpr float kFontSize = 18, kApart = 20, kMargin = 5;
    Node& content = *list.getContainer();
    content.removeAllChildren();
    const Size view = list.getViewSize();
    float height = 0;
    for (const std::string& line : lines) {
        auto label = Label::create(line, kFontSize);
        // The width is fixed and the height left open, so the text wraps. This has to come before
        // the height is measured below.
        label->setDimensions({view.width - kMargin, 0});
        label->setAlignment(HAlign::Left);
        label->setAnchorPoint(0, 1);
        // Placed downwards from 0 for now, since the full height is known only after the last
        // line.
        label->setPosition(0, -height);
        height += label->getContentSize().height + kApart;
        content.addChild(std::move(label));
    }
    // Lifts the lines into the content. Labels 20 and 40 high start at 0 and -40 and add up to 100
    // with their gaps, so their tops end at 100 and 60.
    for (const NodePtr& label : content.getChildren()) label->setPositionY(label->getPositionY() + height);
    list.setScrollSize({view.width, height});
    // Puts the top of the content at the top of the view: 100 of content in a view of 150 gives an
    // offset of 50, and 400 gives -250.
    list.setContentOffset({0, view.height - height});
}

void addParticles(Node* to, const std::string& name, const std::vector<std::string>& endings, float scale) {
    // The old particles go first, so repeated bursts in the same node don't pile up.
    to->removeAllChildren();
    for (const std::string& ending : endings) {
        if (const NodePtr effect = addParticle(*to, "particle/" + name + ending)) effect->setScale(scale);
    }
}

}  // namespace

std::shared_ptr<Glory6StrengthenPopupView> Glory6StrengthenPopupView::create(const std::string&,
                                                                             const std::string& origonSkillId) {
    constexpr int kSheets = 204;
    auto view = std::make_shared<Glory6StrengthenPopupView>();
    // Set before initUI(), which looks up the record by this id.
    view->m_origonSkillId = origonSkillId;
    CCLoadSprite::loadDynamicResourceByName("goods");
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    if (!Glory6StrengthenPopupView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_longNodeBg0, Closes::ReleasedOutside);
    view->initUI();
    return view;
}

void Glory6StrengthenPopupView::initUI() {
    constexpr float kSkill = 1.5F, kItem = 0.55F;
    const auto addPicture = [](Node* to, const std::string& name, float scale) {
        const auto picture = CCLoadSprite::createSprite(name);
        if (!picture) return;
        picture->setScale(scale);
        to->addChild(picture);
    };
    const StrengthenedSkill* record = skill();
    const std::string row = record ? rowOf(*record) : m_origonSkillId;
    const std::string& item = glory().strenItemId();
    // Both levels start equal, so opening the dialog isn't taken for a rise. refreshData()
    // compares later records with m_nowLevel.
    m_nowLevel = m_preLevel = record ? record->level : 0;
    addPicture(ui->node_skillIcon, fieldOf(row, "icon") + ".png", kSkill);
    addPicture(ui->node_resourceIcon, CCCommonUtilsForLua::getIcon(item), kItem);
    ui->txt_skillName->setString(getLang(fieldOf(row, "name")));
    ui->txt_strenthBtn->setString(getLang("5000030"));
    ui->m_nameLabel->setString(getLang("5000030"));
    ui->txt_strenTips->setString(getLang("5000101"));
    addParticles(ui->node_particleProgress, "gloryProgress", {"", ""}, 1);
    // Stays hidden until onEnterFrame() has a goal above 0 to run to.
    ui->node_particleProgress->setVisible(false);
}

void Glory6StrengthenPopupView::onEnter() {
    constexpr float kStep = 0.1F;
    refreshData();
    CCSafeNotificationCenter::observe(this, {kStrengthened, kSkillsArrived}, [this] { refreshData(); });
    // Draws the first step at once; the schedule would bring it only after 0.1 s. refreshData()
    // has to run before, as it sets the goal.
    onEnterFrame();
    // Each call moves the bar by 0.05, so an empty bar takes about two seconds to fill.
    scheduleInScene([this](float) { onEnterFrame(); }, kStep);
}

void Glory6StrengthenPopupView::refreshData() {
    const StrengthenedSkill* record = skill();
    ui->bnt_strenth->setEnabled(record != nullptr);
    if (!record) return showUntrained();
    const std::string row = rowOf(*record);
    const bool isTop = glory().getStrenType(record->level) == StrenType::topMax;
    ui->txt_nowLevel->setString(getLang("121995", record->level));
    ui->txt_nextLevel->setString(isTop ? "" : getLang("121996", record->level + 1));
    ui->txt_level->setString("Lv." + std::to_string(record->level));
    ui->txt_strenthResourceNum->setString(getLang("5000102", fieldOf(row, "exp_add")));
    const double all = number(row, "exp");
    // At the top level the bar is kept full, whatever experience the record holds.
    const double exp = isTop ? all : record->exp;
    const bool hasRisen = record->level != m_nowLevel;
    if (hasRisen) riseTo(record->level);
    // A row without experience to gain would mean a division by zero, so the bar and its text are
    // left as they are.
    if (all > 0) {
        ui->txt_skillExpProgress->setString(Value(exp).text() + "/" + Value(all).text());
        // The share alone doesn't show a rise: 30 of 100 and then 60 of 200 are both 0.3, yet the
        // bar has to run to its end and start again.
        if (hasRisen || exp / all != m_nowScaleX) startProgress(exp / all);
    }
    // The row's price plus an addition for each strengthening made today: with a price of 10, an
    // addition of 2 and three made today it is 10 + 3 * 2 = 16.
    showStock(static_cast<int>(number(row, "item")) + glory().getTodayStrenCount() * glory().strenAddK2());
    showEffects();
}

/// Only soldiers whom the player has trained have skills to strengthen.
void Glory6StrengthenPopupView::showUntrained() {
    ui->txt_level->setString("Lv.0");
    ui->txt_nextLevel->setString(getLang("121996", 1));
    ui->txt_strenthResourceNum->setString(getLang("newarmy_untrained"));
    // There is no current effect to show yet, so only the list of the next level is filled, with
    // level 1.
    fill(*ui->node_nextSkillProperty, effectsOf(rowOfLevel(m_origonSkillId, 1)));
}

void Glory6StrengthenPopupView::showStock(int cost) {
    constexpr char kLook[] = "<s 18><c fbecb3ff>", kShort[] = "<c ff0000ff>";
    const ToolInfo item = ToolController::getToolInfoForLua(glory().strenItemId());
    // Cleared before the test, so an unknown item leaves the place empty instead of an old count.
    ui->node_itemNum->removeAllChildren();
    if (!item) return;
    const int held = item.getCNT();
    // The second colour is put before the price only when it is above what is held; holding
    // exactly the price counts as enough.
    const std::string text = kLook + std::to_string(held) + "/" + (cost > held ? kShort : "") + std::to_string(cost);
    const NodePtr line = ZKHyperlinkText::create(text, ui->node_itemNum->getContentSize().width, true);
    if (!line) return;
    line->setAnchorPoint(0, 0);
    line->setPosition(0, 0);
    ZKHyperlinkText::SetHyperlinkTextClickLuaCallback(line,
                                                      tied(this, [this](const std::string&) { onClickAddResource(); }));
    ui->node_itemNum->addChild(line);
}

void Glory6StrengthenPopupView::showEffects() {
    // Taken without a test, because refreshData() comes here only after it has found the record. A
    // new caller has to make sure of the same.
    const StrengthenedSkill& record = *skill();
    const std::string row = rowOf(record);
    const auto count = [&](std::string_view field) {
        return CCCommonUtilsForLua::splitString(fieldOf(row, field), "|").size();
    };
    // Two texts against one group of numbers, for example, can't be paired, so both lists keep
    // what they showed before.
    if (fieldOf(row, "desc").empty() || count("desc") != count("num")) return;
    const bool isTop = glory().getStrenType(record.level) == StrenType::topMax;
    fill(*ui->node_nowSkillProperty, effectsOf(row));
    // At the top level an empty list is passed on purpose: it clears the old lines, and no row is
    // looked up for a level beyond the last.
    fill(*ui->node_nextSkillProperty,
         isTop ? std::vector<std::string>() : effectsOf(rowOfLevel(record.origonSkillId, record.level + 1)));
    ui->txt_nextProperty2->setString(isTop ? getLang("5000104") : "");
}

void Glory6StrengthenPopupView::startProgress(double target) {
    // Starts from the previous goal, not from the point the bar has reached, so a new goal during
    // a run makes it skip the rest of the old one.
    m_preScaleX = m_nowScaleX;
    m_nowScaleX = target;
    m_isProgressing = true;
}

void Glory6StrengthenPopupView::riseTo(int level) {
    constexpr float kLarge = 2, kGrow = 0.1F, kShrink = 0.2F;
    // Keeping the old level here is what makes onEnterFrame() fill the bar before it starts again.
    m_preLevel = m_nowLevel;
    m_nowLevel = level;
    // Stops a pulse still running, so two don't pull at the scale at once; the new one ends at 1
    // again.
    ui->txt_level->stopAllActions();
    ui->txt_level->runAction(actions::sequence({actions::scaleTo(kGrow, kLarge), actions::scaleTo(kShrink, 1)}));
}

void Glory6StrengthenPopupView::onEnterFrame() {
    constexpr double kStep = 0.05;
    if (!m_isProgressing) return;
    drawBar(m_preScaleX);
    m_preScaleX += kStep;
    if (m_preLevel == m_nowLevel) {
        // Within a level the run ends when it passes the goal, and the bar is set exactly on it. A
        // goal below the start is reached at once, without running backwards.
        if (m_preScaleX > m_nowScaleX) {
            m_preScaleX = m_nowScaleX;
            drawBar(m_nowScaleX);
            m_isProgressing = false;
        }
    } else if (m_preScaleX > kFull + kStep) {
        // The share has to pass 1.05, not 1, so that a full bar is drawn first: 0.98 is drawn,
        // 1.03 is drawn as full, and at 1.08 the bar goes back to 0. From here on the levels are
        // equal and the branch above finishes the run.
        m_preScaleX = 0;
        m_preLevel = m_nowLevel;
        ui->node_particleProgress->setVisible(false);
    }
    // Shows the particles again in the same call that hid them for a new level, unless that level
    // starts without experience.
    if (m_nowScaleX > 0) ui->node_particleProgress->setVisible(true);
    // Asks the bar itself, so the sparks come whenever the share just drawn was full, at a new
    // level as well as at the top.
    if (ui->m_clipBarNode->getPercentage() < 100) return;
    constexpr float kSparks = 1.5F;
    addParticles(ui->node_particle, "gloryCircle", {"_1", "_2", "_3"}, 3);
    scheduleOnce([sparks = ui->node_particle] { sparks->removeAllChildren(); }, kSparks);
}

void Glory6StrengthenPopupView::drawBar(double share) {
    // m_preScaleX overshoots by a step or two, so the share is cut to 1 for the drawing.
    const auto shown = static_cast<float>(std::min(share, kFull));
    ui->m_clipBarNode->setPercentage(shown * 100);
    const float width = ui->m_clipBarNode->getContentSize().width;
    // The bar's position is its middle: a share of 0.25 on a width of 200 puts the particles 50 to
    // its left.
    ui->node_particleProgress->setPositionX(ui->m_clipBarNode->getPositionX() + (shown - 0.5F) * width);
}

void Glory6StrengthenPopupView::onClickSrenth() {
    const StrengthenedSkill* record = skill();
    if (!record) return;
    if (m_isProgressing) {
        // A level that left no experience still shows its full bar.
        m_preScaleX = m_nowScaleX > 0 ? m_nowScaleX : kFull;
        // Drops the run to the end of the old level. The bar stands at its goal now, and the next
        // onEnterFrame() passes it and ends the run. With a goal of 0 the levels stay apart, so
        // the full bar is followed by an empty one.
        if (m_nowScaleX > 0) m_preLevel = m_nowLevel;
        drawBar(m_preScaleX);
    }
    switch (glory().getStrenType(record->level)) {
        // The two limits only show a hint and send nothing: topMax is the last level there is,
        // tempMax the one allowed for now by the player's building.
        case StrenType::topMax: return CCCommonUtilsForLua::flyHint(getLang("5000093"));
        case StrenType::tempMax: return CCCommonUtilsForLua::flyHint(getLang("5000094"));
        case StrenType::normal:
            // Each one raises the price of all.
            std::make_shared<Glory6StrengthenMakeCmd>(record->uuid)->send({.about = "strengthening"});
    }
}

void Glory6StrengthenPopupView::onClickAddResource() { openDialog("ItemGetMethodView", {glory().strenItemId()}); }
