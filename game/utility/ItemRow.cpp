#include "game/utility/ItemRow.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/StoreBuyConfirmDialog.h"

void ItemRow::show(const ToolInfo& tool, float iconSize) const {
    picNode->removeAllChildren();
    if (tool) CCCommonUtilsForLua::createGoodsIcon(tool.itemId(), picNode, {iconSize, iconSize});
    nameLabel->setString(tool.getName());
    desLabel->setString(getLang(tool.des()));
    numLabel->setString(tool.getCNT());
    priceLabel->setString(CC_CMDITOA(tool.price()));
    CCCommonUtilsForLua::setButtonTitle(useBtn, getLang("102137"));
    buyLabel->setString(getLang("104906"));
}

void ItemRow::offer(bool use, bool buy) const {
    useBtn->setVisible(use);
    useBtn->setEnabled(use);
    buyNode->setVisible(buy);
    buyBtn->setEnabled(buy);
}

int affordable(double purse, double price) {
    if (price <= 0) return 1;
    return static_cast<int>(std::clamp<double>(std::floor(purse / price), 1, std::numeric_limits<int>::max()));
}

namespace {

void show(const ToolInfo& tool, Vec2 from, const UnitPrice& price, int most, const std::function<void(int)>& buy) {
    const auto dialog = StoreBuyConfirmDialog::showForLua2(
        CCCommonUtilsForLua::getIcon(std::to_string(tool.itemId())), tool.getName(), getLang(tool.des()), price.amount,
        tool.color(), [buy](int count) { buy(std::max(1, count)); }, from, price.currency);
    if (dialog) dialog.showSliderBar(most);
}

void askForGold(const ToolInfo& tool, Vec2 from, int most, const std::function<void(int)>& buy) {
    const int price = tool.price();
    show(tool, from, {price, int{WorldResourceType::Gold}}, most, [=](int count) {
        // Nobody pays a price that changed while he was asked: he is asked again.
        if (tool.price() == price) buy(count);
        else askForGold(tool, from, std::min(most, affordable(GlobalData::playerInfo().gold(), tool.price())), buy);
    });
}

Vec2 flyingFrom(const Node* picNode) { return picNode->convertToWorldSpace({-55, -55}); }

}  // namespace

void askForCount(const ToolInfo& tool, const Node* picNode, const UnitPrice& price, int most,
                 const std::function<void(int count)>& buy) {
    show(tool, flyingFrom(picNode), price, most, buy);
}

void askToBuy(const ToolInfo& tool, const Node* picNode, int most, const std::function<void(int count)>& buy) {
    askForGold(tool, flyingFrom(picNode), most, buy);
}

void openHostCountPicker(int itemId, std::string_view opFrom) {
    LuaController::openPopViewInLua(
        {{"name", "ToolNumSelectView"}, {"itemId", std::to_string(itemId)}, {"opFrom", opFrom}, {"targetId", ""}});
}

void Waiting::start(Node* over) {
    constexpr float kLongestAnswer = 10;
    stop();
    marker_ = GameController::showWaitInterface1(over);
    over_ = ref(over);
    timer_ = over->scheduleOnce([this] { stop(); }, kLongestAnswer);
}

void Waiting::stop() {
    if (!marker_) return;
    std::exchange(marker_, {}).remove();
    if (const NodePtr over = over_.lock()) over->unschedule(timer_);
}
