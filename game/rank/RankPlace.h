// What the rows and pages of all rankings show alike.
#pragma once

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/Label.h"
#include "engine/Sprite.h"

/// The ground of a place, counted from 1, or of the player's own row; a medal for the first three, a number for the others.
template <class Ui>
void showPlace(const Ui& ui, int place, bool isOwn) {
    constexpr int kMedals = 3;
    int each = 0;
    for (Node* ground : {ui.m_sprBG1, ui.m_sprBG2, ui.m_sprBG3}) ground->setVisible(++each == place && !isOwn);
    each = 0;
    for (Node* medal : {ui.m_numspr1, ui.m_numspr2, ui.m_numspr3}) medal->setVisible(++each == place);
    ui.m_sprBG4->setVisible(isOwn);
    ui.m_numLabel->setString(place > kMedals ? std::to_string(place) : "");
}

/// The finger may go as far to each side before a row of a ranking no longer opens.
inline bool isRankTap(const Touch& touch) {
    constexpr float kMost = 20;
    return std::max(std::fabs(touch.way().x), std::fabs(touch.way().y)) <= kMost;
}

/// A player's name over a line about him, or in the middle when there is none.
inline void showName(Label& name, const std::string& text, Label& line, const std::string& about) {
    const float height = name.getParent()->getContentSize().height;
    name.setString(text);
    line.setString(about);
    name.setPositionY(about.empty() ? height / 2 : height - line.getPositionY());
}

/// The player's own place over the list.
template <class Ui>
void showOwnPlace(const Ui& ui, const std::string& title, const std::string& place) {
    constexpr float kApart = 8;
    ui.m_rankTitle->setString(title);
    ui.m_rankTxt->setString(place);
    ui.m_rankTxt->setPositionX(ui.m_rankTitle->getPositionX() + ui.m_rankTitle->getContentSize().width + kApart);
}
