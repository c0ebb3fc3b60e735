// The statuses that the player's city can have, each with the time that it still runs. A tap leads to its items.
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "ItemStatusView02_lua_ui.h"
#include "game/CommonPopup/ItemStatusTypeCell.h"
#include "game/command/ItemRequests.h"
#include "host/CommonConfig.h"
#include "host/FunBuildController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

class ItemStatusView : public PopupBaseView {
public:
    /// With an "entrance" of 1 only the statuses that matter to marches are listed.
    static std::shared_ptr<ItemStatusView> create(const Dictionary& dict);

    void tableCellTouched(TableView* table, TableViewCell* cell);
    void onEnter() override;

    std::shared_ptr<ItemStatusView02_lua_ui> ui;

private:
    bool marchOnly_ = false;
    std::vector<std::string> statusIds_;
};

namespace {

const ScreenRows screens{
    {"ItemStatusView", creates<&ItemStatusView::create>, {Dictionary()}, Shown::Full},
    {"ItemStatusView.march", creates<&ItemStatusView::create>, {Dictionary{{"entrance", 1}}}, Shown::Full},
};

}  // namespace

std::shared_ptr<ItemStatusView> ItemStatusView::create(const Dictionary& dict) {
    auto view = std::make_shared<ItemStatusView>();
    if (!ItemStatusView02_lua_ui::create(*view)) return nullptr;
    view->marchOnly_ = dict["entrance"].isNumber() && dict.number("entrance") == 1;
    return view;
}

void ItemStatusView::onEnter() {
    setTitleName(getLang("102282"));
    // The host offers the items of each status anew when it is asked for the statuses.
    ToolController::clearTypeItems();
    statusIds_.clear();
    for (const Value& id : FunBuildController::getCityItemStatus()) {
        if (!marchOnly_ || fieldOf(id, "march_show") == "1") statusIds_.push_back(id.text());
    }
    std::make_shared<ShowStatusItemCmd>(tied(this, [this] {
        ui->updateTableViewDataSource<ItemStatusTypeCell>(ui->m_infoList, statusIds_);
    }))->send();
}

void ItemStatusView::tableCellTouched(TableView*, TableViewCell* cell) {
    if (const auto* status = dynamic_cast<ItemStatusTypeCell*>(cell)) status->openItems();
}
