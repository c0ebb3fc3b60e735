// Finds other players and alliances by their names. Each tab keeps what was found in it; pulled up, a list grows.
#include <algorithm>
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "SearchView_lua_ui.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "game/setting/SearchCell.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/LoadingMark.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/GameController.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

namespace {

constexpr std::size_t kShortest = 3;

/// A page of what matches, counted from 1.
class SearchCommand : public LuaCommandBase {
public:
    struct Answer {
        std::function<void(const Dictionary& reply)> found;
        /// After that, and after a refusal or an answer that says nothing.
        std::function<void()> ended;
    };
    SearchCommand(std::string name, const std::string& key, int page, Answer answer)
        : LuaCommandBase(std::move(name)), answer_(std::move(answer)) {
        putParam("key", key);
        putParam("page", page);
    }

    bool handleReceive(const Dictionary& reply) override {
        const bool isOwn = LuaCommandBase::handleReceive(reply);
        if (isOwn && !isAbandoned()) answer_.ended();
        return isOwn;
    }

protected:
    void onReply(const Dictionary& reply) override { answer_.found(reply); }

private:
    Answer answer_;
};

struct SearchPlayerCommand : SearchCommand {
    SearchPlayerCommand(const std::string& key, int page, Answer answer)
        : SearchCommand("search.player", key, page, std::move(answer)) {}
};
struct SearchAllianceCommand : SearchCommand {
    SearchAllianceCommand(const std::string& key, int page, Answer answer)
        : SearchCommand("search.alliance", key, page, std::move(answer)) {}
};

/// What the tabs differ in: what they ask the server, text ids, and how many stand side by side.
struct TabKind {
    const char* command;
    const char *tooShort, *nothing, *tooMany;
    int columns;
};
enum Tab : std::uint8_t { kPlayers, kAlliances };
constexpr std::array<TabKind, 2> kTabs = {
    {{"search.player", "113909", "113910", "113911", 2}, {"search.alliance", "113997", "113998", "113999", 1}}};

}  // namespace

class SearchView : public PopupBaseView, public FollowsDrags {
public:
    static std::shared_ptr<SearchView> create();

    void onClickPlayerBtn() { choose(kPlayers); }
    void onClickAllianceBtn() { choose(kAlliances); }
    void onClickSearchBtn();

    void onEnter() override;
    void onExit() override { endWaiting(); }
    bool onTouchBegan(float, float) override { return true; }
    /// Of any finger on the screen, whatever it did.
    void onTouchEnded(float, float) override { loadMore(); }

    std::shared_ptr<SearchView_lua_ui> ui;

private:
    /// What was found for a text.
    struct Found {
        std::vector<SearchSlot> records;
        /// The text that was answered last, and whether its answer still stands.
        std::string key;
        bool isCurrent = false;
        int total = 0;
        int pageSize = 0;
        /// How many the server lets a player page through.
        int max = 0;

        int count() const { return static_cast<int>(records.size()); }
        bool hasMore() const { return count() < total && count() < max; }
        bool isFor(const std::string& text) const { return isCurrent && key == text; }
        void forget() {
            records.clear();
            total = 0;
            isCurrent = false;
        }
    };

    void buildGrid();
    void choose(Tab tab);
    void endWaiting();
    void ask(const std::string& key, int page);
    void take(Tab tab, const Dictionary& reply);
    void loadMore();
    void showGrid() { grid_->getTableView()->refreshData(); }
    Found& found() { return found_[tab_]; }
    const Found& found() const { return found_[tab_]; }
    int columns() const { return kTabs[tab_].columns; }
    std::string tip() const;

