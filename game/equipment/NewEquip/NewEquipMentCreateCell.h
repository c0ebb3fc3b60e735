// A line of the forge's descriptions.
#pragma once

#include "NewEquipMentCreateCell_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/equipment/NewEquip/ForgeProperties.h"

// Shows one ForgeLine in the forge's list. An empty dialog2 marks a title, which gets the icon;
// otherwise the icon gives way to the second text, coloured by ecolor2 if there is one.
class NewEquipMentCreateCell : public TableViewCell {
public:
    void refreshCell(const ForgeLine& line) {
        ui->m_icon->setVisible(line.dialog2.empty());
        ui->m_dialog1Label->setString(line.dialog1);
        ui->m_dialog1Label->setColor(line.ecolor);
        ui->m_dialog2Label->setString(line.dialog2);
        if (line.ecolor2) ui->m_dialog2Label->setColor(*line.ecolor2);
    }

    std::shared_ptr<NewEquipMentCreateCell_ui> ui;
};
