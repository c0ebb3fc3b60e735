// The button that leads to the web shop: the address proves to the shop that the player comes from the game.
#include <memory>
#include <string>
#include <vector>

#include "ActivityIphoneCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "CommonLib/Web.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/KeyValueStore.h"
#include "host/LogController.h"

class ActivityIphoneCell : public Node {
public:
    static std::shared_ptr<ActivityIphoneCell> create();
    void onBuyClick();

    std::shared_ptr<ActivityIphoneCell_ui> ui;
};

namespace {

/// What the game and the shop have agreed on.
std::string setting(std::string_view field) { return CCCommonUtilsForLua::getPropById("web_shop", field); }

/// The digest's letters in the order that the shop expects: their places, counted from 0.
std::string reordered(const std::string& digest) {
    const auto places = splitString(setting("sig_order"), ";");
    if (places.size() != digest.size()) return digest;
    std::string result;
    for (const std::string& place : places) {
        const int at = Value(place).integer(-1);
        if (at < 0 || static_cast<std::size_t>(at) >= digest.size()) return digest;
        result += digest[static_cast<std::size_t>(at)];
    }
    return result;
}

std::string shopAddress() {
    const std::string user = KeyValueStore::text("game_uid");
    const std::string account = KeyValueStore::text("account_uuid");
    const std::string time = numberText(getWorldTime());
    const std::string sig = reordered(md5Hex(setting("sig_salt") + user + account));
    const std::string token = md5Hex(setting("token_salt") + user + account + time + sig);
    return setting("address") + "?uid=" + urlValue(user) + "&uuid=" + urlValue(account) + "&sig=" + sig +
           "&lang=" + urlValue(CCCommonUtilsForLua::getLanguage()) + "&time=" + time + "&token=" + token +
           "&ref=" + urlValue(setting("landing"));
}

const ScreenRow screens[] = {{"ActivityIphoneCell", creates<&ActivityIphoneCell::create>, {}, Shown::Node}};
const ScreenRows screenRows(screens);

}  // namespace

std::shared_ptr<ActivityIphoneCell> ActivityIphoneCell::create() {
    auto cell = std::make_shared<ActivityIphoneCell>();
    if (!CCBLoadFile<ActivityIphoneCell_ui>(*cell)) return nullptr;
    LogController::postEventLog("BUY_IPHONE_BTN_CREATE");
    return cell;
}

void ActivityIphoneCell::onBuyClick() {
    constexpr char kOldest[] = "2.29.3";
    LogController::postEventLog("CLICK_BUY_IPHONE_BTN");
    if (!CCCommonUtilsForLua::checkVersion(kOldest)) return CCCommonUtilsForLua::flyText(getLang("138173", kOldest));
    LogController::postEventLog("OPEN_BUY_IPHONE_FROM_ACT_CENTER");
    GameController::goTurntoUrl(shopAddress());
}
