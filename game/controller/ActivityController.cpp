#include "game/controller/ActivityController.h"

#include <algorithm>
#include <array>

#include "CommonLib/Analytics.h"
#include "CommonLib/Openers.h"
#include "game/fortress/FortressController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"

std::shared_ptr<ActivityEventObjForLua> ActivityController::createActObjByParams(const Dictionary& params) {
    constexpr std::array kOwnTypes = {35, 37, 38, 39, 47, 54, 57, 58};
    const std::string id = params.text("id");
    if (id.empty()) return nullptr;
    const int type = Value(CCCommonUtilsForLua::getPropById(id, "type")).integer();
    if (std::find(kOwnTypes.begin(), kOwnTypes.end(), type) == kOwnTypes.end()) return nullptr;
    constexpr int kExpedition = 37;
    if (type == kExpedition) FortressController::getInstance().parseActivityPanelInfo(params);
    return std::make_shared<ActivityEventObjForLua>(params.copy());
}

std::string ActivityController::getIconFrame(const ItemId& id) {
    const ActivityObj event = getActObj(id);
    if (!event) return {};
    CCLoadSprite::loadDynamicResourceByName(event.getDyResName());
    const std::string icon = CCCommonUtilsForLua::getPropById(id, "icon");
    const std::string frames[] = {
        "activity_" + id.text() + "_list_cell_head_new.png",
        icon.empty() ? icon : icon + ".png",
        "Ativity_iconLogo_" + event.get<std::string>("type") + ".png",
        "Ativity_iconLogo_" + id.text() + ".png",
    };
    const auto found = std::find_if(std::begin(frames), std::end(frames), [](const std::string& frame) {
        return !frame.empty() && CCLoadSprite::loadResource(frame);
    });
    return found == std::end(frames) ? std::string() : *found;
}

void ActivityController::shouActUIById(const ItemId& id) {
    postEventLog("LogActivityEntrance", {{"actId", id}, {"pos", 1}});
    host::ActivityController::shouActUIById(id);
}

void ActivityController::openActUI(const ItemId& id) {
    struct Page {
        std::string_view activity;
        std::string_view screen;
        Shown shown = Shown::Full;
    };
    constexpr Page pages[] = {
        {"57153", "GoldBoxView"},
        {"57159", "ConsumeActivityView", Shown::Dialog},
        {"57161", "Activity_GoldCoinCarnival", Shown::Dialog},
        {"57186", "GoldGroupBuyView"},
        {"57188", "RechargeContinuousView"},
        {"57189", "FestivalStoreView"},
        {"57190", "OneRechargeView"},
        {"57192", "Anniversary3view"},
        {"57193", "CrossThroneEntryView"},
        {"57195", "ResExchangeResView"},
        {"57199", "LibaoCommonActivityView"},
        {"57200", "OnePurchaseActivity"},
    };
    const std::string wanted = id.text();
    const auto page =
        std::find_if(std::begin(pages), std::end(pages), [&](const Page& each) { return each.activity == wanted; });
    if (page == std::end(pages) || !isActivityOpen(id)) return;
    if (page->shown == Shown::Dialog) {
        openDialog(page->screen, {wanted});
    } else {
        openFull(page->screen, {wanted});
    }
}
