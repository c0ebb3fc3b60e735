// The rows of the pages that explain a civilization.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "CivilizationDetailCell_ui.h"
#include "CivilizationDetailEarningsCell_ui.h"
#include "CivilizationDetailRuleCell_ui.h"
#include "engine/FollowsDrags.h"
#include "engine/Node.h"
#include "game/civilization/prestige/HeldFeature.h"

/// What a civilization gives at one level of prestige.
class CivilizationDetailCell : public Layer {
public:
    struct Row {
        int level = 0;
        std::vector<CivilizationFeature> features;
        ExplainFeature explain;
    };
    void refreshCell(const Row& row);

    std::shared_ptr<CivilizationDetailCell_ui> ui;
};

/// What an action earns, as "reputation_rule" says it.
class CivilizationDetailRuleCell : public Layer {
public:
    void refreshCell(const Dictionary& rule);

    std::shared_ptr<CivilizationDetailRuleCell_ui> ui;
};

/// How near a kind of action is to what it may earn in this period.
class CivilizationDetailEarningsCell : public Layer, public FollowsDrags {
public:
    struct Row {
        /// Of "reputation_classifylimit".
        Dictionary kind;
        /// The player's progress, "kind;value|kind;value".
        std::string progress;
    };
    void refreshCell(const Row& row);

    /// Held, the row tells the numbers behind its percentage.
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { showPercentage(); }
    void onTouchCancelled(float, float) override { showPercentage(); }

    std::shared_ptr<CivilizationDetailEarningsCell_ui> ui;

private:
    double percentage() const;
    void showPercentage();

    double value_ = 0;
    double cap_ = 0;
    Vec2 from_;
};
