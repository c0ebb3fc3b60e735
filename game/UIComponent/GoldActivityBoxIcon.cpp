/*
 * Shows the gift pack box as an entry while there is a pack of type "3". The box is built anew
 * whenever the pack list changes, and a touch opens the gift pack popup.
 */
#include "game/UIComponent/GoldActivityBoxIcon.h"

#include "CommonLib/Screens.h"
#include "game/LiBao/GiftPackBox.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

const ScreenRows screens{
    {"GoldActivityBoxIcon", [](const Args&) { return GoldActivityBoxIcon::create(hudParts::kEntry); }, {}, Shown::Node},
};

}  // namespace

std::shared_ptr<GoldActivityBoxIcon> GoldActivityBoxIcon::create(Size nodeSize) {
    auto icon = std::make_shared<GoldActivityBoxIcon>();
    icon->setName("GoldActivityBoxIcon");
    icon->setContentSize(nodeSize);
    // Needs the content size set above, from which the box gets its position.
    icon->refreshData();
    return icon;
}

void GoldActivityBoxIcon::onEnter() {
    CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_LIST_CHANGE, [this] { refreshData(); });
}

void GoldActivityBoxIcon::refreshData() {
    removeAllChildren();
    // Hidden first, so that each early return below leaves no empty entry that could be touched.
    setVisible(false);
    if (!packs().hasItemByType("3")) return;
    const NodePtr box = createGiftPackBox();
    if (!box) return;
    constexpr float kOffset = 10;
    // Slightly right of and above the middle: in an entry 80 wide, x is 50.
    box->setPosition(getContentSize().width / 2 + kOffset, getContentSize().height / 2 + kOffset);
    addChild(box);
    setVisible(true);
}

void GoldActivityBoxIcon::touchEvent() { openGiftPackPopup(); }
