/*
 * Tells whether the player can pay a price, draws its icon, and answers a purchase that he can't
 * afford. The methods sort by type in the same way: alliance points at -1, items from 10 on, and
 * resources in between. LongJingBuyView calls refuse only after canPay has said no, because refuse
 * doesn't check the amount itself.
 */
#include "game/longjing/GearPrice.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kFirstItem = 10;

}  // namespace

bool GearPrice::canPay() const {
    if (type == kAlliancePoints) return AllianceInfo::own().get<double>("alliancepoint") >= amount;
    if (type >= kFirstItem) return ToolController::getToolInfoByIdForLua(type).getCNT() >= amount;
    // Another negative type, such as -2, counts as not payable and never reaches the host.
    return type >= 0 && CCCommonUtilsForLua::isEnoughResourceByType(type, amount);
}

void GearPrice::showIcon(Node& place) const {
    constexpr float kSize = 44, kFrame = 38, kLower = 5;
    if (type == kAlliancePoints) {
        constexpr float kScale = 0.7f;
        if (const auto icon = CCLoadSprite::createSprite("Contribution_icon1.png")) {
            icon->setScale(kScale);
            place.addChild(icon);
        }
        return;
    }
    if (type < kFirstItem)
        return addPicture(place, CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(type)), kSize);
    auto item = Node::create();
    item->setPosition(0, -kLower);
    addPicture(*item, CCLoadSprite::createSprite("Items_icon_kuang2.png"), kFrame);
    CCCommonUtilsForLua::createGoodsIcon(type, item.get(), {kFrame, kFrame});
    place.addChild(item);
}

bool GearPrice::refuse(const std::string& title) const {
    // Goes on to the next line on purpose of the value: points are -1, so the hint is followed by
    // false and the purchase window stays open.
    if (type == kAlliancePoints) CCCommonUtilsForLua::flyHint(getLang("115827"));
    if (type < 0) return false;
    if (type == WorldResourceType::Gold) {
        YesNoDialog::gotoPayTips();
        return true;
    }
    if (type >= kFirstItem) {
        YesNoDialog::showYesDialog(getLang("104957", ToolController::getToolInfoByIdForLua(type).getName(), title), {},
                                   false);
        return true;
    }
    const std::string name = CCCommonUtilsForLua::getResourceNameByType(type);
    if (type == WorldResourceType::LongJing) {
        YesNoDialog::showYesDialog(getLang("111656", name), {}, false).setYesButtonTitle("101274");
        return true;
    }
    // The type is copied, since the player may press the button after this price is gone.
    const auto getMore = [kind = type] {
        if (CCCommonUtilsForLua::isTestPlatformAndServer("use_res_tool_ui")) openFull("UseResToolView", {kind});
        else LuaController::openPopViewInLua({{"name", "UseResToolView"}, {"priceType", kind}});
    };
    YesNoDialog::showYesDialog(getLang("104943", name, name), getMore, false)
        .setYesButtonTitle(getLang("104944", name));
    // The purchase isn't given up here: the window stays, so that the player can return to it with
    // more of the resource.
    return false;
}
