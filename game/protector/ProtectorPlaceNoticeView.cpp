// Before a guardian is placed: what it does, and what it takes.
#include <algorithm>
#include <array>

#include "ActivityProtectorCell_ui.h"
#include "ActivityProtectorView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/command/WorldMonsterCreateCommand.h"
#include "game/protector/ProtectorController.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

namespace {

// One thing that placing the guardian takes. Items and resources share this type so that one table
// and one check serve both.
struct Condition {
    enum class Kind : std::uint8_t { Goods = 1, Resource = 2 };
    Kind kind;
    /// The item's id, or the resource's type.
    int id;
    std::int64_t count;

    // Asks the host each time and keeps nothing, so the cell and the button on the view both judge
    // by the amount of the moment.
    double held() const {
        if (kind == Kind::Resource) return CCCommonUtilsForLua::getCurResourceByType(id);
        return ToolController::getToolInfoForLua(id).getCNT();
    }
    // An unknown item is never met, not even when the count asked for is 0.
    bool isMet() const { return isKnown() && held() >= static_cast<double>(count); }
    /// The host has no record of an item that the player never had.
    bool isKnown() const { return kind == Kind::Resource || ToolController::getToolInfoForLua(id); }
};

class ProtectorPlaceNoticeCell : public TableViewCell {
public:
    // Three outcomes: a met condition shows the good mark, a known but unmet one the bad mark and
    // the button, and an unknown item neither mark, no button and no text.
    void refreshCell(const Condition& condition) {
        constexpr float kIcon = 50;
        condition_ = condition;
        const bool isItem = condition.kind == Condition::Kind::Goods, isKnown = condition.isKnown();
        // The cell may have shown another condition before. Icon and text are cleared ahead of the
        // early return below, or an unknown item would keep the old ones.
        ui->m_iconNode->removeAllChildren();
        ui->m_label->setString("");
        ui->m_okS->setVisible(condition.isMet());
        ui->m_noS->setVisible(isKnown && !condition.isMet());
        ui->m_btn->setVisible(isKnown && !condition.isMet());
        if (!isKnown) return;
        const std::string icon = isItem ? CCCommonUtilsForLua::getIcon(condition.id)
                                        : CCCommonUtilsForLua::getResourceIconByType(condition.id);
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(icon, CCLoadSpriteType_GOODS), kIcon);
        // With 3 held of 5 this reads "3/5". An item's name goes before it; a resource has only
        // its icon to tell it by.
        const std::string counts = CC_CMDITOA(condition.held()) + "/" + CC_CMDITOA(condition.count);
        ui->m_label->setString(isItem ? ToolController::getToolInfoForLua(condition.id).getName() + " " + counts
                                      : counts);
    }

    /// Leads to where more of it can be had.
    void onClickBtn() {
        // Copied first, because removing the popup below may take this cell with it.
        const int id = condition_.id;
        if (condition_.kind == Condition::Kind::Goods) {
            openDialog("ItemGetMethodView", {id});
            return;
        }
        // For a resource this popup goes before the next view opens, whereas the view for an item
        // opens over it.
        PopupViewController::removeLastPopupView();
        // The same view exists in two forms, and the switch of this name picks between them. Both
        // get the resource's type, the second under the key priceType.
        if (CCCommonUtilsForLua::isTestPlatformAndServer("use_res_tool_ui")) openFull("UseResToolView", {id});
        else LuaController::openPopViewInLua({{"name", "UseResToolView"}, {"priceType", id}});
    }

    std::shared_ptr<ActivityProtectorCell_ui> ui;

private:
    // Remembered by refreshCell for the button, which is told nothing about its row.
    Condition condition_{};
};

class ProtectorPlaceNoticeView : public PanelPopup {
public:
    static std::shared_ptr<ProtectorPlaceNoticeView> create(const std::string& defensorId, int index,
                                                            const std::string& itemId);

    void onClickBtn();
    std::shared_ptr<ActivityProtectorView_ui> ui;

private:
    void showGuardian(const ProtectorInfo& info);

    // The tile on which the guardian is to stand; it is only passed on with the command.
    int m_index = 0;
    int m_itemId = 0;
    // The price in gold, where 0 means that none is asked and the price isn't shown.
    std::int64_t gold_ = 0;
    // Items first, then resources. The order is that of the rows and also decides which shortage
    // the player hears of first.
    std::vector<Condition> conditionData;
};

