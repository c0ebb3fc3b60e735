/*
 * Fills three kinds of list row: a level with the features it unlocks, an action with what it
 * earns, and a gauge of earnings against their cap. A row is drawn whole from what refreshCell is
 * handed, together with the player's level and effect values at that moment, so it does not follow
 * later changes by itself. The gauge also keeps its value and cap, because a touch swaps the
 * percentage for these two numbers and lets it return afterwards.
 */
#include "game/civilization/prestige/CivilizationDetailCells.h"

#include <algorithm>
#include <cmath>

#include "CivilizationDetailIconCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"

namespace {

enum ActionType { kKillMonster = 1, kKillTroops = 3, kAllianceBoss = 22 };

double effect(int number) { return CCCommonUtilsForLua::getEffectValueByNum(number); }

/// The value of `key` in "key;value|key;value"; 0 for none.
double valueIn(const std::string& pairs, double key) {
    // The first pair with the key wins, and an entry without exactly two parts is passed over:
    // "1;500|3;200" with key 3 gives 200.
    for (const auto& parts : splitRows(pairs, "|", ";")) {
        if (parts.size() == 2 && tonumber(parts[0]) == key) return tonumber(parts[1]);
    }
    return 0;
}

}  // namespace

/// One of the features that a level unlocks.
class CivilizationDetailIconCell : public HeldFeature {
public:
    static std::shared_ptr<CivilizationDetailIconCell> create(const CivilizationFeature& feature,
                                                              const ExplainFeature& explain) {
        // A buff that the feature table does not know gets no icon, and refreshCell leaves it out
        // of the row.
        if (feature.type == CivilizationFeature::Buff && !civilizations().getCivilizationFeatureIdTbl(feature.id))
            return nullptr;
        auto cell = std::make_shared<CivilizationDetailIconCell>();
        if (!CivilizationDetailIconCell_ui::create(*cell)) return nullptr;
        // Has to come before draw, which reads the feature back through feature().
        cell->hold(feature, cell->ui->spr_bg, explain);
        cell->draw();
        return cell->ui->m_iconNode->getChildren().empty() ? nullptr : cell;
    }

    std::shared_ptr<CivilizationDetailIconCell_ui> ui;

private:
    void draw() {
        constexpr float kIcon = 70, kShine = -2;
        constexpr Color3 kOpen{173, 136, 99}, kLocked{127, 127, 127};
        const int level = civilizations().getCurCivilizationPrestigeLevel();
        const bool isLocked = level < feature().unlock_level;
        showIcon(*ui->m_iconNode, kIcon);
        ui->m_nameLabel->setString(feature().name());
        ui->m_nameLabel->setColor(isLocked ? kLocked : kOpen);
        // At level 5 a feature of level 6 is grey, one of level 5 shines as just unlocked, and one
        // of level 4 is plain.
        if (isLocked) {
            for (const NodePtr& icon : ui->m_iconNode->getChildren())
                CCCommonUtilsForLua::setSpriteGray(icon.get(), true);
        } else if (level == feature().unlock_level) {
            if (const NodePtr shine = ParticleController::createParticle("DragonSkill_0")) {
                shine->setPosition(kShine, kShine);
                ui->m_iconNode->addChild(shine);
            }
        }
    }
};

void CivilizationDetailCell::refreshCell(const Row& row) {
    constexpr float kApart = 126, kWidth = 110, kLevelIcon = 64;
    ui->m_iconListNode->removeAllChildren();
    std::vector<NodePtr> icons;
    for (const CivilizationFeature& feature : row.features) {
        if (const auto icon = CivilizationDetailIconCell::create(feature, row.explain)) icons.push_back(icon);
    }
    // Centres the icons around 0, taking x as an icon's left edge. Three of them start at -55 -
    // 126 = -181 and go on at -55 and 71, so the last ends at 181. The count becomes a float
    // before 1 is taken off, since an unsigned 0 - 1 would wrap around for an empty list.
    float x = -kWidth / 2 - (static_cast<float>(icons.size()) - 1) * kApart / 2;
    for (const NodePtr& icon : icons) {
        icon->setPosition(x, 0);
        ui->m_iconListNode->addChild(icon);
        x += kApart;
    }
    ui->m_rankLabel->setString(civilizations().getCivPrestigeNameByLevel(row.level));
    ui->m_rankLabel->setColor(civilizations().getTitleColorByLevel(row.level));
    ui->m_rankNode->removeAllChildren();
    if (const std::string icon = civilizations().getIconNameByLevel(row.level); !icon.empty())
        addPicture(*ui->m_rankNode, CCLoadSprite::createSprite(icon + ".png"), kLevelIcon);
}

