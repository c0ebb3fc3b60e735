// What a tapped skill of a previewed dragon does.
#pragma once

#include <string>

#include "engine/Label.h"
#include "engine/Sprite.h"

/// Shows the sub-layout `DragonSkillNote`, as high as its text.
template <class Ui>
void showSkillNote(const Ui& ui, const std::string& name, const std::string& description) {
    constexpr float kToLine = 2;
    constexpr float kToName = 22;
    constexpr float kAround = 52;
    ui.m_descNode->setVisible(true);
    ui.m_skillNameTxt->setString(name);
    ui.m_skillDescTxt->setString(description);
    ui.m_skillUnlockTxt->setString("");
    const float foot = ui.m_skillUnlockTxt->getPositionY();
    const float height = ui.m_skillDescTxt->getContentSize().height;
    ui.m_skillDescTxt->setPositionY(foot);
    ui.m_skillDescLine->setPositionY(foot + height + kToLine);
    ui.m_skillNameTxt->setPositionY(foot + height + kToLine + kToName);
    ui.m_skillDescBg->setContentSize({ui.m_skillDescBg->getContentSize().width, height + kAround});
}
