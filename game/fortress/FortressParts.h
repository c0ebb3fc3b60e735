// What the screens of the expedition under way show alike: the kingdoms in the match, and the time that is left.
#pragma once

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressController.h"

namespace fortressParts {

/// How a kingdom's banner names the picture of its flag.
using FlagName = std::string (*)(const std::string& banner);
inline std::string plainFlag(const std::string& banner) { return banner + ".png"; }

/// A kingdom's flag, fitted into `size` points.
void showFlag(Node* place, const std::string& banner, float size, FlagName flagOf = plainFlag);
/// Covers a full screen's ground from its top edge down.
template <class Ui>
void coverGround(Ui& ui) {
    addWrapSprite(ui.m_bgNode, "technology_09.png", ui.m_bgNode->getPositionY());
}
/// Adds two shining effects over the head of a page.
void addGifts(Node& head, Vec2 place);

struct Side {
    Node* flag;
    Label* name;
    Label* score;
    ProgressBar* bar;
    Label* points;
};
void showKingdom(const FortressKingdom& kingdom, const Side& side, FlagName flagOf);

/// Fills the sub-layout `FortressKingdoms`. Until both kingdoms are known, it stays as it is.
template <class Ui>
void showKingdoms(Ui& ui, FlagName flagOf = plainFlag) {
    const auto& kingdoms = expedition().countryData();
    if (kingdoms.size() != 2) return;
    showKingdom(kingdoms[0],
                {ui.m_leftBannerNode, ui.m_leftCountryLabel, ui.m_leftNumLabel, ui.m_leftProSpr, ui.m_leftProNumLabel},
                flagOf);
    showKingdom(
        kingdoms[1],
        {ui.m_rightBannerNode, ui.m_rightCountryLabel, ui.m_rightNumLabel, ui.m_rightProSpr, ui.m_rightProNumLabel},
        flagOf);
    ui.m_rightProSpr->setFromRight(true);
}

/// False when the event is over: then the last time stays.
template <class Ui>
bool showTimeLeft(Ui& ui) {
    const ActivityObj event = ActivityController::getActObj(FortressController::kActivity);
    if (!event) return false;
    ui.m_ttLabel->setString(getLang("150284", ""));
    ui.m_timeLabel->setString(getLang("170948", format_time(event.endTime() - getWorldTime())));
    return true;
}

}  // namespace fortressParts