void CivilizationDetailRuleCell::refreshCell(const Dictionary& rule) {
    constexpr int kAll = 2270, kTroops = 2271, kMonsters = 2272;
    const int action = rule.integer("actionType");
    // The first effect raises the reputation of all actions; the other two are added only for
    // killing monsters or troops.
    double bonus = effect(kAll);
    if (action == kKillMonster) bonus += effect(kMonsters);
    if (action == kKillTroops) bonus += effect(kTroops);
    // A negative number brings its own minus, and zero stays without a sign.
    const auto withSign = [](double number) { return (number > 0 ? "+" : "") + CC_CMDITOA(number); };
    const auto raised = [&](const char* field) {
        // The bonus is a percentage on top of 100, and fractions are dropped: 50 with a bonus of
        // 15 is 57.5 and reads "+57".
        return withSign(std::floor(portion(rule.number(field), 100 + bonus)));
    };
    ui->m_Label1->setString(getLang(rule.text("reputation_action_dialog")));
    ui->m_Label2->setString(raised("current_reputation"));
    ui->m_Label3->setString(raised("other_reputation"));
    // Shown as configured: the player's bonus does not touch these points.
    ui->m_Label4->setString(withSign(rule.number("reputation_point")));
}

void CivilizationDetailEarningsCell::refreshCell(const Row& row) {
    struct Raise {
        int action, percent, fixed;
    };
    constexpr Raise kRaises[] = {{kKillMonster, 2288, 2289}, {kKillTroops, 2286, 2287}, {kAllianceBoss, 2290, 2291}};
    const double action = row.kind.number("type");
    const int level = civilizations().getCurCivilizationPrestigeLevel();
    ui->m_nameLabel->setString(getLang(row.kind.text("dialog")));
    value_ = valueIn(row.progress, action);
    // The configured cap depends on the level of prestige, while the value above is looked up by
    // the kind of action.
    cap_ = valueIn(row.kind.text("limitValue"), level);
    for (const Raise& raise : kRaises) {
        // The percentage works on the configured cap alone and the fixed part is added after it:
        // 1000 with 10 percent and 50 fixed is 1150, not 1155. Kinds outside kRaises keep the
        // configured cap.
        if (raise.action == action) cap_ = portion(cap_, 100 + effect(raise.percent)) + effect(raise.fixed);
    }
    cap_ = std::floor(exact(cap_));
    const auto condition = splitString(row.kind.text("condition"), ";");
    // The percentage from which the row turns to its middle state. A condition without exactly two
    // parts gives 0, and then even a row without earnings starts in the middle state.
    const double decay = condition.size() == 2 ? tonumber(condition[0]) : 0;
    const double percentage = this->percentage();

    struct State {
        ProgressBar* bar;
        const char* text;
        Color3 color;
    };
    const State states[] = {{ui->m_gProgress, "175651", colors::kGreen},
                            {ui->m_yProgress, "175652", {255, 165, 0}},
                            {ui->m_rProgress, "175653", colors::kRed}};
    // With a decay of 60, 59 is green, 60 is already orange and 100 is red.
    const State& state = states[percentage >= 100 ? 2 : percentage >= decay ? 1 : 0];
    for (const State& each : states) {
        each.bar->setPercentage(static_cast<float>(percentage));
        each.bar->setVisible(each.bar == state.bar);
    }
    ui->m_stateLabel->setString(getLang(state.text));
    ui->m_stateLabel->setColor(state.color);
    showPercentage();
}

// Earnings beyond the cap still count as 100, which keeps the bars in range.
double CivilizationDetailEarningsCell::percentage() const { return std::clamp(portion(100, value_, cap_), 0.0, 100.0); }

void CivilizationDetailEarningsCell::showPercentage() {
    // Rounded up, so that the smallest earnings show as 1%. The state goes by the unrounded
    // number: 99.2 reads "100%" but is not red yet.
    ui->m_numLabel->setString(CC_ITOA(std::ceil(percentage())) + "%");
}

bool CivilizationDetailEarningsCell::onTouchBegan(float x, float y) {
    if (!isTouchInside(ui->m_touchNode, x, y)) return false;
    from_ = {x, y};
    ui->m_numLabel->setString(CC_ITOA(value_) + "/" + CC_ITOA(cap_));
    return true;
}

void CivilizationDetailEarningsCell::onTouchMoved(float x, float y) {
    constexpr float kStill = 100;
    // Once the finger is more than 100 away from where it went down, the percentage is back.
    // Returning does not bring the numbers up again; that takes a new touch.
    if (ccpDistance(from_, {x, y}) > kStill) showPercentage();
}