    std::array<Found, 2> found_;
    Tab tab_ = kPlayers;
    TableViewMultiCol* grid_ = nullptr;
    LoadingMark loading_;
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{{"SearchView", creates<&SearchView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<SearchView> SearchView::create() {
    auto view = std::make_shared<SearchView>();
    if (!SearchView_lua_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_groundNode, "technology_09.png", view->ui->m_groundNode->getPositionY());
    view->setFollowsChildTouches(true);
    view->buildGrid();
    return view;
}

void SearchView::buildGrid() {
    auto grid = TableViewMultiCol::create(ui->m_listNode->getContentSize());
    grid_ = grid.get();
    grid->setDirection(Direction::Vertical);
    grid->setVerticalFillOrder(FillOrder::TopDown);
    grid->setDelegate({
        [this](TableViewMultiCol&, int) {
            return Size{sized(640, 1280) / static_cast<float>(columns()), sized(220, 440)};
        },
        [this](TableViewMultiCol&) { return columns(); },
        // The last row holds a tip.
        [this](TableViewMultiCol&) { return (found().count() + columns() - 1) / columns() + 1; },
        [this](TableViewMultiCol& view, int index) -> std::shared_ptr<TableViewCell> {
            const int count = found().count();
            const bool isTip = index >= count && index % columns() == 0;
            if (index >= count && !isTip) return nullptr;
            const SearchSlot slot = isTip ? SearchSlot(tip()) : found().records[index];
            const auto used = std::static_pointer_cast<SearchCell>(view.dequeueGrid());
            if (!used) return SearchCell::create(slot);
            used->setData(slot);
            return used;
        },
    });
    ui->m_listNode->addChild(std::move(grid));

    // While the list is on its way nothing in it can be pressed.
    auto shield = TouchLayer::create(ui->m_listNode->getContentSize());
    shield->began = [this, shield = shield.get()](Vec2 at) { return loading_.isShown() && shield->isPointInside(at); };
    ui->m_listNode->addChild(std::move(shield), 1);
}

void SearchView::onEnter() {
    setTitleName(getLang("113907"));
    choose(tab_);
}

/// The other list begins at its top; whoever comes back to the same one finds it as it was.
void SearchView::choose(Tab tab) {
    const bool isOther = std::exchange(tab_, tab) != tab;
    ui->m_playerBtn->setEnabled(tab != kPlayers);
    ui->m_allianceBtn->setEnabled(tab != kAlliances);
    if (isOther) grid_->reloadData();
    else showGrid();
}

/// What the last row says.
std::string SearchView::tip() const {
    const TabKind& kind = kTabs[tab_];
    const Found& list = found();
    if (list.count() == 0)
        return list.key.size() < kShortest ? getLang(kind.tooShort, kShortest) : getLang(kind.nothing);
    if (list.hasMore()) return getLang("115189");
    if (list.count() == list.total) return getLang("113912");
    return list.count() == list.max ? getLang(kind.tooMany) : std::string();
}

void SearchView::onClickSearchBtn() {
    const std::string key = ui->m_editBox->getText();
    if (key.size() < kShortest) {
        found().forget();
        found().key = key;
        showGrid();
        YesNoDialog::showYesDialog(getLang(kTabs[tab_].tooShort, kShortest));
    } else if (found().isFor(key)) {
        showGrid();
    } else {
        // What was found stays on show until the answer.
        found().forget();
        ask(key, 1);
    }
}

void SearchView::ask(const std::string& key, int page) {
    SearchCommand::Answer answer;
    // A further page belongs below what was found for the same text.
    answer.found = [this, tab = tab_, key, page](const Dictionary& reply) {
        if (page == 1 || found_[tab].isFor(key)) take(tab, reply);
    };
    answer.ended = [this, tab = tab_, page] {
        endWaiting();
        if (tab != tab_) return;
        if (page == 1) grid_->reloadData();
        else showGrid();
    };
    std::shared_ptr<SearchCommand> command;
    if (tab_ == kPlayers) command = std::make_shared<SearchPlayerCommand>(key, page, std::move(answer));
    else command = std::make_shared<SearchAllianceCommand>(key, page, std::move(answer));
    command->tieTo(this);
    // Before it is sent: a host may answer at once.
    loading_.show(*ui->m_listNode);
    waiting_.show(ui->m_searchBtn);
    command->send();
}

void SearchView::endWaiting() {
    loading_.hide();
    waiting_.remove();
}

void SearchView::take(Tab tab, const Dictionary& reply) {
    if (tab == kPlayers && !reply.has("page")) return;
    Found& list = found_[tab];
    const Array records = reply.array("list");
    if (reply.integer("page") == 1) {
        list.forget();
        list.key = reply.text("key");
        list.isCurrent = true;
        list.total = reply.integer("total");
        if (list.total == 0) return;
        const int count = static_cast<int>(records.size());
        if (count < list.total) list.pageSize = count;
        list.max = reply.integer("max", list.max);
    }
    for (const Dictionary& record : records.records()) {
        if (tab == kPlayers) list.records.emplace_back(PlayerSearchInfo(record));
        else list.records.emplace_back(AllianceInfo::create(record));
    }
}

/// A list that stands above its end asks for more; a short one always does.
void SearchView::loadMore() {
    constexpr float kPull = 30;
    if (!found().hasMore() || found().count() == 0 || grid_->getContentOffset().y <= kPull) return;
    // While an answer is awaited, the same page would be asked for twice.
    if (isRequested(kTabs[tab_].command)) return;
    ask(found().key, found().count() / std::max(1, found().pageSize) + 1);
}
