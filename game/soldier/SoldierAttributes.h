// The attributes of a kind of soldier or trap as players read them.
#pragma once

#include "host/ArmyInfo.h"

class Label;

/// A caption and its value.
struct AttributeLabels {
    Label* caption;
    Label* value;
};
struct SoldierLabels {
    AttributeLabels power, attack, defence, life, speed, load, range, upkeep;
};

void showAttributes(const ArmyInfo& info, const SoldierLabels& labels);

/// The labels of a layout that names them as the soldier layouts do.
template <class Ui>
SoldierLabels soldierLabels(const Ui& ui) {
    return {{ui.m_fightTxt, ui.m_fightNum}, {ui.m_attackTxt, ui.m_attackNum}, {ui.m_defenseTxt, ui.m_defenseNum},
            {ui.m_lifeTxt, ui.m_lifeNum},   {ui.m_speedTxt, ui.m_speedNum},   {ui.m_weightTxt, ui.m_weightNum},
            {ui.m_rangeTxt, ui.m_rangeNum}, {ui.m_upkeepTxt, ui.m_upkeepNum}};
}
