/*
 * Fills the head of a scout mail for both directions: whom the player scouted, and who scouted the
 * player. Each create() looks up the mail, builds the layout, sets the touch area and fills in the
 * labels, or returns null when mail or layout is missing. A touch counts only inside target_, and
 * its tap ends in tapped(), which reads the mail again. For a scouted target that leads to its
 * place on the map, for a scouting player to the view of that player.
 */
#include "game/Mail/DetectHeaders.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/PicCircleSprite.h"
#include "host/PlayerInfo.h"
#include "host/PlayerInfoBtnPopUpView.h"
#include "host/ServerInfo.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

using enum WorldCityType;

bool isOnDarkSoil(WorldCityType tile) {
    return tile == Throne || tile == Trebuchet || tile == Tile_allianceArea || tile == tile_flagsbuilding ||
           tile == tile_Cannon || tile == KingdomMiracle;
}

/// An alliance building that nobody defends: its picture, and its name when it has none of its own.
struct Building {
    const char* picture;
    std::string name;
};
// The last line serves the alliance area, the one building left after the flag and the cannon, as
// showTarget() calls this for these three only. A missing count is taken as "1".
Building emptyBuilding(WorldCityType tile, const Dictionary& owner) {
    if (tile == tile_flagsbuilding) return {"alliance_flag.png", getLang("115534")};
    if (tile == tile_Cannon) return {"alliance_cannon.png", getLang("164147")};
    return {"territory_building_lv0.png", getLang("115312", owner.text("count", "1"))};
}

/// The tile on the map of the server that the mail tells of.
Value pointOf(const MailInfo& mail, int tile) {
    // The same index is resolved differently from SERVER_BATTLE_FIELD upwards, so the mail must
    // already carry the right server type when this is called.
    const int serverType = mail.serverType();
    return serverType >= SERVER_BATTLE_FIELD ? WorldController::getPointByMapTypeAndIndex(tile, serverType)
                                             : WorldController::getPointByIndex(tile);
}

}  // namespace

// "ABC" and "Bob" give "(ABC)Bob"; without an alliance the name stands alone, with no empty
// brackets.
std::string nameWithAlliance(const Dictionary& player) {
    const std::string alliance = player.text("abbr");
    return (alliance.empty() ? "" : "(" + alliance + ")") + player.text("name");
}

bool DetectHeader::onTouchBegan(float x, float y) { return isTouchInside(target_, x, y); }

void DetectHeader::onTap(float, float) { tapped(); }

std::shared_ptr<DetectPlayerInfoCell> DetectPlayerInfoCell::create(const std::string& mailUid) {
    auto cell = std::make_shared<DetectPlayerInfoCell>();
    const MailInfo mail = MailController::getMailInfoByMailUid(mailUid);
    if (!mail || !DetectPlayerInfoCell_ui::create(*cell)) return nullptr;
    cell->mailUid_ = mailUid;
    cell->target_ = cell->ui->m_posBG;
    cell->setTouchEnabled(true);
    const Dictionary report = mail.detectReport();
    // A report without a user means that the scouting brought nothing: the fail node replaces the
    // player's. Touches stay enabled, but tapped() stops when it finds no "pointId".
    const bool isKnown = report["user"].isDictionary();
    cell->ui->m_palyInfoNode->setVisible(isKnown);
    cell->ui->m_failNode->setVisible(!isKnown);
    if (isKnown) cell->showTarget(mail, report);
    else cell->ui->m_failText->setString(getLang("114005"));
    return cell;
}

