// What the suit screens show of a suit: its picture, its names, and what its pieces bring together.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/EquipmentController.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"

/// The level of a suit is that of its first piece; empty when none is listed.
std::string suitLevel(const CatalogueRow& suit);

template <class Ui>
void showSuit(Ui& ui, const CatalogueRow& suit) {
    constexpr float kIcon = 100;
    ui.m_iconNode->removeAllChildren();
    addPicture(*ui.m_iconNode, CCLoadSprite::createSprite(suit.fields.text("icon") + ".png", CCLoadSpriteType_EQUIP),
               kIcon);
    ui.m_nameLabel->setString(getLang(suit.fields.text("group_name")));
    ui.m_typeLabel->setString(getLang(suit.fields.text("group_type")));
    const std::string level = suitLevel(suit);
    ui.m_lvLabel->setString(level.empty() ? "" : getLang("102272", level));
}

/// The three bonuses: how many pieces each takes, what it brings and how much.
struct BonusLabels {
    std::array<Label*, 3> titles, names, values;
};

/// `valueOf` writes an effect's value.
template <class ValueOf>
void showBonuses(const BonusLabels& labels, const CatalogueRow& suit, const ValueOf& valueOf) {
    for (std::size_t i = 0; i < labels.titles.size(); ++i) {
        const std::string bonus = std::to_string(i + 1);
        labels.titles[i]->setString(getLang("190002") + "(" + std::to_string(2 * (i + 1)) + "):");
        labels.names[i]->setString(getLang(suit.fields.text("suit_show" + bonus)));
        const auto effects = suit.fields.has("suit_num" + bonus)
                                 ? CCCommonUtilsForLua::splitString(suit.fields.text("suit_para" + bonus), "|")
                                 : std::vector<std::string>();
        labels.values[i]->setString(effects.empty() ? "" : valueOf(effects[0], suit.fields["suit_num" + bonus]));
    }
}
