// Turns items into prestige of the player's civilization.
#include <algorithm>
#include <vector>

#include "CivilizationDonateView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/civilization/prestige/CivilizationDonateCell.h"
#include "game/civilization/prestige/CivilizationTexts.h"
#include "game/civilization/prestige/PrestigeDonateCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Stands between the rows and the command. A row asks for a donation by kCivilizationDonate, this
// view sends it, and kCivilizationDonated brings the answer that redraws the list and the limits.
class CivilizationDonateView : public PopupBaseView {
public:
    static std::shared_ptr<CivilizationDonateView> create();

    void onHelpButtonClick() { LuaController::showFAQ("45269"); }
    void onEnter() override;
    // Takes every touch that reaches it, so that none goes on to what lies beneath the screen.
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<CivilizationDonateView_ui> ui;

private:
    void showItems();
    void showLimits();
    void sendDonateMessage(const Dictionary& choice);
};

namespace {

// The name under which the screen is opened; the table only has to exist for that.
const ScreenRows screens{{"CivilizationDonateView", creates<&CivilizationDonateView::create>, {}, Shown::Full}};

/// Some items are listed only while the player has one. By the text of their ids.
std::vector<Dictionary> donateList() {
    std::vector<Dictionary> list;
    for (const auto& [id, row] : getGroupByKey("reputation_donate").records()) {
        // Only the exact text "0" hides an item that the player lacks; a row without this field is
        // listed.
        const bool isRare = row.text("default_show") == "0";
        if (!isRare || ToolController::getToolInfoForLua(row.integer("itemid")).getCNT() > 0) list.push_back(row);
    }
    // As text, "10" comes before "2", so the ids need equal length to stand in the order of their
    // numbers.
    std::sort(list.begin(), list.end(),
              [](const Dictionary& a, const Dictionary& b) { return a.text("id") < b.text("id"); });
    return list;
}

}  // namespace

std::shared_ptr<CivilizationDonateView> CivilizationDonateView::create() {
    auto view = std::make_shared<CivilizationDonateView>();
    // Without any configured item there is nothing to donate, and the layout is not even built.
    if (getGroupByKey("reputation_donate").empty() || !CivilizationDonateView_ui::create(*view, ViewType::OwnTitle))
        return nullptr;
    view->ui->m_titleTxt->setString(getLang("190369"));
    return view;
}

void CivilizationDonateView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // The rows do not know this view; the notice is their only way to it. Without this observer a
    // confirmed donation would go nowhere.
    CCSafeNotificationCenter::observe(this, kCivilizationDonate,
                                      [this](const Value& choice) { sendDonateMessage(choice.dictionary()); });
    CCSafeNotificationCenter::observe(this, kCivilizationDonated, [this](const Value& reply) {
        // An answer without the new limit does not count as a donation, and the screen stays as it
        // is.
        if (!reply.dictionary().has("prestigeValueLimit")) return;
        showItems();
        showLimits();
    });
    // The held counts decide which button a row has and whether a rare item is listed at all, so
    // the whole list is built again. The limits do not depend on the bag and are left alone.
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this](const Value& change) {
        if (change.isDictionary()) showItems();
    });
    // Filled here and not in create, so the numbers are fresh each time the screen is entered.
    showItems();
    showLimits();
}

void CivilizationDonateView::showItems() {
    std::vector<CivilizationDonateCell::Row> items;
    // Built anew from the configuration on each call, which lets a rare item drop out once its
    // last piece is donated.
    for (const Dictionary& row : donateList()) {
        items.push_back(
            {.itemId = row.integer("itemid"), .points = row.number("reputation_point"), .shopId = row.text("shop_id")});
    }
    ui->updateTableViewDataSource<CivilizationDonateCell>(ui->m_listTableView, std::move(items));
}

void CivilizationDonateView::showLimits() {
    const bool isTop = civilizations().getIsTopLevel(civilizations().getCivilizationPrestige());
    // At the top level the line says so, in place of the donated amount and its limit, since
    // checkCanUse refuses donations there.
    ui->m_contentTxt->setString(isTop ? getLang("5530260")
                                      : getLang("5530046", CC_CMDITOA(CivilizationController::getNowDonate()),
                                                CC_CMDITOA(civilizations().getDonateLimit())));
    ui->m_numLimitLabel->setString(prestigeFromActions());
}

void CivilizationDonateView::sendDonateMessage(const Dictionary& choice) {
    // Both parts are needed: the uuid tells which item to take and the count how many. A notice
    // that lacks one is dropped without a word.
    if (!choice.has("count") || !choice.has("itemUUid")) return;
    PrestigeDonateCmd::donate(choice.integer("count"), choice.text("itemUUid"));
}
