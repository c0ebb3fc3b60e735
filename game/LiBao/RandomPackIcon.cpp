// The random packs' entry on the main screen: it shows while one is on sale.
#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

// The checks run from left to right, so the list is asked for only once the function is open and
// the controller has its data.
bool isOnSale() {
    constexpr char kRandomPacks[] = "20";
    return isFunOpenByKey("random_package") && packs().getHasInitdata() &&
           !packs().getExchangeListByShowType(kRandomPacks).empty();
}

class RandomPackIcon : public HudIcon {
public:
    RandomPackIcon() {
        const NodePtr chest = hudParts::addScaled(*this, "suiji_xiang_zi.png", 0.78f);
        // Without the chest's picture the background is left out too. The chest is added first,
        // and its z-order of 1 keeps it above the background.
        if (!chest) return;
        chest->setZOrder(1);
        hudParts::addScaled(*this, "icon_BG.png", 0.63f);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_LIST_CHANGE, [this] { updateEvent(); });
        // Sets the state at entry; the observer covers only the changes that come later.
        updateEvent();
    }
    void updateEvent() override { setVisible(isOnSale()); }
    void touchEvent() override { openDialog("RandomLibao"); }
};

const HudIconRows icons{{"m_randomNode", IconPlace::RandomPack, makesIcon<RandomPackIcon>}};

}  // namespace
