// The level and its value in the popup of a talent, the lord's or a hero's.
#pragma once

#include "engine/Label.h"

/// Of a mastered talent nothing follows: its level and value stand in the middle, and the box ends `foot` points higher.
template <class Ui>
void placeTalentLevel(const Ui& ui, bool isMastered, float foot) {
    constexpr float kNext = 92, kValue = 160;
    ui.m_nextRomanNode->setPositionX(ui.m_levelNode->getContentSize().width / 2 + (isMastered ? 0 : kNext));
    ui.m_curProTxt->setAnchorPoint(isMastered ? 0.5f : 1, 0.5f);
    ui.m_curProTxt->setPositionX(isMastered ? ui.m_proNode->getContentSize().width / 2 : kValue);
    const Size whole = ui.m_panel->getContentSize();
    const float cut = isMastered ? foot : 0;
    ui.m_clickArea->setContentSize({whole.width, whole.height - cut});
    ui.m_clickArea->setPositionY((whole.height + cut) / 2);
    ui.m_panel->setPositionY(-cut / 2);
}
