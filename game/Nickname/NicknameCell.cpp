/*
 * Shows one title and lets the player choose it. The cells share no list of each other: a tap
 * posts kSelected, on which all that observe it drop their mark, and the tapped one then sets its
 * own.
 */
#include "game/Nickname/NicknameCell.h"

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"

void NicknameCell::refreshCell(const Row& title) {
    m_type = title.id;
    ui->m_nameLabel->setString(getLang(title.text));
    ui->m_yesSprite->setVisible(title.isSelected(title.id));
}

void NicknameCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kSelected, [this] { ui->m_yesSprite->setVisible(false); });
}

void NicknameCell::onSelectButtonClick() {
    // Has to come before the mark is set, because this cell hears the notification too and would
    // clear it again.
    CCSafeNotificationCenter::postNotification(kSelected, m_type);
    ui->m_yesSprite->setVisible(true);
}
