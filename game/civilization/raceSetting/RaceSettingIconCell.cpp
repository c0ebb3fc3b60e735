/*
 * Builds a small picture with a name, and a description that a touch brings up. The description
 * starts hidden, onTouchBegan shows it, and the next move, end or cancel of the touch hides it
 * again.
 */
#include "game/civilization/raceSetting/RaceSettingIconCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

std::shared_ptr<RaceSettingIconCell> RaceSettingIconCell::create(const std::string& name, const std::string& words,
                                                                 const std::string& icon) {
    constexpr float kIcon = 70;
    auto cell = std::make_shared<RaceSettingIconCell>();
    if (!RaceSettingIconCell_ui::create(*cell)) return nullptr;
    cell->showWords(false);
    // Without a name the cell comes back bare but not null, so the caller still gives it a place.
    if (name.empty()) return cell;
    const auto& u = *cell->ui;
    u.m_aniNameLabel1_1->setString(getLang(name));
    u.m_desNameTxt->setString(getLang(name));
    u.m_desContentTxt->setString(getLang(words));
    // A missing picture leaves the texts standing.
    if (const auto picture = CCLoadSprite::createSprite(icon + ".png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kIcon, true);
        u.m_aniPicNode1_1->addChild(picture);
    }
    return cell;
}

bool RaceSettingIconCell::onTouchBegan(float x, float y) {
    const bool isHeld = isTouchInside(ui->spr_bg, x, y);
    if (isHeld) showWords(true);
    return isHeld;
}
