#include "game/CommonPopup/ItemStatusView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/CommonPopup/ItemStatusTypeCell.h"
#include "game/command/ItemRequests.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/FunBuildController.h"
#include "host/ToolController.h"

namespace {

NodePtr open(const Args& args) {
    return ItemStatusView::create(args.dictionary(0));
}

const ScreenRow screens[] = {
    {"ItemStatusView", open, {Dictionary()}, Shown::Full},
    {"ItemStatusView.march", open, {Dictionary{{"entrance", 1}}}, Shown::Full},
};
const ScreenRows rows(screens);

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
        if (!marchOnly_ || CCCommonUtilsForLua::getPropById(id, "march_show") == "1") statusIds_.push_back(id.text());
    }
    std::make_shared<ShowStatusItemCmd>(tied(this, [this] {
        ui->updateTableViewDataSource<ItemStatusTypeCell>(ui->m_infoList, statusIds_);
    }))->send();
}

void ItemStatusView::tableCellTouched(TableView*, TableViewCell* cell) {
    if (const auto* status = dynamic_cast<ItemStatusTypeCell*>(cell)) status->openItems();
}