void DetectPlayerInfoCell::showTarget(const MailInfo& mail, const Dictionary& report) {
    const Dictionary owner = report.dictionary("user");
    const WorldCityType tile = mail.pointType();
    // Has to come before pointOf(), which reads the type back from the mail to resolve the tile's
    // index.
    if (owner.has("serverType")) mail.set("serverType", owner.integer("serverType"));
    const char* banner = isOnDarkSoil(tile) ? "Mail_darksoil.png" : "Mail_zhencha_succeed.png";
    ui->m_battlePicNode->addChild(CCLoadSprite::createSprite(banner));

    const bool isBuilding = tile == Tile_allianceArea || tile == tile_flagsbuilding || tile == tile_Cannon;
    std::string name = nameWithAlliance(owner);
    NodePtr head;
    // An undefended building shows its own picture instead of a player's head. Its name is added
    // only when the owner has none, so a flag of "ABC" reads "(ABC)" and then the building's name.
    if (isBuilding && owner.integer("noDef") == 1) {
        const Building building = emptyBuilding(tile, owner);
        head = PicCircleSprite::create(building.picture);
        if (owner.text("name").empty()) name += building.name;
    } else {
        std::string picture = owner.text("pic");
        // A barbarian camp takes picture and name from its configuration, which replaces the name
        // built above. The level is still added after it if the report has one.
        if (tile == Barbarian) {
            const std::string camp = report.text("barbarionConfigId");
            picture = fieldOf(camp, "head") + ".png";
            name = CCCommonUtilsForLua::getNameById(camp);
        }
        head = PicCircleSprite::create(picture, owner.integer("picVer"), owner.text("uid"));
        if (owner.has("lv")) name += " Lv." + owner.text("lv");
    }
    if (head) ui->m_playHeadNode->addChild(head);
    ui->m_playName->setString(name);
    // Without a place the coordinates are left as the layout has them; everything else is filled
    // in by now.
    if (!owner.has("pointId")) return;
    const HostRef point(pointOf(mail, owner.integer("pointId")));
    ui->m_playPoint->setString("X:" + point.get<std::string>("x") + " Y:" + point.get<std::string>("y"));
}

void DetectPlayerInfoCell::tapped() {
    const MailInfo mail = getMail();
    const Dictionary owner = mail.detectReport().dictionary("user");
    if (!owner.has("pointId")) return;
    const int tile = owner.integer("pointId");
    MailController::stopReturnToChat();
    WorldController::setOpenTargetIndex(tile);
    const Value point = pointOf(mail, tile);
    // Compared before the jump, so that a server type changed by it cannot alter the answer. It is
    // true when the mail points to a battlefield server while the player is on a server below that
    // type.
    const bool isElsewhere = mail.serverType() >= SERVER_BATTLE_FIELD && GlobalData::serverType() < SERVER_BATTLE_FIELD;
    // Set before goToWorldPoint(), so that the jump already finds the server of the target.
    if (owner.has("serverId")) GlobalData::playerInfo().set("currentServerId", owner.integer("serverId"));
    goToWorldPoint(point);
    // Only now: it would have gone with the other popups.
    if (isElsewhere) YesNoDialog::show(getLang("140195"));
}

std::shared_ptr<DetectedByPlayerCell> DetectedByPlayerCell::create(const std::string& mailUid) {
    auto cell = std::make_shared<DetectedByPlayerCell>();
    const MailInfo mail = MailController::getMailInfoByMailUid(mailUid);
    if (!mail || !DetectedByPlayerCell_ui::create(*cell)) return nullptr;
    cell->mailUid_ = mailUid;
    cell->target_ = cell->ui->m_headBG;
    cell->setTouchEnabled(true);
    const auto& ui = *cell->ui;
    if (const NodePtr head =
            PicCircleSprite::create(mail.get<std::string>("pic"), mail.get<int>("picVer"), mail.fromUid())) {
        ui.m_playHeadNode->addChild(head);
    }
    const auto name = mail.get<std::string>("detecterName");
    ui.m_nameText->setString(name);
    ui.m_tipText->setString(mail.contents());
    // With no name to show, the tip moves to the height of the name's label and leaves no empty
    // line above it.
    if (name.empty()) ui.m_tipText->setPositionY(ui.m_nameText->getPositionY());
    return cell;
}

void DetectedByPlayerCell::tapped() {
    const MailInfo mail = getMail();
    const std::string uid = mail.fromUid();
    // A mail without a sender's uid or name has nobody to show, so the tap does nothing.
    if (uid.empty() || mail.fromName().empty()) return;
    // The player's own uid opens the role view; anyone else opens the popup for other players.
    if (uid == GlobalData::playerInfo().uid())
        LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", uid}});
    else PlayerInfoBtnPopUpView::show(mail.fromName(), uid);
}
