// The button that leads to the web shop: the address proves to the shop that the player comes from the game.
#include <memory>

#include "ActivityIphoneCell_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/utility/WebShop.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/LogController.h"

// A node that other screens embed, registered by its name below. Each step of the way to the shop
// is logged separately: button made, button tapped, shop opened.
class ActivityIphoneCell : public Node {
public:
    static std::shared_ptr<ActivityIphoneCell> create();
    void onBuyClick();

    std::shared_ptr<ActivityIphoneCell_ui> ui;
};

namespace {

const ScreenRows screens{{"ActivityIphoneCell", creates<&ActivityIphoneCell::create>, {}, Shown::Node}};

}  // namespace

std::shared_ptr<ActivityIphoneCell> ActivityIphoneCell::create() {
    auto cell = std::make_shared<ActivityIphoneCell>();
    if (!ActivityIphoneCell_ui::create(*cell)) return nullptr;
    // Logged only after the layout was built, so a button that failed to appear is not counted.
    LogController::postEventLog("BUY_IPHONE_BTN_CREATE");
    return cell;
}

void ActivityIphoneCell::onBuyClick() {
    constexpr char kOldest[] = "2.29.3";
    LogController::postEventLog("CLICK_BUY_IPHONE_BTN");
    // An older game gets a hint that names the version it needs; the call ends before the shop is
    // logged or opened.
    if (!CCCommonUtilsForLua::checkVersion(kOldest)) return CCCommonUtilsForLua::flyText(getLang("138173", kOldest));
    LogController::postEventLog("OPEN_BUY_IPHONE_FROM_ACT_CENTER");
    // The address is made at the tap, from the visitor's data at that moment.
    GameController::goTurntoUrl(webShopAddress(webShopVisitor()));
}
