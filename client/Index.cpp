/*
 * Gathers openable things from the registered screens, the host events and the moments of the
 * dragon tournament, and shows them as one searchable list in a popup. The entries are sorted
 * under their features, and each carries the function that a tap runs. A change in the search box
 * makes the rows anew and then reloads the table, whose cells and touches find their row by index,
 * so rows and table must change together.
 */
#include "client/Index.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "CommonLib/Screens.h"
#include "client/SampleEvents.h"
#include "client/Stage.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"

namespace {

constexpr float kRowHeight = 60;
constexpr float kMargin = 20;
constexpr float kSearchHeight = 60;
constexpr float kTitleBarHeight = 76;
constexpr Color4 kHeading{84, 62, 44, 255}, kEntry{48, 40, 34, 255};

// Letters pass as unsigned char because std::tolower is undefined for negative values, which a
// plain char may hold for bytes beyond ASCII.
std::string lower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

/// Says so when nothing opened: the screen may lack its data, or wait to be built.
void openOrSay(const std::string& name, const std::function<void()>& open) {
    // Only the number of views is compared, so a view that replaces another one counts as nothing
    // opened.
    const int before = PopupViewController::getCurrViewCount();
    open();
    if (PopupViewController::getCurrViewCount() == before) LuaController::flyHint("", "", name + " opens nothing now");
}

/// A row: its ground and its text, both changed when the list uses it for another one.
class IndexCell : public TableViewCell {
public:
    explicit IndexCell(float width) {
        setContentSize(width, kRowHeight);
        ground_ = LayerColor::create(kEntry, {width, kRowHeight - 2});
        addChild(ground_);
        label_ = Label::create("", 24);
        label_->setAnchorPoint(0, 0.5f);
        label_->setPosition(kMargin, kRowHeight / 2);
        addChild(label_);
    }

    void show(const IndexRow& row) {
        // Both colours are set on each use, since a reused cell may have been a heading before and
        // be an entry now.
        const Color4 ground = row.open ? kEntry : kHeading;
        ground_->setColor({ground.r, ground.g, ground.b});
        label_->setColor(row.open ? colors::kText : colors::kHeading);
        label_->setString(row.title);
    }

private:
    std::shared_ptr<LayerColor> ground_;
    std::shared_ptr<Label> label_;
};

}  // namespace

std::vector<IndexRow> indexRows(const std::string& search) {
    // The map brings entries of one feature together, whatever their source, and sorts the
    // headings by name.
    std::map<std::string, std::vector<IndexRow>> features;
    for (const ScreenRow* row : Screens::getInstance().all()) {
        // The function keeps the pointer to the screen's row, not a copy, so those rows must
        // outlive the list.
        features[std::string(row->feature)].push_back(
            {std::string(row->name),
             [row] { openOrSay(std::string(row->name), [row] { openSample(*row); }); }});
    }
    for (const std::string& event : eventsThatOpen()) {
        features["host events"].push_back({event, [event] { openOrSay(event, [event] { fireWithSample(event); }); }});
    }

    for (const Value& moment : HostRef::named("DragonTournament").call<Array>("moments")) {
        const std::string name = moment.text();
        // The tournament moves to the moment first, so that the request for its data comes after
        // the change.
        features["dragon world cup, set to"].push_back({name, [name] {
                                                            HostRef::named("DragonTournament").call("goTo", name);
                                                            DragonWorldCupManager::getInstance().requestActivityData(
                                                                true);
                                                        }});
    }

    const std::string wanted = lower(search);
    std::vector<IndexRow> rows;
    for (auto& [feature, entries] : features) {
        // A heading that matches keeps all its entries: "cup" keeps every moment under "dragon
        // world cup, set to". Otherwise entries must match by their own titles. An empty search is
        // found in any text and keeps everything.
        if (lower(feature).find(wanted) == std::string::npos) {
            std::erase_if(entries,
                          [&](const IndexRow& row) { return lower(row.title).find(wanted) == std::string::npos; });
        }
        if (entries.empty()) continue;
        rows.push_back({feature, nullptr});
        std::move(entries.begin(), entries.end(), std::back_inserter(rows));
    }
    return rows;
}

std::shared_ptr<Index> Index::create() {
    auto view = std::make_shared<Index>();
    if (!view->init()) return nullptr;
    view->setTitleName("All screens");
    view->build();
    return view;
}

void Index::build() {
    const Size window = Director::getInstance().getWinSize();
    // A window 1536 wide is laid out as 640 points, since 1536 / 2.4 = 640, and its content is
    // scaled up again.
    const float scale = window.width > 1000 ? 2.4f : 1;
    const Size area = window * (1 / scale);
    NodePtr content = Node::create();
    content->setScale(scale);

    // The middle of the box. With an area 1136 high it is 1136 - 76 - 30 - 10 = 1020, and the list
    // below reaches from 20 to 980.
    const float searchAt = area.height - kTitleBarHeight - kSearchHeight / 2 - 10;
    auto box = EditBox::create({area.width - 2 * kMargin, kSearchHeight}, "edit_box");
    box->setPlaceHolder("Search by name");
    box->setPosition(area.width / 2, searchAt);
    box->changed = [this] { search(); };
    search_ = box.get();
    search_->setName("m_searchBox");
    content->addChild(std::move(box));

    auto list = TableView::create({area.width - 2 * kMargin, searchAt - kSearchHeight / 2 - 10 - kMargin});
    list->setPosition(kMargin, kMargin);
    list->setCellSize({area.width - 2 * kMargin, kRowHeight});
    list->source.count = [this] { return static_cast<int>(rows_.size()); };
    list->source.cell = [this](int idx) { return cellFor(idx); };
    list->source.touched = [this](TableViewCell& cell) {
        // A copy, so that the function survives its own call even if opening something changes the
        // rows.
        const std::function<void()> open = rows_[static_cast<std::size_t>(cell.getIdx())].open;
        if (open) open();
    };
    list_ = list.get();
    list_->setName("m_list");
    content->addChild(std::move(list));
    addChild(std::move(content));
    // Fills the list for the first time; it reads both the box and the list, so both must be set
    // before.
    search();
}

void Index::search() {
    rows_ = indexRows(search_->getText());
    list_->reloadData();
}

std::shared_ptr<TableViewCell> Index::cellFor(int idx) {
    auto cell = std::static_pointer_cast<IndexCell>(list_->dequeueCell());
    if (!cell) cell = std::make_shared<IndexCell>(list_->getViewSize().width);
    cell->show(rows_[static_cast<std::size_t>(idx)]);
    return cell;
}

void openIndex() { PopupViewController::addPopupInView(Index::create()); }
