/*
 * Draws one row of the equipment panel and handles its buttons. The row's key decides everything:
 * three fixed words make it a way to more pieces, and other keys are looked up as the uuid of a
 * piece. show() stores the key and sets the size before it fills the row, and the click handlers
 * read that key again later. The panel supplies the parameters and the wearer's level. When they
 * describe a preset, wearers come from the preset's own data and putting on goes straight to its
 * callback.
 */
#include "game/hero/NewUI/HeroEquipCell.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/QueueController.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/NewHeroEquipPanel.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr float kWidth = 640;
constexpr float kPieceHeight = 148;
constexpr float kMoreHeight = 150;
constexpr float kLineHeight = 23;
constexpr int kMostLines = 9;

constexpr Color3 kTooHigh = colors::kRed;
constexpr Color3 kFits = colors::kGreen;

EquipInfo pieceOf(const std::string& uuid) { return host::EquipmentController::getMyEquipInfoByUuid(uuid); }

/// Heroes who guard a building keep what they wear.
bool mayNotChange(const std::string& heroId) {
    // An id that belongs to no hero gives false, so such a wearer holds nothing back.
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    return hero && hero->state == HeroState::Garrison && !isFunOpenByKey("general_station_equip");
}

// Both an empty id and "0" stand for a wearer who is not a hero.
bool isHero(const std::string& wearerId) { return !wearerId.empty() && wearerId != "0"; }

}  // namespace

std::shared_ptr<HeroEquipCell> HeroEquipCell::create(NewHeroEquipPanel& panel) {
    auto cell = std::make_shared<HeroEquipCell>();
    if (!HeroEquipCell_ui::create(*cell)) return nullptr;
    // A plain pointer: the panel has to outlive its rows.
    cell->panel_ = &panel;
    return cell;
}

// Static, as it needs no row, and show() uses it too, so both get the same height for a key. A
// piece with 4 lines takes 148 + 4 * 23 = 240.
Size HeroEquipCell::sizeOf(const std::string& key) {
    if (key == kMoreEquip || key == kMoreSuit || key == kMoreCrystal) return {kWidth, kMoreHeight};
    constexpr float kWithoutLines = 240;
    const EquipInfo piece = pieceOf(key);
    if (!piece || !piece.get<Value>("showDias")) return {kWidth, kWithoutLines};
    return {kWidth, kPieceHeight + kLineHeight * static_cast<float>(piece.showDias().size())};
}

void HeroEquipCell::show(const std::string& key, bool isFirst) {
    key_ = key;
    const Size size = sizeOf(key);
    // Comes before showPiece(), which places its upper part by this height.
    setContentSize(size);
    ui->m_topLine->setVisible(isFirst);
    ui->m_topLine->setPositionY(size.height);
    const bool isMore = key == kMoreEquip || key == kMoreSuit || key == kMoreCrystal;
    ui->m_getMoreNode->setVisible(isMore);
    ui->m_equipNode->setVisible(!isMore);
    // A row can be shown again with another key, so the old lines go first, and both halves get
    // their visibility set each time.
    ui->m_linesNode->removeAllChildren();
    if (isMore) showMore();
    else showPiece();
}

void HeroEquipCell::showMore() {
    constexpr int kFirstSite = 119014;
    constexpr int kSites = 6;
    const int slot = panel_->param().equipType;
    std::string text;
    // Site 2 puts the name from text 119016 into the sentence; a slot from 6 on has no such name
    // and takes 111664.
    if (key_ == kMoreEquip)
        text = getLang("119058", getLang(slot < kSites ? std::to_string(kFirstSite + slot) : "111664"));
    else text = getLang(key_ == kMoreSuit ? "190017" : "111653");
    ui->m_labelGetMore->setString(text);
}

