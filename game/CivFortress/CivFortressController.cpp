#include "game/CivFortress/CivFortressController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "engine/Sprite.h"
#include "game/WorldMapView/LuaWorldController.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"

void CivFortressController::initConfigData(const Dictionary& config) {
    const Dictionary group = config.dictionary("civilization_fortress");
    productItem = group.integer("k1", productItem);
    if (group.has("k2")) productMinutes = group.integer("k2") / 60;
    settleInterval = group.number("k3", settleInterval);
}

void CivFortressController::initDataEnd() {
    if (!isFunOpenByKey("civilization_fortress_on")) return;
    m_data = {};
    getCivFortressInfoCmd();
}

void CivFortressController::getCivFortressInfoCmd() {
    request("civilizationCastle.info", {}, [this](const Dictionary& reply) {
        m_data = reply;
        CCSafeNotificationCenter::postNotification(getInfoNotifyKey);
    });
}

void CivFortressController::fireCommonEvent(std::string_view newKey, const Value& data) {
    if (!isFunOpenByKey("civilization_fortress_on")) return;
    if (newKey == "openCivFortressMoreView") {
        openFull("CivFortressMoreView", {data}, {.needLayout = false});
    } else if (newKey == "placeCivFortress") {
        placeCivFortress();
    } else if (newKey == "placeOrViewCivFortrss") {
        getCivFortressStatus() == 0 ? placeCivFortress() : viewCivFortress();
    } else if (!data.isDictionary()) {
        return;
    } else if (newKey == "getCivFortressStatus") {
        data.dictionary().set("status", getCivFortressStatus());
    } else if (newKey == "speedUpCivFortress") {
        speedUpCivFortress(data.dictionary());
    } else if (newKey == "getCivFortressFigure") {
        data.dictionary().set("cifFortressFigure", getCivFortressFigure());
    }
}

void CivFortressController::placeCivFortress() {
    constexpr int kAtHome = -1;
    if (GlobalData::playerInfo().get<int>("crossFightSrcServerId") != kAtHome) {
        CCCommonUtilsForLua::flyHint(getLang("137705"));
        return;
    }
    constexpr float kFigureScale = 1.4F;
    const auto figure = [] {
        NodePtr node = getCivFortressFigure();
        node->setScale(kFigureScale);
        return node;
    };
    LuaWorldController::getInstance().setPlaceData({figure, [this](int index) { startPlaceCmd(index); }});
}

void CivFortressController::startPlaceCmd(int index) {
    request("civilizationCastle.place", {{"pointId", index}}, [this, index](const Dictionary& reply) {
        if (reply.has("resource")) GlobalDataCtr::updateResourceInfo(reply.dictionary("resource"));
        if (reply.has("civilizationScore")) GlobalData::playerInfo().setCivilizationScore(reply.integer("civilizationScore"));
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
        getCivFortressInfoCmd();
    });
}

void CivFortressController::removeCivFortress() {
    request("civilizationCastle.remove", {}, [this](const Dictionary&) {
        m_data.set("status", 0);
        getCivFortressInfoCmd();
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE);
        CCCommonUtilsForLua::flyHint(getLang("310037"));
    });
}

NodePtr CivFortressController::getCivFortressFigure() {
    if (const auto figure = CCLoadSprite::createSprite("pic443000_2.png")) return figure;
    return Node::create();
}

void CivFortressController::viewCivFortress() {
    SceneController::gotoWorldTile(m_data.integer("pointId"));
    PopupViewController::forceClearAll(true);
}

void CivFortressController::speedUpCivFortress(const Dictionary& cost) {
    Dictionary params{{"isGold", cost.integer("isGold")}};
    if (cost.integer("isGold") == 0) {
        params.set("itemCount", cost.integer("itemCount"));
        params.set("itemUuid", cost.text("itemUuid"));
    }
    request("civilizationCastle.speedUp", params, [this](const Dictionary& reply) {
        m_data.set("buildTime", reply.number("buildTime"));
        if (reply.has("remainGold")) {
            GlobalData::playerInfo().setGold(reply.number("remainGold"));
            CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
        }
    });
}
