/*
 * Builds single cells for scout reports, each through a static create() that fills the cell once
 * and returns it. Three of them rest on a layout and return null when it cannot be created, so
 * callers have to check; MailAllianceHelpCell is put together in code and always returns a cell.
 * MailGeneralSkillCell looks up its mail by uid, while the others show what the caller passes in.
 */
#include "game/Mail/DetectCells.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/MailController.h"
#include "host/PicCircleSprite.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

std::shared_ptr<MailAllianceHelpCell> MailAllianceHelpCell::create(const Dictionary& player) {
    constexpr float kWidth = 640, kHeight = 185, kHeadAt = 120, kNameAt = 55, kLineAt = 25, kFont = 24;
    auto cell = std::make_shared<MailAllianceHelpCell>();
    cell->setContentSize({kWidth, kHeight});
    // The size is set before this, so a row without a player is blank but still takes up its full
    // height.
    if (player.empty()) return cell;
    if (const NodePtr head = PicCircleSprite::create(player.text("pic"))) {
        head->setPosition(kWidth / 2, kHeadAt);
        cell->addChild(head);
    }
    // Parts that are absent leave no gap: level 12, "ABC" and "Bob" give "Lv.12  (ABC)Bob", and
    // the name alone gives "Bob".
    std::string text;
    if (player.has("level")) text += "Lv." + player.text("level") + "  ";
    if (player.has("abbr")) text += "(" + player.text("abbr") + ")";
    auto name = Label::create(text + player.text("name"), kFont);
    name->setName("m_nameText");
    name->setColor(colors::kInk);
    name->setPosition(kWidth / 2, kNameAt);
    cell->addChild(name);
    if (const auto line = CCLoadSprite::createScale9Sprite("Mail_line_02.png")) {
        line->setContentSize({560, 2});
        line->setPosition(kWidth / 2, kLineAt);
        cell->addChild(line);
    }
    return cell;
}

std::shared_ptr<MailGeneralSkillCell> MailGeneralSkillCell::create(const std::string& mailUid) {
    auto cell = std::make_shared<MailGeneralSkillCell>();
    if (!MailGeneralSkillCell_ui::create(*cell)) return nullptr;
    const Value skills = MailController::getMailInfoByMailUid(mailUid).detectReport()["generalSkill"];
    // Without skills in the report the cell is still returned, with the labels as the layout has
    // them.
    if (!skills.isDictionary()) return cell;
    const Dictionary counts = skills.dictionary();
    const auto& ui = *cell->ui;
    // Each call ties a title's text id to the key under which the report keeps that count; the two
    // must stay paired.
    const auto show = [&](Label& name, const char* text, Label& value, const char* key) {
        name.setString(getLang(text));
        value.setString(CC_CMDITOA(counts.number(key)));
    };
    show(*ui.m_name1, "128000", *ui.m_value1, "50000");
    show(*ui.m_name2, "128001", *ui.m_value2, "50001");
    show(*ui.m_name3, "128002", *ui.m_value3, "50002");
    return cell;
}

// The third argument is accepted but not used.
std::shared_ptr<MailItemCell> MailItemCell::create(const std::string& text, const std::string& icon,
                                                   const std::string&) {
    constexpr float kPicture = 85;
    auto cell = std::make_shared<MailItemCell>();
    CCLoadSprite::doResourceByCommonIndex(5, true);
    if (!MailItemCell_ui::create(*cell)) return nullptr;
    cell->ui->m_nameTxt->setString(text);
    addPicture(*cell->ui->m_icon, CCLoadSprite::createSprite(icon), kPicture);
    cell->ui->m_btn->setEnabled(false);
    return cell;
}

std::shared_ptr<MailRewardPreviewCell> MailRewardPreviewCell::create(int type, const Value& amount,
                                                                     const Value& second) {
    constexpr float kPicture = 37;
    auto cell = std::make_shared<MailRewardPreviewCell>();
    if (!MailRewardPreviewCell_ui::create(*cell)) return nullptr;
    const auto& ui = *cell->ui;
    // The amount serves twice: its text is the id that picks picture and name, and its value is
    // shown as the total.
    const std::string id = amount.text("0");
    if (type == R_GOODS) CCCommonUtilsForLua::createGoodsIcon(id, ui.m_picNode, {kPicture, kPicture});
    else addPicture(*ui.m_picNode, CCLoadSprite::createSprite(RewardController::getPicByType(type, id)), kPicture);
    ui.m_nameLabel->setString(RewardController::getNameByType(type, id));
    ui.m_totalLabel->setString(CC_CMDITOA(amount));
    // Without a second value the label is hidden; otherwise its number is followed by "+".
    ui.m_valueLabel->setVisible(static_cast<bool>(second));
    if (second) ui.m_valueLabel->setString(CC_CMDITOA(second) + "+");
    return cell;
}
