/*
 * Keeps the player's own fortress and the level table, and sends the commands that place, speed
 * up, empty and remove a fortress. m_data is the shared state: it is null until the server has
 * answered, and each reply to the info command replaces it and notifies the screens. Other replies
 * either patch m_data or fetch the fortress anew, then announce the change to the map. Events from
 * outside come in through fireCommonEvent(), which does nothing while the feature is switched off.
 */
#include "game/CivFortress/CivFortressController.h"

#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "engine/Sprite.h"
#include "game/WorldMapView/LuaWorldController.h"
#include "game/civilization/CivilizationController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/Skeletons.h"
#include "game/utility/TakeIn.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/WorldMapView.h"

namespace {

/// The fortress of one player. The same command asks for everybody's, so a reply goes to whoever asked for its owner.
class GetCivFortressInfo : public LuaCommandBase {
public:
    GetCivFortressInfo(std::string owner, bool isNamed, CivFortressController::Told told)
        : LuaCommandBase("civilizationCastle.info"), owner_(std::move(owner)), told_(std::move(told)) {
        // Without "targetUid" the command asks for the player's own fortress.
        if (isNamed) putParam("targetUid", owner_);
    }

    // With requests for A and B under way, a reply that names B is refused by the request for A
    // and taken by the one for B. A reply without a uid can't be told apart and passes on the base
    // check alone.
    bool isAnsweredBy(const Dictionary& reply) const override {
        const std::string uid = reply.dictionary("params").text("uid");
        return LuaCommandBase::isAnsweredBy(reply) && (uid.empty() || uid == owner_);
    }

protected:
    void onReply(const Dictionary& params) override { told_(std::make_shared<CivFortress>(params)); }

private:
    std::string owner_;
    CivFortressController::Told told_;
};

}  // namespace

void CivFortressController::initConfigData(const Dictionary& config) {
    constexpr int kSecondsInMinute = 60;
    const Dictionary group = config.dictionary("civilization_fortress");
    // A key missing from the configuration leaves the present value as it is.
    m_productId = group.text("k1", m_productId);
    // Turned into whole minutes, with the rest dropped: 150 seconds become 2.
    if (group.has("k2")) m_productOffTime = group.integer("k2") / kSecondsInMinute;
    m_productRewardTime = group.number("k3", m_productRewardTime);
}

void CivFortressController::initDataEnd() {
    if (!isFunOpenByKey("civilization_fortress_on")) return;
    // The old fortress is dropped before the new one is asked for, so until the reply comes the
    // methods here find no m_data and have to allow for that.
    m_data = nullptr;
    // Makes the next lookup read the level rows again.
    m_xmlData.clear();
    getCivFortressInfoCmd();
}

void CivFortressController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (!isFunOpenByKey("civilization_fortress_on")) return;
    if (newKey == "openCivFortressMoreView") {
        openFull("CivFortressMoreView", {data}, {.needLayout = false});
    } else if (newKey == "placeCivFortress") {
        // While the host doesn't tell where he is, he isn't at home either.
        if (GlobalData::playerInfo().get<int>("crossFightSrcServerId") != -1)
            CCCommonUtilsForLua::flyHint(getLang("137705"));
        else startPlacing();
    } else if (newKey == "placeOrViewCivFortrss") {
        placeOrViewCivFortrss();
    } else if (!data.isDictionary()) {
        // The events below read from a dictionary or write into it, so any other kind of data ends
        // here.
        return;
    } else if (newKey == "getCivFortressStatus") {
        // The event has no return value; the answer goes into the dictionary that came with it.
        data.dictionary().set("status", getCivFortressStatus());
    } else if (newKey == "speedUpCivFortress") {
        const Dictionary cost = data.dictionary();
        speedUpCivFortress(cost.integer("isGold") != 0, cost.integer("itemCount"), cost.text("itemUuid"));
    } else if (newKey == "getCivFortressFigure") {
        data.dictionary().set("cifFortressFigure", getCivFortressFigure().first);
    }
}

void CivFortressController::getCivFortressInfoCmd() {
    const auto told = [this](const std::shared_ptr<CivFortress>& fortress) {
        // Set before the notification, so that whoever hears it reads the new fortress. It is a
        // new object, not the old one changed.
        m_data = fortress;
        CCSafeNotificationCenter::postNotification(getInfoNotifyKey);
    };
    std::make_shared<GetCivFortressInfo>(GlobalData::playerInfo().uid(), false, told)->send();
}

// The reply goes only to the caller's function and leaves m_data, the player's own fortress,
// alone.
void CivFortressController::getOtherCivFortressInfo(const std::string& uid, Told told) {
    std::make_shared<GetCivFortressInfo>(uid, true, std::move(told))->send();
}

// The table is read on the first call and kept. The answer is null for a level without a row, and
// since initDataEnd() empties the table, the pointer shouldn't be held for longer than the call at
// hand.
const CivFortressLevel* CivFortressController::getCivFortressXmlData(int level) {
    if (m_xmlData.empty()) {
        for (const auto& [id, entry] : getGroupByKey("civilization_fortress").records()) {
            const CivFortressLevel row(entry);
            m_xmlData.emplace(row.level, row);
        }
    }
    return findIn(m_xmlData, level);
}

bool CivFortressController::checkPlaceEnoughRes() {
    // Without a told fortress the level is unknown, so the answer is no. Otherwise wood, iron and
    // civilization score must each cover the cost, and having exactly the amount is enough.
    const CivFortressLevel* row = m_data ? getCivFortressXmlData(m_data->level) : nullptr;
    return row && row->wood <= CCCommonUtilsForLua::getCurResourceByType(WorldResourceType::Wood) &&
           row->iron <= CCCommonUtilsForLua::getCurResourceByType(WorldResourceType::Iron) &&
           row->integral <= civilizations().getCivilizationScore();
}

