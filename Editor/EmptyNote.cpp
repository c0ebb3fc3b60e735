/*
 * Keeps a hidden label in a table and shows it once the table has stayed empty for a while. After
 * each change of the rows, renew either hides the label or starts a timer of 0.7 seconds, at whose
 * end show asks again whether the list is empty and whether the screen around it has text in the
 * note's area. The label itself holds the state: its visibility and its pending timer.
 */
#include "Editor/EmptyNote.h"

#include "Editor/CustomUtility.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "host/PopupBaseView.h"

namespace {

constexpr float kWait = 0.7f, kMargin = 20, kFont = 22;
constexpr Size kSmallestList{220, 80};

Rect areaOf(const Node& node) {
    const Size size = node.getContentSize();
    return node.nodeToWorld().bounds({0, 0, size.width, size.height});
}

bool meet(const Rect& a, const Rect& b) {
    // The comparisons are strict, so areas that only touch do not meet: 0 to 10 and 10 to 20 share
    // just an edge.
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

/// Whether any text below the node is seen in the area.
bool hasText(const Node& node, const Rect& area, const Node* except) {
    // An invisible node ends the search for its whole subtree, whose own flags may still say
    // visible.
    if (!node.isVisible() || &node == except) return false;
    const auto* label = dynamic_cast<const Label*>(&node);
    if (label && !label->getString().empty() && meet(areaOf(*label), area)) return true;
    for (const NodePtr& child : node.getChildren()) {
        if (hasText(*child, area, except)) return true;
    }
    return false;
}

/// Cells lie in the list's container, so the note is its only label.
Label* noteOf(const TableView& table) {
    for (const NodePtr& child : table.getChildren()) {
        if (auto* note = dynamic_cast<Label*>(child.get())) return note;
    }
    return nullptr;
}

void place(const TableView& table, Label& note) {
    const Size room = table.getViewSize();
    // A list 300 wide leaves the text 260, with 20 free on either side.
    note.setDimensions({room.width - 2 * kMargin, 0});
    note.setPosition(room.width / 2, room.height / 2);
}

void show(TableView& table, Label& note) {
    // The list may have been fitted to its dialog meanwhile.
    place(table, note);
    const Node* screen = &table;
    while (screen->getParent() && !dynamic_cast<const PopupBaseView*>(screen)) screen = screen->getParent();
    note.setVisible(table.getCellCount() == 0 && !hasText(*screen, areaOf(note), &note));
}

}  // namespace

void emptyNote::add(TableView& table, std::string_view textId) {
    auto note = Label::create(CustomUtility::GetLang(textId.empty() ? "list_empty" : textId), kFont);
    note->setColor(colors::kMuted);
    note->setVisible(false);
    table.addChild(note);
}

void emptyNote::renew(TableView& table) {
    Label* const note = noteOf(table);
    if (!note) return;
    // Each call starts the wait anew; a timer left from an earlier one would bring the note too
    // soon.
    note->unscheduleAll();
    const Size room = table.getViewSize();
    if (table.getCellCount() > 0 || room.width < kSmallestList.width || room.height < kSmallestList.height)
        return note->setVisible(false);
    place(table, *note);
    // A note that is already visible has only been moved by place and needs no second wait.
    if (!note->isVisible()) note->scheduleOnce([&table, note] { show(table, *note); }, kWait);
}