void HeroEquipCell::showPiece() {
    const EquipInfo piece = pieceOf(key_);
    const Dictionary lines = piece.showDias();
    constexpr float kBetweenLines = 3;
    float y = kBetweenLines;
    for (int line = 1; line <= kMostLines; ++line) {
        const std::string textId = lines.text(std::to_string(line));
        // A missing number leaves no gap, because y moves on only after a line was added. The
        // lines grow upwards from the bottom: the first at 3, the second at 26.
        if (textId.empty()) continue;
        constexpr float kMargin = 40;
        const auto add = [&](std::string text, Color3 color, float x, float anchor) {
            auto label = Label::create(std::move(text), 18);
            label->setColor(color);
            label->setAnchorPoint(anchor, 0);
            label->setPosition(x, y);
            ui->m_linesNode->addChild(label);
        };
        add(getLang(textId), colors::kText, kMargin, 0);
        // Anchored at its right edge, 40 from the row's end, so values of different lengths line
        // up there. It is asked for by the line's number, not by its place in the row.
        add(piece.getBuffStr(line), colors::kGood, kWidth - kMargin, 1);
        y += kLineHeight;
    }
    // Puts the upper part right above the lines: in a row 240 high it starts at 92.
    ui->m_equipNode->setPositionY(getContentSize().height - kPieceHeight);

    ui->m_picNode->removeAllChildren();
    // The background by colour comes first, so the icon is drawn over it.
    for (const auto& picture :
         {CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(piece.getColor())),
          CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(piece.getEquipId()), CCLoadSpriteType_EQUIP)}) {
        if (!picture) continue;
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), 100, true);
        ui->m_picNode->addChild(picture);
    }
    ui->m_nameLabel->setString(getLang(piece.getName()));
    ui->m_lvLabel->setString(getLang("102203") + std::to_string(piece.getLevel()));

    const HeroEquipParam& param = panel_->param();
    // A piece of exactly the wearer's level still fits. One that is too high shows the reason in
    // place of its wearer.
    const bool fits = piece.getLevel() <= panel_->wearerLevel();
    ui->m_lvLabel->setColor(fits ? kFits : kTooHigh);
    ui->m_descLabel->setString(fits ? wearer() : getLang("169705"));
    const bool isForLord = param.isPreset() && param.heroId == SettingListPlayerId;
    const auto* preset = findIn(param.extendData, key_);
    // In a preset the lord can't put on a piece that is marked for heroes; one without an entry in
    // the preset is not refused.
    const bool isRefused = isForLord && preset && preset->isHero;
    ui->m_putOnBtn->setEnabled(fits && !isRefused);
}

std::string HeroEquipCell::titleOf(const std::string& heroId) {
    // The lord's id, an empty one and "0" share one text, so fieldOf() is asked for real heroes
    // only.
    return isHero(heroId) && heroId != SettingListPlayerId ? getLang(fieldOf(heroId, "title")) : getLang("169702");
}

std::string HeroEquipCell::wearer() const {
    const HeroEquipParam& param = panel_->param();
    if (param.isPreset()) {
        const auto* preset = findIn(param.extendData, key_);
        return preset && preset->m_on ? titleOf(preset->m_heroId) : "";
    }
    const EquipInfo piece = pieceOf(key_);
    return piece.getBeOn() ? titleOf(piece.getHeroId()) : "";
}

void HeroEquipCell::onPutOnClick() {
    const HeroEquipParam& param = panel_->param();
    // A preset changes nothing that is worn now, so the checks on garrisoned heroes and the
    // question to the player are skipped.
    if (param.isPreset()) {
        param.equipPutOnFun(key_);
        return;
    }
    if (mayNotChange(param.heroId)) {
        CCCommonUtilsForLua::flyHint(getLang("169735"));
        return;
    }
    const EquipInfo piece = pieceOf(key_);
    if (!param.equipCall || !piece) return;
    // A free piece goes on at once. One that is worn needs a wearer who may give it up, and then
    // the player's consent.
    if (!piece.getBeOn()) {
        param.equipCall(key_);
    } else if (mayNotChange(piece.getHeroId())) {
        CCCommonUtilsForLua::flyHint(getLang("169736"));
    } else {
        // Callback and uuid are copied, as the row may show another key by the time the player
        // answers.
        const auto take = tied(panel_, [call = param.equipCall, uuid = key_] { call(uuid); });
        YesNoDialog::show(getLang("169703", wearer()), take).showCancelButton();
    }
}

void HeroEquipCell::onGetMoreClick() {
    // Crystals don't need the forge, so this comes before the checks on it.
    if (key_ == kMoreCrystal) {
        LuaController::openPopViewInLua({{"name", "EquipLongjingView"}});
        return;
    }
    const int forge = FunBuildController::getMaxLvBuildByType(FUN_BUILD_FORGE);
    if (forge == 0) {
        CCCommonUtilsForLua::flyHint(getLang("106225"));
    } else if (QueueController::getMinTimeQidByType(TYPE_BUILDING, std::to_string(forge)) != QID_MAX) {
        YesNoDialog::show(getLang("119975"));
    } else if (key_ == kMoreEquip) {
        LuaController::openPopViewInLua(
            {{"name", "EquipmentListView"}, {"site", std::to_string(panel_->param().equipType)}});
    } else {
        LuaController::openPopViewInLua({{"name", "SuitListView"}});
    }
}