void CivFortressController::placeCivFortress() {
    if (checkPlaceEnoughRes()) startPlacing();
    else CCCommonUtilsForLua::flyHint(getLang("E100002"));
}

void CivFortressController::startPlacing() {
    // The same scale as that of the fortress on the map, so the preview has the size of what will
    // stand there.
    constexpr float kFigureScale = 1.4F;
    // A function rather than a node, so each call builds a fresh figure.
    const auto figure = [] {
        NodePtr node = getCivFortressFigure().first;
        node->setScale(kFigureScale);
        return node;
    };
    LuaWorldController::getInstance().setPlaceData({figure, [this](int index) { startPlaceCmd(index); }});
}

void CivFortressController::viewCivFortress() {
    // It stands on the map of his own kingdom.
    if (GlobalData::playerInfo().isAwayFromHome()) return CCCommonUtilsForLua::flyHint(getLang("137705"));
    // Before the first reply there is no place to go to, and the call does nothing.
    if (m_data) goToWorldTile(m_data->pointId);
}

void CivFortressController::placeOrViewCivFortrss() {
    // Any status other than None, construction included, leads to the fortress on the map.
    getCivFortressStatus() == CivFortress::None ? placeCivFortress() : viewCivFortress();
}

// The reply brings the remaining resources, and the score only if it was told. The new fortress
// itself isn't taken from it, so it is fetched at the end, after the tile has been told to redraw.
void CivFortressController::startPlaceCmd(int index) {
    request(this, "civilizationCastle.place", {{"pointId", index}}, [this, index](const Dictionary& reply) {
        GlobalDataCtr::updateResourceInfo(reply.dictionary("resource"));
        if (reply.has("civilizationScore")) civilizations().setCivilizationScore(reply.number("civilizationScore"));
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
        getCivFortressInfoCmd();
    });
}

std::pair<NodePtr, CivFortressController::FigureKind> CivFortressController::getCivFortressFigure() {
    constexpr Vec2 kPlace{-20, -40};
    NodePtr figure;
    FigureKind kind = SkeletonFigure;
    // The animated figure is used only if its download is there. If that is missing or can't be
    // built, the plain picture below takes its place, and the kind tells the caller which of the
    // two it got.
    if (DynamicResourceController2::checkDynamicResource("civFortress_face")) {
        figure = createDownloadedSkeleton("civ_fortress.json", "sk_civ_fortress.atlas", "zhuanghuo");
        constexpr float kAnySize = 9999;
        if (figure) figure->setContentSize(kAnySize, kAnySize);
    }
    if (!figure) {
        kind = SpriteFigure;
        CCLoadSprite::doLoadResource("Imperial/Imperial_22.plist");
        figure = CCLoadSprite::createSprite("pic443000_2.png");
        if (figure) figure->setAnchorPoint(0.5F, 0);
    }
    // An empty node instead of null, as callers scale the result without checking it.
    if (!figure) return {Node::create(), kind};
    figure->setPosition(kPlace);
    return {figure, kind};
}

void CivFortressController::settleCivFortress(std::function<void(int)> taken) {
    request(this, "civilizationCastle.settle", {}, [this, taken = std::move(taken)](const Dictionary& reply) {
        // m_data may have been dropped by initDataEnd() while the request was under way.
        if (m_data) {
            m_data->resourceNum = 0;
            m_data->lastSettleTime = secondsOf(reply["lastSettleTime"]);
        }
        // Called after the store has been set to 0, so the caller's function already finds m_data
        // emptied.
        taken(reply.integer("gainCount"));
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
    });
}

void CivFortressController::removeCivFortress() {
    request(this, "civilizationCastle.remove", {}, [this](const Dictionary&) {
        // Set at once, without waiting for the fetch below, so that placeOrViewCivFortrss() offers
        // placing again straight away.
        if (m_data) m_data->status = CivFortress::None;
        getCivFortressInfoCmd();
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
        CCCommonUtilsForLua::flyHint(getLang("310037"));
    });
}

void CivFortressController::speedUpCivFortress(bool isGold, int itemCount, const std::string& itemUuid) {
    Dictionary params{{"isGold", isGold ? 1 : 0}};
    // The item fields are sent only when items pay; a payment in gold carries nothing but the
    // flag.
    if (!isGold) {
        params.set("itemCount", itemCount);
        params.set("itemUuid", itemUuid);
    }
    request(this, "civilizationCastle.speedUp", params, [this](const Dictionary& reply) { onSpeedUp(reply); });
}

void CivFortressController::onSpeedUp(const Dictionary& reply) {
    const double end = secondsOf(reply["buildTime"]);
    if (m_data) m_data->buildTime = end;
    // An end that has passed means the fortress stands: at time 1000, an end of 999 completes it,
    // while 1000 or 1400 leaves it under construction with the new end.
    if (end < getTimeStamp()) {
        if (m_data) m_data->status = CivFortress::Standing;
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
    }
    // Items are taken off only when the reply says that gold wasn't used, while the gold left is
    // taken over in both cases.
    if (reply.text("isGold") == "0") takeCount(reply);
    takeGold(reply, "remainGold");
    // Posted last, when the fortress, items and gold are up to date; the new end goes along as
    // text, in seconds.
    CCSafeNotificationCenter::postNotification(kCivFortressSpeedupBack, numberText(end));
}
