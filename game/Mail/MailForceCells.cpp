/*
 * Fills the cells that show troops, dragons and heroes in mails. Each refreshView reads the
 * dictionary info_, looks up names and pictures by the id in it, and writes into the cell's
 * layout. Dragon and hero cells share showLevel and showPicture, while army cells draw their
 * picture through MailArmyInfoIcon. addDragon and addHero turn records of a report into the keys
 * these cells read and append the cells to a section.
 */
#include "game/Mail/MailForceCells.h"

#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmyController.h"
#include "host/ArmyInfo.h"
#include "host/CCLabelZKBMFont.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

// Takes the first screen argument as the cell's dictionary, so one factory serves all four cells.
template <class Cell>
NodePtr createFrom(const Args& args) {
    return Cell::create(args.dictionary(0));
}

const ScreenRows screens{
    {"MailArmyInfoCell",
     createFrom<MailArmyInfoCell>,
     {Dictionary{{"armId", "107000"}, {"num", 1200}, {"starLevel", 3}, {"isAbout", true}}},
     Shown::Node},
    {"MailDragonInfoCell",
     createFrom<MailDragonInfoCell>,
     {Dictionary{{"itemId", "700112"}, {"intimacy", 1234}}},
     Shown::Node},
    {"MailHeroInfoCell", createFrom<MailHeroInfoCell>, {Dictionary{{"itemId", "53501"}, {"level", 12}}}, Shown::Node},
    {"MailArmyInfoIcon",
     createFrom<MailArmyInfoIcon>,
     {Dictionary{{"icon", "ico107900.png"}, {"size", 110}, {"star", 2}, {"grey", false}}},
     Shown::Node},
};

/// The level that an army's id ends with, counted from 1; nothing when it ends otherwise.
std::optional<int> levelOf(std::string_view armyId) {
    // Without this check the subtraction below would wrap around for ids of fewer than two
    // characters.
    if (armyId.size() < 2) return {};
    const std::string_view end = armyId.substr(armyId.size() - 2);
    if (end.find_first_not_of("0123456789") != end.npos) return {};
    // The endings start at 00, hence the 1 added: "107000" gives level 1 and "107009" gives level
    // 10.
    return (end[0] - '0') * 10 + end[1] - '0' + 1;
}

std::string percent(double share) { return decimals(share, 2) + "%"; }

}  // namespace

// Replaces the old label, so that a repeated refresh does not pile up texts.
void MailForceCell::showLevel(const std::string& level) {
    constexpr float kFont = 18;
    constexpr Color3 kRedInk{122, 44, 16};
    ui->m_levelNode->removeAllChildren();
    auto label = Label::create("Lv." + level, kFont, "Helvetica");
    label->setColor(kRedInk);
    ui->m_levelNode->addChild(label);
}

void MailForceCell::showPicture(const std::string& frame, float size) {
    ui->m_headPicNode->removeAllChildren();
    addPicture(*ui->m_headPicNode, CCLoadSprite::createSprite(frame), size);
}

void MailArmyInfoCell::refreshView() {
    constexpr int kPicture = 110;
    const std::string id = info_.text("armId");
    const double count = info_.number("num");
    // Stays empty when the field is absent, so that "no race given" differs from race 0 in the
    // lookups below.
    std::optional<int> race;
    if (info_.has("race")) race = info_.integer("race");
    // A negative count leaves the text blank; 0 is still shown. A "~" marks an estimated number.
    ui->m_numText->setString(count < 0 ? "" : std::string(info_.boolean("isAbout") ? "~" : "") + CC_CMDITOA(count));
    ui->m_headPicNode->removeAllChildren();
    // Only ids known to ArmyInfo get a picture. Level and name below are set regardless.
    if (ArmyInfo::byId(id)) {
        ui->m_headPicNode->addChild(MailArmyInfoIcon::create({{"icon", ArmyController::getArmyIconById(id, race)},
                                                              {"size", kPicture},
                                                              {"star", info_.integer("starLevel")},
                                                              {"grey", false}}));
    }
    ui->m_levelNode->removeAllChildren();
    if (const auto level = levelOf(id)) {
        // A level without a badge picture leaves the place empty.
        if (const auto badge = CCLoadSprite::createSprite("Roman_" + std::to_string(*level) + ".png"))
            ui->m_levelNode->addChild(badge);
    }
    ui->m_nameText->setString(ArmyController::getArmyNameById(id, race));
}

