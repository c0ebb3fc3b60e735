// The gift packs' entry on the main screen, and what follows a purchase.
#include "CommonLib/Openers.h"
#include "game/LiBao/GiftPackBox.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/HudIcon.h"
#include "host/AppLibHelper.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

// Holds the box from createGiftPackBox() and rebuilds it at each change of the pack list. A
// returned payment is answered with a new request for packs.
class GiftPackIcon : public HudIcon {
public:
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_LIST_CHANGE, [this] { refresh(); });
        CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN,
                                          [](const Value& packId) { askForPacksAgain(packId.text()); });
        CCSafeNotificationCenter::observe(this, MSG_TOWARD_AFTER_GIFTREWARD, [](const Value& towardType) {
            constexpr int kGoldCoinCarnival = 1, kAfterPurchase = 1;
            if (towardType.integer() == kGoldCoinCarnival)
                openDialog("Activity_GoldCoinCarnival", {"57161", kAfterPurchase});
        });
        // The observers hear only later changes, so the present list is drawn here.
        refresh();
    }

    void touchEvent() override {
        openGiftPackPopup();
        AppLibHelper::triggerEventPromotionForAdwords1(eTriggerEventPromotion_ClickOnGift);
    }

private:
    void refresh() {
        // Emptied and hidden first: boxes do not pile up over repeated calls, and each early
        // return below leaves the entry invisible with no old box in it.
        removeAllChildren();
        setVisible(false);
        if (GlobalDataCtr::getAnalyticID() == "common" || !packs().hasItemByType(GiftPack::kShopPack)) return;
        const NodePtr box = createGiftPackBox();
        if (!box) return;
        constexpr Vec2 kPlace{55, 50};
        box->setPosition(kPlace);
        addChild(box);
        setVisible(true);
    }

    /// Those of the place in the shop where the bought one stood.
    static void askForPacksAgain(const std::string& packId) {
        const GiftPackPtr pack = packs().getGoldExchangeItemById(packId);
        // The id may match no pack, hence the test for null before type is read. A shop pack whose
        // show_type reads as 3 asks with 3; a pack of another type or an unknown id asks with 0.
        const bool isOfPlace = pack && pack->type == GiftPack::kShopPack;
        LiBaoController::getExchangeDataRefersh(isOfPlace ? Value(pack->show_type).integer() : 0);
    }
};

const HudIconRows icons{{"m_rechargeNode", IconPlace::GiftPacks, makesIcon<GiftPackIcon>}};

}  // namespace
