// The kingdoms to which the player can move his account.
#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "ChangeServerCell_ui.h"
#include "ChangeServerView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/CommonPopup/ChangeServer/ChangeServerController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/WarningView.h"

using ChangeServerController::kTransferItem;

namespace {

constexpr char kHelp[] = "45281";
// Must match the number of places in the cell's layout: refreshCell() uses it as the bound for its
// arrays of three widgets, and showServers() cuts the list by it.
constexpr std::size_t kServersInRow = 3;

struct Server {
    int id = 0;
    std::string name;
};

}  // namespace

/// Three kingdoms side by side.
class ServerListCell : public TableViewCell {
public:
    // What a cell needs to draw itself and to report a choice. The chosen id is part of each row,
    // so a new choice means new rows.
    struct Row {
        std::vector<Server> servers;
        int chosen = 0;
        std::function<void(int id)> choose;
    };

    // Fills the places from the left. With two servers in the row the third head is hidden and its
    // widgets are left alone. Visibility is set both ways, as a cell may have held a fuller or
    // shorter row before.
    void refreshCell(const Row& row) {
        row_ = row;
        const std::array heads{ui->m_head1, ui->m_head2, ui->m_head3};
        const std::array names{ui->m_serverName1, ui->m_serverName2, ui->m_serverName3};
        const std::array ids{ui->m_serverId1, ui->m_serverId2, ui->m_serverId3};
        const std::array buttons{ui->m_rewardBtn1, ui->m_rewardBtn2, ui->m_rewardBtn3};
        const std::array lights{ui->m_hightNode1, ui->m_hightNode2, ui->m_hightNode3};
        for (std::size_t i = 0; i < kServersInRow; ++i) {
            heads[i]->setVisible(i < row.servers.size());
            if (i >= row.servers.size()) continue;
            const Server& server = row.servers[i];
            names[i]->setString(server.name);
            ids[i]->setString("#" + std::to_string(server.id));
            lights[i]->setVisible(server.id == row.chosen);
            // The chosen kingdom is lit and its button is off, so it can't be chosen a second
            // time.
            buttons[i]->setEnabled(server.id != row.chosen);
        }
    }
    void onRewardBtn1Click() const { choose(0); }
    void onRewardBtn2Click() const { choose(1); }
    void onRewardBtn3Click() const { choose(2); }

    std::shared_ptr<ChangeServerCell_ui> ui;

private:
    void choose(std::size_t place) const {
        // A copy, as choosing fills this row anew.
        const Row row = row_;
        // The place is checked against the row, as the last row may hold fewer than three servers.
        if (place < row.servers.size()) row.choose(row.servers[place].id);
    }

    // Kept from the last refreshCell(), because the button clicks arrive later and know just their
    // place.
    Row row_;
};

// The server's reply fills the fields, and all that is shown comes from them: the price by
// showItem(), the wait by showCoolDown(), the kingdoms by showServers(). Until the first reply the
// price and the wait are left as the layout has them. The confirm button leads through the price
// question and a warning to the transfer.
class ChangeServerView : public PopupBaseView {
public:
    static std::shared_ptr<ChangeServerView> create(const Value&);

    void onEnter() override;
    void onConfirmClick2();
    void onTipBtnClick() const { FaqHelper::showSingleFAQ(kHelp); }

    std::shared_ptr<ChangeServerView_ui> ui;

private:
    void getTransferData(const Dictionary& reply);
    void showServers();
    void selectServerId(int id);
    void showItem() const;
    void showCoolDown();
    void showCoolDownParts(bool shown) const;

    // Set by the first reply. It keeps the timer and the notices, which may come earlier, from
    // showing a price of 0 or ending a wait that nobody has reported yet.
    bool isKnown_ = false;
    /// When the cool-down ends, in seconds.
    double cd_ = 0;
    // Decides the colour of the remaining time, red when limited and green otherwise. It doesn't
    // block the move here.
    bool isLimited_ = false;
    // While times_ is 0 there is no wait to show, and showCoolDown() sets it to 0 when the wait
    // ends. cost_ is the number of items for the next move.
    int times_ = 0, cost_ = 0;
    std::vector<Server> servers_;
    // The id of the lit kingdom, or -1 when the server has sent none.
    int chosen_ = -1;
};

namespace {

const ScreenRows screens{{"ChangeServerView", creates<&ChangeServerView::create>, {}, Shown::Full}};

/// Says what can't be undone, then sends the account away. `go` is off until the server has answered.
void askAgain(Button* go, int serverId) {
    const auto agreed = tied(go, [go, serverId] {
        go->setEnabled(false);
        // The button was switched off before sending, so a quick second tap can't start another
        // move. If the command isn't sent, the button comes back at once instead of waiting for an
        // answer.
        if (!ChangeServerController::transfer(serverId, tied(go, [go] { go->setEnabled(true); }))) go->setEnabled(true);
    });
    const NodePtr warning = WarningView::create(
        getLang("105261"), getLang("153570"), agreed, "", [] { FaqHelper::showSingleFAQ(kHelp); }, getLang("153571"));
    WarningView::exchangeBtnPos(warning);
    PopupViewController::addPopupView(warning);
}

}  // namespace

std::shared_ptr<ChangeServerView> ChangeServerView::create(const Value&) {
    auto view = std::make_shared<ChangeServerView>();
    if (!ChangeServerView_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->bg_nodeCenter, "technology_09.png", view->ui->bg_nodeCenter->getPositionY());
    view->setTitleName(getLang("153550"));
    view->ui->m_confirmBtn2->setTitle(getLang("153560"));
    ChangeServerController::tellWaysToGet(*view->ui->m_addIcon);
    return view;
}

