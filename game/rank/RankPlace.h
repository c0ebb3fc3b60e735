// What the rows and pages of all rankings show alike.
#pragma once

#include <string>

#include "engine/Label.h"
#include "engine/Sprite.h"

/// The ground and the medal of a place, counted from 1, and the ground of the player's own row.
template <class Ui>
void showPlace(const Ui& ui, int place, bool isOwn) {
    int each = 0;
    for (Node* ground : {ui.m_sprBG1, ui.m_sprBG2, ui.m_sprBG3}) ground->setVisible(++each == place && !isOwn);
    each = 0;
    for (Node* medal : {ui.m_numspr1, ui.m_numspr2, ui.m_numspr3}) medal->setVisible(++each == place);
    ui.m_sprBG4->setVisible(isOwn);
}
/// The same with a number for those who got no medal.
template <class Ui>
void showNumberedPlace(const Ui& ui, int place, bool isOwn) {
    constexpr int kMedals = 3;
    showPlace(ui, place, isOwn);
    ui.m_numLabel->setString(place > kMedals ? std::to_string(place) : "");
}

/// The player's own place over the list.
template <class Ui>
void showOwnPlace(const Ui& ui, const std::string& title, const std::string& place) {
    constexpr float kApart = 8;
    ui.m_rankTitle->setString(title);
    ui.m_rankTxt->setString(place);
    ui.m_rankTxt->setPositionX(ui.m_rankTitle->getPositionX() + ui.m_rankTitle->getContentSize().width + kApart);
}
