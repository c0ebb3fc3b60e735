/*
 * Draws three pairs of bars for a soldier's values and lets them glide from one kind to another.
 * initShortInfo has to run first, as it sets the nodes, the sizes and the maxima by which draw
 * divides. setCurBarProgress puts the bars in place at once; a differing armyId_ makes tick move
 * them there from begArmyId_.
 */
#include "game/Glory6/UnitStatBars.h"

#include <algorithm>
#include <cmath>

#include "host/ArmyInfo.h"
#include "productionNewSoilderView_ui.h"

UnitStatBars::Stats UnitStatBars::statsOf(const std::string& armyId) {
    const ArmyInfo army = ArmyInfo::byId(armyId);
    return {army.attack(), army.defence(), army.health()};
}

void UnitStatBars::initShortInfo(const productionNewSoilderView_ui& ui, const std::vector<std::string>& armyIds) {
    constexpr double kLeast = 10;
    bars_ = {Bar{ui.m_barAttack, ui.m_barAttackBack}, Bar{ui.m_barDefence, ui.m_barDefenceBack},
             Bar{ui.m_barHP, ui.m_barHPBack}};
    width_ = ui.m_nodeProgress->getContentSize().width;
    height_ = ui.m_nodeProgress->getContentSize().height;
    // Starting from 10 keeps the divisor above zero, even with no kinds at all.
    most_.fill(kLeast);
    for (const std::string& id : armyIds) {
        const Stats stats = statsOf(id);
        for (std::size_t i = 0; i < kStats; ++i) most_[i] = std::max(most_[i], stats[i]);
    }
}

void UnitStatBars::setCurBarProgress(const std::string& armyId) {
    armyId_ = begArmyId_ = armyId;
    isPlaying_ = false;
    if (ArmyInfo::byId(armyId)) draw(statsOf(armyId));
}

void UnitStatBars::tick(float seconds) {
    constexpr float kGlide = 0.5F;
    // A glide that runs goes on to its end, also when the player has turned back.
    if (!isPlaying_ && armyId_ == begArmyId_) return;
    passed_ = isPlaying_ ? passed_ + seconds : 0;
    isPlaying_ = true;
    // Ends the glide exactly on the target and makes it the next starting point, so tick rests
    // until another kind is set.
    if (passed_ >= kGlide) return setCurBarProgress(armyId_);
    Stats between = statsOf(begArmyId_);
    const Stats end = statsOf(armyId_);
    // An even pace: from 100 to 200, 0.1 of the 0.5 seconds gives 120.
    for (std::size_t i = 0; i < kStats; ++i) between[i] += (end[i] - between[i]) * passed_ / kGlide;
    draw(between);
}

void UnitStatBars::draw(const Stats& values) {
    constexpr float kShorter = 3;
    for (std::size_t i = 0; i < kStats; ++i) {
        // 60 of at most 80 on a width of 200 gives a back bar of 150 and a front bar of 147.
        const float width = std::floor(static_cast<float>(std::clamp(values[i] / most_[i], 0.0, 1.0)) * width_);
        bars_[i].back->setContentSize(width, height_);
        bars_[i].front->setContentSize(std::max(0.0F, width - kShorter), height_);
    }
}
