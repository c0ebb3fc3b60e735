/*
 * Builds a heading in its civilization's style and reports taps on it. A tap changes nothing here:
 * it posts the bar's index and type, and the card that laid out the bars answers with
 * setArrorRotate.
 */
#include "game/civilization/raceSetting/RaceSettingBarCell.h"

#include <array>

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"

std::shared_ptr<RaceSettingBarCell> RaceSettingBarCell::create(int barIndex, int type, const std::string& title) {
    constexpr std::array<Color3, 3> kTitles{{{173, 157, 66}, {204, 204, 204}, {0, 0, 0}}};
    enum Type { Mid = 1, Vik = 2, Jp = 3 };
    auto bar = std::make_shared<RaceSettingBarCell>();
    if (!RaceSettingBarCell_ui::create(*bar)) return nullptr;
    bar->barIndex_ = barIndex;
    bar->type_ = type;
    const auto& u = *bar->ui;
    u.m_btnLabel1->setString(getLang(title));
    // The check keeps the index inside kTitles; type 2 takes entry 1. Another type keeps the
    // layout's colour and shows none of the grounds.
    if (type >= Mid && type <= Jp) u.m_btnLabel1->setColor(kTitles[type - Mid]);
    u.spr_bg_mid->setVisible(type == Mid);
    u.spr_bg_vik1->setVisible(type == Vik);
    u.spr_bg_vik2->setVisible(type == Vik);
    u.spr_bg_jp->setVisible(type == Jp);
    u.m_lightSprite1->setVisible(false);
    return bar;
}

void RaceSettingBarCell::setArrorRotate(float angle) const {
    constexpr float kSeconds = 0.3F, kOpen = 90;
    // A turn still running would pull the arrow against the new one.
    ui->m_btnSprite1->stopAllActions();
    ui->m_btnSprite1->runAction(actions::rotateTo(kSeconds, angle));
    // Compared exactly, so callers must pass 90 itself.
    ui->m_lightSprite1->setVisible(angle == kOpen);
}

void RaceSettingBarCell::onButtonChick() const {
    CCSafeNotificationCenter::postNotification(kRaceBarClicked,
                                               Dictionary{{"barIndex", barIndex_}, {"civilType", type_}});
}