// The reply is asked for on each entry, as prices, waits and kingdoms may have changed since the
// last one. Until it arrives, the timer and the notices work with what is already known.
void ChangeServerView::onEnter() {
    constexpr float kTick = 0.5f;
    scheduleInScene([this](float) { showCoolDown(); }, kTick);
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA}, [this] {
        showItem();
        showCoolDown();
    });
    ChangeServerController::getInfo(this, [this](const Dictionary& reply) { getTransferData(reply); });
}

// Runs after each entry. The fields are all replaced before anything is drawn, and isKnown_ must
// be true by then, or showItem() and showCoolDown() would return without doing anything.
void ChangeServerView::getTransferData(const Dictionary& reply) {
    isKnown_ = true;
    cd_ = reply.number("cd");
    isLimited_ = reply.integer("limit") != 0;
    times_ = reply.integer("times");
    cost_ = reply.integer("cost");
    // Without this a second reply would append the same kingdoms again.
    servers_.clear();
    for (const Dictionary& server : reply.array("servers").records()) {
        servers_.push_back({server.integer("id"), server.text("name")});
    }
    showItem();
    // What stood there may have ended while the screen was covered.
    showCoolDownParts(false);
    // Does nothing when times_ is 0, which is why the parts had to be hidden beforehand. A wait
    // that still runs brings them back here.
    showCoolDown();
    // The first kingdom is chosen to begin with, also after a later reply. The call is needed for
    // an empty list too, since it is what refills the table.
    selectServerId(servers_.empty() ? -1 : servers_.front().id);
}

// Cuts the list into rows of three: seven kingdoms give rows of 3, 3 and 1.
void ChangeServerView::showServers() {
    std::vector<ServerListCell::Row> rows;
    for (std::size_t i = 0; i < servers_.size(); ++i) {
        // A row is begun at 0, 3, 6 and so on. As 0 is among them, rows.back() below has a row to
        // add to.
        if (i % kServersInRow == 0) rows.push_back({{}, chosen_, tied(this, [this](int id) { selectServerId(id); })});
        rows.back().servers.push_back(servers_[i]);
    }
    ui->updateTableViewDataSource<ServerListCell>(ui->m_ruleList, std::move(rows));
    // A list that fits into its view stays still. The sizes are compared after the table was
    // filled, as they depend on the number of rows.
    ui->m_ruleList->setDragEnabled(ui->m_ruleList->getScrollSize().height > ui->m_ruleList->getViewSize().height);
}

// The whole table is rebuilt, because the old and the new choice may lie in different rows and
// each row carries the chosen id.
void ChangeServerView::selectServerId(int id) {
    chosen_ = id;
    showServers();
}

void ChangeServerView::showItem() const {
    constexpr Size kIcon{100, 100};
    constexpr Color3 kEnough{255, 241, 36}, kTooFew{255, 20, 20};
    if (!isKnown_) return;
    // This method runs again at each notice, and the icons would pile up otherwise.
    ui->m_iconNode->removeAllChildren();
    CCCommonUtilsForLua::createGoodsIcon(kTransferItem, ui->m_iconNode, kIcon);
    const int owned = ToolController::getToolInfoByIdForLua(kTransferItem).getCNT();
    ui->m_itemNum->setString(std::to_string(owned) + "/" + std::to_string(cost_));
    // Having exactly the price is enough: 2/3 is red and 3/3 is yellow.
    ui->m_itemNum->setColor(owned < cost_ ? kTooFew : kEnough);
}

void ChangeServerView::showCoolDownParts(bool shown) const {
    for (Node* part : std::array<Node*, 2>{ui->m_cdTimeLbl, ui->m_cdTimeBg}) part->setVisible(shown);
}

// Called by the timer, by notices and after a reply. It returns early once there is no wait, so
// the lines at the end run a single time for each wait.
void ChangeServerView::showCoolDown() {
    constexpr Color3 kFree{143, 237, 24}, kLimited{255, 20, 20};
    if (!isKnown_ || times_ == 0) return;
    // With an end at 1000 and a clock at 940, 60 seconds are left and shown. At 1000 nothing is
    // left and the parts disappear.
    const double left = cd_ - getTimeStamp();
    showCoolDownParts(left > 0);
    if (left > 0) {
        ui->m_cdTimeLbl->setString(format_time(left));
        ui->m_cdTimeLbl->setColor(isLimited_ ? kLimited : kFree);
        return;
    }
    // The end of the wait is applied here without asking the server: the next move costs one item,
    // and times_ at 0 stops further ticks from coming this far.
    times_ = 0;
    isLimited_ = false;
    cost_ = 1;
    showItem();
}

void ChangeServerView::onConfirmClick2() {
    const auto chosen = std::ranges::find(servers_, chosen_, &Server::id);
    // With no kingdoms chosen_ is -1, the search finds nothing and the button has no effect.
    if (chosen == servers_.end()) return;
    const std::string target = chosen->name + "#" + std::to_string(chosen->id);
    // The question keeps its kingdom, and is asked again when the move has another price by then.
    askToPay(this, {.text =
                        [this, target] {
                            const std::string item = ToolController::getToolInfoByIdForLua(kTransferItem).getName();
                            // cost_ is read when the text is made, so a wait that ends meanwhile
                            // shows up in it, while `target` keeps the kingdom that was chosen at
                            // the click.
                            return getLang("153569", cost_, item, target);
                        },
                    .price = [this] { return cost_; },
                    .pay = [this, id = chosen->id](int) { askAgain(ui->m_confirmBtn2, id); }});
}
