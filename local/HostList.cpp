/*
 * Shows a popup whose rows come from a function of the caller's, which is asked again at each
 * `refresh`. The answer is kept in `rows_`, and the table's callbacks read the count and the cells
 * from there. The constructor fills the list once, so that `open` can look for the wanted row
 * before the popup shows. `onEnter` then listens for changes and asks once more.
 */
#include "local/HostList.h"

#include <algorithm>

#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"

namespace {

constexpr Size kPanel = kHostListPanel, kRow = kHostListRow;

// `at` is the middle of the left edge. From 104, a width of 300 ends at 404, short of the button,
// whose left edge is at 480 - 63 = 417.
std::shared_ptr<Label> line(const std::string& text, float fontSize, Color3 color, Vec2 at, float height) {
    constexpr float kWidth = 300;
    auto label = Label::create(text, fontSize);
    label->setDimensions({kWidth, height});
    label->setAlignment(HAlign::Left);
    label->setShrinkToFit(true);
    label->setColor(color);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(at);
    return label;
}

}  // namespace

std::shared_ptr<TableViewCell> hostListCell(const HostListRow& row) {
    constexpr float kIcon = 76;
    auto cell = TableViewCell::create();
    cell->setContentSize(kRow);
    // 8 less than the row's height, which leaves a gap between neighbours.
    auto ground = Scale9Sprite::create("list_item_bg.png", {kRow.width, kRow.height - 8});
    ground->setPosition(kRow.width / 2, kRow.height / 2);
    cell->addChild(std::move(ground));
    auto icon = Sprite::create(row.picture);
    fitInto(*icon, kIcon);
    icon->setPosition(54, kRow.height / 2);
    cell->addChild(std::move(icon));
    constexpr float kOneLine = 35, kTwoLines = 48;
    auto title = line(row.title, 23, colors::kHeading, {104, 70}, kOneLine);
    title->setName("title");
    cell->addChild(std::move(title));
    auto text = line(row.clock ? row.clock() : row.text, 17, colors::kMuted, {104, 33}, kTwoLines);
    // The label holds this callback, so a shared pointer to the label in it would keep the label
    // alive for good. The plain pointer lasts as long as the callback does.
    if (row.clock) text->schedule([label = text.get(), clock = row.clock](float) { label->setString(clock()); }, 1);
    cell->addChild(std::move(text));
    if (row.button.empty()) return cell;
    auto button = Button::create(row.button, 22, "btn_green", {126, 58});
    button->setName("use_" + row.id);
    button->setPosition(kRow.width - 80, kRow.height / 2);
    // Copies `press` instead of keeping `row`, which refers into `rows_`, and `refresh` replaces
    // those.
    button->addHandler(kTouchUpInside, [press = row.press](Node*, int) { press(); });
    cell->addChild(std::move(button));
    return cell;
}

void HostList::open(LocalHost& host, const std::string& title, Rows rows, const std::string& focus) {
    const auto screen = std::make_shared<HostList>(host, title, std::move(rows));
    const auto wanted = std::ranges::find(screen->rows_, focus, &HostListRow::id);
    // A `focus` that no row has leaves the list where it starts.
    if (wanted != screen->rows_.end()) screen->list_->showCell(static_cast<int>(wanted - screen->rows_.begin()));
    host.popups().show(screen, false);
}

HostList::HostList(LocalHost& host, const std::string& title, Rows rows) : host_(host), ask_(std::move(rows)) {
    setTouchEnabled(true);
    panel_ = titledPanel(title, kPanel);
    // 860 - 110 gives 750: seven rows of 104 take 728, and the eighth shows only its first 22. The
    // rest of the panel's height is for the heading and the lower edge.
    list_ = TableView::create({kRow.width, kPanel.height - 110});
    list_->setName("host_list");
    list_->setPosition(20, 24);
    list_->setCellSize(kRow);
    list_->source.count = [this] { return static_cast<int>(rows_.size()); };
    list_->source.cell = [this](int idx) { return hostListCell(rows_[idx]); };
    panel_->addChild(list_);
    addChild(panel_);
    refresh();
}

void HostList::onEnter() {
    CCSafeNotificationCenter::observe(this, {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA, MSG_MAIL_CONTENT_READ},
                                      [this] { refresh(); });
    // Things may have changed between the constructor and now, when nobody was listening.
    refresh();
}

void HostList::onTap(float x, float y) {
    if (!panel_->isPointInside({x, y})) host_.popups().remove(ref(this));
}

void HostList::refresh() {
    // The table has to be told right after `rows_` changes, since its cells are looked up there by
    // index.
    rows_ = ask_();
    list_->refreshData();
}