// Two records are used: the dragon's own gives level and friendship, while the one named by its
// "base_id" gives name and head picture.
void MailDragonInfoCell::refreshView() {
    constexpr float kPicture = 90;
    const std::string id = info_.text("itemId");
    const std::string base = fieldOf(id, "base_id");
    ui->m_nameText->setString(CCCommonUtilsForLua::getNameById(base));
    const double points = info_.number("intimacy");
    const double whole = tonumber(fieldOf(id, "friendship"));
    // Guards the division: without a positive full value the text is a plain "0%". With 1234
    // points of 5000 the share is 24.68.
    const bool hasShare = points > 0 && whole > 0;
    ui->m_numText->setString(getLang("164330", hasShare ? percent(points * 100 / whole) : "0%"));
    showLevel(fieldOf(id, "level"));
    showPicture(fieldOf(base, "head_icon") + ".png", kPicture);
}

void MailHeroInfoCell::refreshView() {
    constexpr float kPicture = 80;
    const std::string id = info_.text("itemId");
    const std::string title = fieldOf(id, "title");
    ui->m_nameText->setString(getLang(title) + " " + CCCommonUtilsForLua::getNameById(id));
    showLevel(info_.text("level"));
    const std::string picture = fieldOf(id, "pic") + ".png";
    // Falls back to a general head when the hero's own picture has no sprite frame.
    showPicture(CCLoadSprite::getSF(picture) ? picture : "hero_head_1.png", kPicture);
}

std::shared_ptr<MailArmyInfoIcon> MailArmyInfoIcon::create(const Dictionary& info) {
    constexpr float kBadgeScale = 0.8F, kFont = 8;
    // The sheets are requested before any sprite is made from them.
    for (const int sheets : {200, 201, 202, 203, 204}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto icon = std::make_shared<MailArmyInfoIcon>();
    const auto size = static_cast<float>(info.number("size"));
    const int stars = info.integer("star");
    const bool isGrey = info.boolean("grey");
    if (const auto picture = CCLoadSprite::createSprite(info.text("icon"))) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
        CCCommonUtilsForLua::setSpriteGray(picture.get(), isGrey);
        icon->addChild(picture);
    }
    // Fewer than one star means no badge, and the icon is returned with its picture alone.
    const auto badge = stars < 1 ? nullptr : CCLoadSprite::createSprite("soldier_star_lv.png");
    if (!badge) return icon;
    badge->setScale(kBadgeScale);
    // Offsets grow with the icon: at size 110 the badge sits 34.375 to the right and 41.25 up.
    badge->setPosition(size * 5 / 16, size * 3 / 8);
    CCCommonUtilsForLua::setSpriteGray(badge.get(), isGrey);
    icon->addChild(badge);
    if (const NodePtr number = CCLabelZKBMFont::create3(std::to_string(stars), "pve_fnt_boss.fnt", kFont)) {
        // The number is a child of the badge, so it is centred in the badge's unscaled size and
        // shrinks along with it.
        const Size room = badge->getContentSize();
        number->setPosition(room.width / 2, room.height / 2);
        badge->addChild(number);
    }
    return icon;
}

// Appends one cell for each record, passing "dragonId" on as "itemId" and "friendly" as
// "intimacy".
void addDragon(MailCommonBg& section, const Array& dragons) {
    for (const Dictionary& dragon : dragons.records()) {
        section.append(
            MailDragonInfoCell::create({{"itemId", dragon.text("dragonId")}, {"intimacy", dragon.number("friendly")}}));
    }
}

// A hero without a level is shown as level 1.
void addHero(MailCommonBg& section, const Dictionary& hero) {
    section.append(MailHeroInfoCell::create({{"itemId", hero.text("generalId")}, {"level", hero.text("level", "1")}}));
}