const ScreenRows screens{
    {"ProtectorPlaceNoticeView", creates<&ProtectorPlaceNoticeView::create>, {"930001", 721203, "212061"}}};

std::shared_ptr<ProtectorPlaceNoticeView> ProtectorPlaceNoticeView::create(const std::string& defensorId, int index,
                                                                           const std::string& itemId) {
    constexpr int kSheets = 513;
    const auto info = ProtectorController::getProtectorInfoById(defensorId);
    // An empty item id is looked up as "0". The popup opens only if both the guardian and the item
    // are known.
    if (!info || !ToolController::getToolInfoByIdForLua(itemId.empty() ? "0" : itemId)) return nullptr;
    // Comes after the checks, so an unknown guardian or item leaves the sheets as they are.
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto view = std::make_shared<ProtectorPlaceNoticeView>();
    if (!ActivityProtectorView_ui::create(*view)) return nullptr;
    view->m_index = index;
    view->m_itemId = Value(itemId).integer();
    view->gold_ = info->getPlaceCostGoldCnt();
    for (const auto& [id, count] : info->getPlaceGoodsCondition())
        view->conditionData.push_back({Condition::Kind::Goods, id, count});
    for (const auto& [type, amount] : info->getPlaceResourceCondition())
        view->conditionData.push_back({Condition::Kind::Resource, type, amount});
    // Reads gold_ to set up the button, so the price has to be stored by now.
    view->showGuardian(*info);
    // The table draws from conditionData, which is complete at this point and isn't changed
    // afterwards.
    view->ui->setTableViewDataSource<ProtectorPlaceNoticeCell>(view->ui->m_listNode, view->conditionData);
    view->watchOutside(view->ui->m_touchNode);
    return view;
}

void ProtectorPlaceNoticeView::showGuardian(const ProtectorInfo& info) {
    constexpr float kBust = 230;
    ui->m_titleLabel->setString(info.getName());
    ui->m_desL1->setString(getLang("152236"));
    const std::array texts{ui->m_uptext1, ui->m_uptext2, ui->m_uptext3, ui->m_uptext4};
    const std::array values{ui->m_desLup1, ui->m_desLup2, ui->m_desLup3, ui->m_desLup4};
    // Each effect fills a pair of labels, its text and its value. Effects are numbered from 1, so
    // i + 1 is asked for, and the first missing number ends the loop with the other pairs
    // untouched.
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const auto buff = info.getBuffInfoByIdx(static_cast<int>(i) + 1);
        if (!buff) break;
        texts[i]->setString(buff->getShowDialog());
        values[i]->setString(buff->getEffValueStr());
    }
    ui->m_labeltitle->setString(getLang("152240"));
    if (const std::string bust = info.getMonsterInfo().getBustFrame(); !bust.empty())
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(bust), kBust);
    const std::string place = getLang("150347");
    // With a price, the price node carries both the word and the amount, and the button's own
    // title is empty so that the word doesn't appear twice. Without one the button bears the word
    // itself.
    ui->m_priceNode->setVisible(gold_ != 0);
    ui->m_btn->setTitle(gold_ == 0 ? place : "");
    ui->m_confirmLabel->setString(place);
    ui->m_priceBtn->setString(CC_CMDITOA(gold_));
}

// Checks the conditions in their order, then the gold, and tells only the first shortage. The
// command goes out when nothing is lacking.
void ProtectorPlaceNoticeView::onClickBtn() {
    const auto unmet =
        std::find_if(conditionData.begin(), conditionData.end(), [](const Condition& need) { return !need.isMet(); });
    if (unmet != conditionData.end()) {
        // For an unknown item the press does nothing at all, without a hint.
        if (!unmet->isKnown()) return;
        CCCommonUtilsForLua::flyText(getLang(unmet->kind == Condition::Kind::Resource ? "E100002" : "102198"));
    } else if (static_cast<double>(gold_) > GlobalData::playerInfo().gold()) {
        CCCommonUtilsForLua::flyText(getLang("E100001"));
    } else {
        // The popup closes as soon as the command is sent and doesn't wait for the outcome.
        std::make_shared<WorldMonsterCreateCommand>(m_index, m_itemId)->send();
        closeSelf();
    }
}

}  // namespace
