/*
 * Shows one item of a pack in whichever layout the caller asks for and explains it when tapped.
 * create picks the layout, and load copies its nodes into one or two forms, so that refresh can
 * fill a cell without knowing which layout it has. The item kept by refresh is what switches
 * touches on, and a tap then answers with a hint or with a list of what the item holds inside.
 */
#include "game/LiBao/LuaGoldExchangeCommonCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "Lua_GoldMoreInfoCell_ui.h"
#include "Lua_LiBaoCommonCell_ui.h"
#include "MonthCardShowItemCell_ui.h"
#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CommonConfig.h"
#include "host/LuaController.h"
#include "host/RewardData.h"

namespace {

/// From the faintest to the brightest.
constexpr Color3 kShine[] = {{150, 150, 150}, {106, 168, 90}, {80, 132, 196},
                             {150, 92, 190},  {214, 132, 56}, {226, 186, 70}};

}  // namespace

std::shared_ptr<LuaGoldExchangeCommonCell> LuaGoldExchangeCommonCell::create(int showType) {
    auto cell = std::make_shared<LuaGoldExchangeCommonCell>();
    switch (showType) {
        case kInCard:
            cell->iconSize_ = 56;
            cell->load<Lua_LiBaoCommonCell_ui>();
            break;
        case kInMonthCard: cell->load<MonthCardShowItemCell_ui>(); break;
        default: cell->load<Lua_GoldMoreInfoCell_ui>();
    }
    // Touches go on to what lies beneath, so a list can still be dragged by its cells.
    cell->setSwallowsTouches(false);
    return cell;
}

// The layouts name their nodes differently, and the requires checks settle at compile time which
// names exist. A layout without mNode2 leaves large_ empty, and refresh then stays with the small
// form even for a highlighted item.
template <class Ui>
void LuaGoldExchangeCommonCell::load() {
    const auto ui = Ui::create(*this);
    if (!ui) return;
    keep(ui);
    if constexpr (requires { ui->m_mainNode; }) small_.node = ui->m_mainNode;
    else small_.node = ui->mNode1;
    small_.iconNode = ui->m_iconNode;
    small_.nameLabel = ui->m_nameLabel;
    small_.numLabel = ui->m_numLabel;
    if constexpr (requires { ui->mNode2; }) {
        large_ = {ui->mNode2, ui->m_iconNode2, nullptr, ui->m_numLabel2, ui->m_desLabel2};
        largeName_ = ui->m_nameLabel2;
        shine_ = ui->m_shineFill;
    }
}

void LuaGoldExchangeCommonCell::refresh(const PackItem& itemData) {
    constexpr float kLargeIcon = 90;
    // Without a layout the item isn't stored either, so onTouchBegan keeps refusing touches.
    if (!small_.node) return;
    itemData_ = itemData;
    const bool isLarge = large_.node && itemData.shine;
    const Form& form = isLarge ? large_ : small_;
    small_.node->setVisible(!isLarge);
    if (large_.node) large_.node->setVisible(isLarge);
    // The two forms differ in size, so the cell takes that of the form in use.
    setContentSize(form.node->getContentSize());
    LibaoCommonFunc::createItemInfoShow(itemData, {.iconNode = form.iconNode,
                                                   .iconSize = isLarge ? kLargeIcon : iconSize_,
                                                   .nameLabel = form.nameLabel,
                                                   .numLabel = form.numLabel});
    if (!isLarge) return;
    showLargeName(LibaoCommonFunc::nameOf(itemData));
    // A shine outside the table is pulled to its nearest end: 7 becomes 5, the last colour.
    shine_->setColor(kShine[std::clamp(*itemData.shine, 0, 5)]);
    form.desLabel->setString(itemData.isItem() && !itemData.isResource() ? LibaoCommonFunc::descriptionOf(itemData)
                                                                         : LibaoCommonFunc::nameOf(itemData));
}

/// A name that is too long for its place rolls through it.
void LuaGoldExchangeCommonCell::showLargeName(const std::string& name) {
    // The label's full width counts up to 360: a name of 200 gets 200, one of 500 gets 360 and
    // rolls.
    constexpr float kMostWidth = 360;
    largeName_->setString(name);
    const float width = largeName_->getLabel()->getContentSize().width;
    largeName_->setContentSize({std::min(width, kMostWidth), largeName_->getContentSize().height});
}

bool LuaGoldExchangeCommonCell::onTouchBegan(float x, float y) { return itemData_ && isPointInside({x, y}); }

// itemData_ is set here, because onTouchBegan turns down touches before the first refresh.
void LuaGoldExchangeCommonCell::onTap(float, float) {
    const RewardEntry& item = *itemData_;
    const bool isThing = item.isItem() && !item.isResource();
    if (!isThing) return LuaController::flyHint(LibaoCommonFunc::nameOf(item));
    if (const std::string inside = fieldOf(item.id, "reward_info"); !inside.empty()) return showRewardList(inside);
    const std::string text = LibaoCommonFunc::descriptionOf(item);
    LuaController::flyHint(LibaoCommonFunc::itemName(item.id) + (text.empty() ? "" : "\n" + text));
}

void LuaGoldExchangeCommonCell::showRewardList(const std::string& rewardInfo) const {
    const auto fields = splitString(rewardInfo, "|");
    const int showType = static_cast<int>(tonumber(pieceAt(fields, 1)));
    const Array rewards = GlobalData::getCachedRewardData(fields[0]);
    // With nothing cached, the rewards are requested and the dialog opens at once with an empty
    // list; the id goes along with it.
    if (rewards.empty()) GlobalData::checkAndRequestRewardData(fields[0]);
    openDialog("RewardListShowView", {Dictionary{{"rewardId", fields[0]},
                                                 {"reward", rewards},
                                                 {"btnName", getLang("confirm")},
                                                 {"titleName", getLang(showType ? "9200221" : "9200220")},
                                                 {"showtype", showType}}});
}
