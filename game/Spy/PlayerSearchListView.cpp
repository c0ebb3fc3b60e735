// The lords whom a search has found: the player sends his scout to one of them.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "PlayerSearchListCell_ui.h"
#include "PlayerSearchListView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"

namespace {

constexpr int kLocationScout = 212054;
constexpr int kShieldScout = 212055;

struct SearchHit {
    std::string name;
    std::string uid;
    bool isChosen = false;
};

/// What the scout found belongs to the player, whatever has closed meanwhile.
void showReport(int item, const std::string& name, const Dictionary& reply) {
    const Dictionary report{{"name", name}, {"location", reply["location"]}, {"time", reply["time"]}};
    if (item == kShieldScout) {
        openDialog("ProtectionSpyView", {report});
    } else if (reply.has("location")) {
        openDialog("LocationSpyView", {report});
    } else {
        CCCommonUtilsForLua::flyHint(getLang("9440162"));
    }
}

}  // namespace

class PlayerSearchListCell : public TableViewCell {
public:
    static std::shared_ptr<PlayerSearchListCell> create(int);

    void refreshCell(const SearchHit& hit, int) {
        ui->m_titleLabel->setString(hit.name);
        ui->m_yesSprite->setVisible(hit.isChosen);
    }

    std::shared_ptr<PlayerSearchListCell_ui> ui;
};

class PlayerSearchListView : public PopupBaseView {
public:
    static std::shared_ptr<PlayerSearchListView> create(int item, const Array& users);

    void onClickCloseBtn() { closeSelf(); }
    void onOkBtnClick();
    void tableCellTouched(TableView*, TableViewCell* cell);

    std::shared_ptr<PlayerSearchListView_ui> ui;

private:
    int item_ = 0;
    std::vector<SearchHit> hits_;
};

namespace {

const ScreenRows screens{{"PlayerSearchListView",
                          creates<&PlayerSearchListView::create>,
                          {kLocationScout, Array{Dictionary{{"name", "Maren"}, {"uid", "wild725003"}},
                                                 Dictionary{{"name", "Marenka"}, {"uid", "wild730111"}}}}}};

}  // namespace

std::shared_ptr<PlayerSearchListCell> PlayerSearchListCell::create(int) {
    auto cell = std::make_shared<PlayerSearchListCell>();
    return PlayerSearchListCell_ui::create(*cell) ? cell : nullptr;
}

std::shared_ptr<PlayerSearchListView> PlayerSearchListView::create(int item, const Array& users) {
    auto view = std::make_shared<PlayerSearchListView>();
    if (!PlayerSearchListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->item_ = item;
    for (const Value& user : users) {
        view->hits_.push_back({user.dictionary().text("name"), user.dictionary().text("uid")});
    }
    view->ui->m_okBtn->setEnabled(false);
    view->ui->setTableViewDataSource<PlayerSearchListCell>(view->ui->m_listTableView, view->hits_);
    return view;
}

void PlayerSearchListView::tableCellTouched(TableView*, TableViewCell* cell) {
    for (std::size_t i = 0; i < hits_.size(); ++i) hits_[i].isChosen = static_cast<int>(i) == cell->getIdx();
    ui->updateTableViewDataSource<PlayerSearchListCell>(ui->m_listTableView, hits_);
    ui->m_okBtn->setEnabled(true);
}

void PlayerSearchListView::onOkBtnClick() {
    const auto hit = std::ranges::find_if(hits_, &SearchHit::isChosen);
    if (hit == hits_.end() || (item_ != kLocationScout && item_ != kShieldScout)) return;
    request("player.spy", {{"uid", hit->uid}, {"item", std::to_string(item_)}, {"name", hit->name}},
            [item = item_, name = hit->name](const Dictionary& reply) { showReport(item, name, reply); });
}
