// The level and its value in the popup of a talent, the lord's or a hero's.
#pragma once

#include "engine/Label.h"

/// Of a mastered talent nothing follows: its level and value stand in the middle, lower when there is nothing below them.
template <class Ui>
void placeTalentLevel(const Ui& ui, bool isMastered, bool isAlone) {
    constexpr float kNext = 92, kValue = 160, kLevels = 128, kLower = 56;
    ui.m_nextRomanNode->setPositionX(ui.m_levelNode->getContentSize().width / 2 + (isMastered ? 0 : kNext));
    ui.m_curProTxt->setAnchorPoint(isMastered ? 0.5f : 1, 0.5f);
    ui.m_curProTxt->setPositionX(isMastered ? ui.m_proNode->getContentSize().width / 2 : kValue);
    ui.m_levelNode->setPositionY(kLevels - (isMastered && isAlone ? kLower : 0));
}
