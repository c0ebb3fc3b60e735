// The random packs' entry on the main screen: it shows while one is on sale.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"

namespace {

bool isOnSale() {
    constexpr char kRandomPacks[] = "20";
    if (!isFunOpenByKey("random_package") || !LiBaoController::getInstance().getHasInitdata()) return false;
    const GiftPacks offers = LiBaoController::getInstance().getExchangeListByShowType(kRandomPacks);
    const double now = getWorldTime();
    return std::any_of(offers.begin(), offers.end(), [now](const GiftPackPtr& pack) { return pack->canBeBought(now); });
}

class RandomPackIcon : public HudIcon {
public:
    RandomPackIcon() {
        hudParts::addScaled(*this, "icon_BG.png", 0.63f);
        hudParts::addScaled(*this, "suiji_xiang_zi.png", 0.78f);
    }

    void onEnter() override { updateEvent(); }
    void updateEvent() override { setVisible(isOnSale()); }
    void touchEvent() override { openDialog("RandomLibao"); }
};

const HudIconRows icons{{"m_randomNode", IconPlace::RandomPack, makesIcon<RandomPackIcon>}};

}  // namespace
