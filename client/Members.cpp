/*
 * Walks a screen's tree of nodes to resolve slash-separated paths and to read what the nodes show.
 * A path is followed step by step: each step is looked for by name, then by handler, and last as a
 * cell number, and the node found is where the next step starts. Questions about a single member
 * go through the nearest fitting control in it, so a plain placeholder can answer for the list,
 * label or button that it holds. Nothing is cached and the tree keeps its nodes, so a pointer is
 * good only as long as the tree keeps that node. Resolving a cell and reaching a member may scroll
 * lists, while the reading functions leave the screen as it is.
 */
#include "client/Members.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <set>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/TableViewCircle.h"
#include "host/Json.h"
#include "host/Value.h"

namespace {

/// A member that was found, and how many list cells lie between it and where the search began.
struct Match {
    // Not owned; the tree keeps it alive.
    Node* node;
    int cells;
};

/// In the order in which a reader meets them: list cells by their row, all others as they are drawn.
std::vector<Node*> childrenInOrder(const Node& node) {
    std::vector<Node*> children;
    for (const NodePtr& child : node.getChildren()) children.push_back(child.get());
    // Whatever is no list cell gets row -1 and so comes before cell 0. The stable sort leaves
    // equal rows in drawing order: cell 2, a label, cell 0 become the label, cell 0, cell 2.
    const auto row = [](const Node* child) {
        const auto* cell = dynamic_cast<const TableViewCell*>(child);
        return cell ? cell->getIdx() : -1;
    };
    std::stable_sort(children.begin(), children.end(), [&](const Node* a, const Node* b) { return row(a) < row(b); });
    return children;
}

// Goes depth first, so a parent comes before what is in it, and a match doesn't end the descent.
// `below` itself isn't tested. A cell counts itself: a match that is a cell of a list directly
// below the start has 1, and so has a button in that cell.
template <class Accept>
void collect(const Node& below, int cells, const Accept& accept, std::vector<Match>& matches) {
    for (Node* child : childrenInOrder(below)) {
        const int inside = cells + (dynamic_cast<TableViewCell*>(child) ? 1 : 0);
        if (accept(*child)) matches.push_back({child, inside});
        collect(*child, inside, accept, matches);
    }
}

/// The visible one counts; a member of the screen itself comes before one of its cells.
Node* best(const std::vector<Match>& matches) {
    // False sorts before true, so a shown node in two cells (false, 2) beats a hidden one in none
    // (true, 0). Among equals min_element takes the first, which is the one that a reader meets
    // first.
    const auto at = std::min_element(matches.begin(), matches.end(), [](const Match& a, const Match& b) {
        return std::pair(!a.node->isShown(), a.cells) < std::pair(!b.node->isShown(), b.cells);
    });
    return at == matches.end() ? nullptr : at->node;
}

std::string_view handlerOf(const Node& node) {
    // What is no control answers with an empty view, so callers test for empty and need no cast of
    // their own.
    const auto* control = dynamic_cast<const Control*>(&node);
    return control ? control->getHandlerName() : std::string_view();
}

Node* findNamed(const Node& below, std::string_view name) {
    std::vector<Match> matches;
    collect(
        below, 0, [&](const Node& node) { return node.getName() == name; }, matches);
    // Handlers are tried only when no node has the name, not even a hidden one. A hidden node with
    // the name therefore wins over a visible button whose handler is called the same.
    if (matches.empty())
        collect(
            below, 0, [&](const Node& node) { return handlerOf(node) == name; }, matches);
    return best(matches);
}

/// The node itself when it is of that class, or the nearest one that stands in it.
template <class T>
T* standingIn(const Node& node) {
    // Goes level by level, so that a control close to the node is found before one that lies
    // deeper in an earlier branch.
    std::vector<const Node*> level{&node};
    while (!level.empty()) {
        std::vector<const Node*> next;
        for (const Node* each : level) {
            if (const T* found = dynamic_cast<const T*>(each)) return const_cast<T*>(found);
            for (const NodePtr& child : each->getChildren()) next.push_back(child.get());
        }
        level = std::move(next);
    }
    return nullptr;
}

/// A carousel counts its items: the copies at its ends are no cells to a player.
Node* findPage(TableViewCircle& carousel, int item) {
    if (item >= carousel.getItemCount()) return nullptr;
    // With several items a copy stands in front of the first, so item 2 of 5 is at position 3. A
    // single item has no copies and is at position 0. The move below takes the item, the lookup
    // the position.
    const int position = carousel.getItemCount() > 1 ? item + 1 : item;
    if (!carousel.cellAtIndex(position)) carousel.moveNextCell(item, true);
    return carousel.cellAtIndex(position);
}

// A number refers to the nearest list anywhere in the member, not to the member's own children.
// Carousels are asked first, because their items need the shift that `findPage` makes.
Node* findCell(Node& member, int index) {
    if (auto* carousel = standingIn<TableViewCircle>(member)) return findPage(*carousel, index);
    if (auto* table = standingIn<TableView>(member)) {
        if (index >= table->getCellCount()) return nullptr;
        // A row may have no cell yet while it is out of view, so the table is scrolled and then
        // asked a second time.
        if (!table->cellAtIndex(index)) table->showCell(index);
        return table->cellAtIndex(index);
    }
    const auto* scroll = standingIn<ScrollView>(member);
    // Without a list the number counts children in reading order, those of the scroll view's
    // container if there is one.
    const std::vector<Node*> children = childrenInOrder(scroll ? *scroll->getContainer() : member);
    return index < static_cast<int>(children.size()) ? children[static_cast<std::size_t>(index)] : nullptr;
}

std::optional<int> asIndex(std::string_view step) {
    int index = 0;
    const auto [end, error] = std::from_chars(step.data(), step.data() + step.size(), index);
    // The whole step has to be a number: "2a" stops before its end, "-1" is below zero, and one
    // too large for an int is an error. All of them give nothing.
    return error == std::errc() && end == step.data() + step.size() && index >= 0 ? std::optional(index) : std::nullopt;
}

std::string whatIsThere(const Node& node) {
    constexpr std::size_t kEnough = 40;
    std::vector<Match> named;
    collect(
        node, 0, [](const Node& each) { return !each.getName().empty() || !handlerOf(each).empty(); }, named);
    std::set<std::string> names;
    std::string list;
    for (const Match& match : named) {
        const std::string name(match.node->getName().empty() ? handlerOf(*match.node) : match.node->getName());
        if (!names.insert(name).second) continue;
        // The name is inserted before the count is tested, so 40 different names are listed and
        // the 41st turns into the dots.
        if (names.size() > kEnough) return list + ", ...";
        list += (list.empty() ? "" : ", ") + name;
    }
    return list.empty() ? "no members" : list;
}

/// The text of the node itself, when it is of a kind that shows one.
std::optional<std::string> ownText(const Node& node) {
    if (const auto* label = dynamic_cast<const Label*>(&node)) return label->getString();
    if (const auto* rich = dynamic_cast<const RichText*>(&node)) return rich->getString();
    if (const auto* marquee = dynamic_cast<const Marquee*>(&node)) return marquee->getString();
    if (const auto* box = dynamic_cast<const EditBox*>(&node)) return box->getText();
    if (const auto* slider = dynamic_cast<const Slider*>(&node)) return numberText(slider->getValue());
    // A button without a title gives nothing rather than an empty text, so that `collectTexts`
    // goes on to the labels inside it.
    if (const auto* button = dynamic_cast<const Button*>(&node); button && !button->getTitle().empty()) {
        return button->getTitle();
    }
    return std::nullopt;
}

/// An empty edit box reads as empty and as the hint that stands in it.
const EditBox* emptyBox(const Node& node) {
    const auto* box = dynamic_cast<const EditBox*>(&node);
    return box && box->getText().empty() && !box->getPlaceHolder().empty() ? box : nullptr;
}

void collectTexts(const Node& node, std::vector<std::string>& texts) {
    for (const Node* child : childrenInOrder(node)) {
        // A hidden child is left out with everything below it. The starting node's own visibility
        // isn't asked.
        if (!child->isVisible()) continue;
        if (const EditBox* box = emptyBox(*child)) {
            texts.insert(texts.end(), {"", box->getPlaceHolder()});
        } else if (auto text = ownText(*child)) {
            // A node with a text of its own ends the descent there, even when that text is empty.
            if (!text->empty()) texts.push_back(std::move(*text));
        } else {
            collectTexts(*child, texts);
        }
    }
}

void readBelow(const Node& node, const std::string& path, std::map<std::string, std::string>& seen) {
    for (const Node* child : childrenInOrder(node)) {
        const auto* control = dynamic_cast<const Control*>(child);
        const auto* table = dynamic_cast<const TableView*>(child);
        // Being hidden hides being off. The parts are joined without a space: a disabled button
        // with the title Buy reads "offBuy".
        std::string look = !child->isVisible() ? "hidden" : control && !control->isEnabled() ? "off" : "";
        if (table) look += std::to_string(table->getCellCount()) + " cells";
        if (child->isVisible()) look += ownText(*child).value_or("");
        // Nodes without a name are only there to hold others.
        const bool isNamed =
            !child->getName().empty() || !handlerOf(*child).empty() || dynamic_cast<const TableViewCell*>(child);
        std::string own = path;
        if (isNamed || !look.empty()) {
            const std::string name = path + (path.empty() ? "" : "/") + members::describe(*child);
            own = name;
            // Equal paths are told apart by a number from 2 on: "m_btn", "m_btn 2". What lies
            // below gets the numbered path as its start, so the members of two like cells don't
            // overwrite each other.
            for (int more = 2; seen.contains(own); ++more) own = name + " " + std::to_string(more);
            seen[own] = look;
        }
        // A hidden node is listed itself, but not what is in it.
        if (child->isVisible()) readBelow(*child, own, seen);
    }
}

Rect inWindow(const Node& node) {
    const Size size = node.getContentSize();
    return node.nodeToWorld().bounds({0, 0, size.width, size.height});
}

Vec2 middle(const Rect& area) { return {area.x + area.width / 2, area.y + area.height / 2}; }

/// What a finger can hit: the member itself, or, for one without an extent, the first thing in it that has one.
const Node& touchable(const Node& member) {
    const Size size = member.getContentSize();
    if (size.width > 0 && size.height > 0) return member;
    std::vector<Match> matches;
    collect(
        member, 0,
        [](const Node& node) {
            return node.isShown() && node.getContentSize().width > 0 && node.getContentSize().height > 0;
        },
        matches);
    // One that takes touches is preferred to one that merely has an extent, such as a picture
    // drawn before its button.
    const auto control =
        std::find_if(matches.begin(), matches.end(), [](const Match& match) { return match.node->isTouchEnabled(); });
    if (control != matches.end()) return *control->node;
    return matches.empty() ? member : *matches.front().node;
}

}  // namespace

namespace members {

Node* find(Node& screen, std::string_view path, std::string* missing) {
    Node* at = &screen;
    std::string done;
    while (!path.empty()) {
        const std::size_t slash = path.find('/');
        const std::string_view step = path.substr(0, slash);
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
        // Empty steps are skipped, so "a//b" is "a/b", and an empty path answers the screen
        // itself.
        if (step.empty()) continue;

        const std::optional<int> index = asIndex(step);
        // The name goes first even for a number: a node that is named "2" is found before cell 2.
        Node* next = findNamed(*at, step);
        if (!next && index) next = findCell(*at, *index);
        if (!next) {
            if (missing) {
                // A number is answered with the count, as in "there is no 7 in m_list (it has 3
                // cells)", a name with the names that could have been meant.
                const int cells = countCells(*at);
                *missing = "there is no " + std::string(step) + " in " + (done.empty() ? describe(screen) : done) +
                           " (it has " + (index ? std::to_string(cells) + " cells" : whatIsThere(*at)) + ")";
            }
            return nullptr;
        }
        at = next;
        done += (done.empty() ? "" : "/") + std::string(step);
    }
    return at;
}

std::vector<std::string> texts(const Node& member) {
    // Has to come before `ownText`, which would answer an empty box with its empty text alone and
    // lose the hint.
    if (const EditBox* box = emptyBox(member)) return {"", box->getPlaceHolder()};
    if (auto text = ownText(member)) return {std::move(*text)};
    std::vector<std::string> found;
    collectTexts(member, found);
    return found;
}

bool isEnabled(const Node& member) {
    const auto* control = standingIn<Control>(member);
    // A member without any control in it counts as enabled.
    return !control || control->isEnabled();
}

// Asks for the kinds of list in the same order as `findCell`, so that the numbers from 0 to one
// below this count are those that it accepts.
int countCells(const Node& member) {
    if (const auto* carousel = standingIn<TableViewCircle>(member)) return carousel->getItemCount();
    if (const auto* table = standingIn<TableView>(member)) return table->getCellCount();
    if (const auto* scroll = standingIn<ScrollView>(member)) {
        return static_cast<int>(scroll->getContainer()->getChildren().size());
    }
    return static_cast<int>(member.getChildren().size());
}

Color3 color(const Node& member) {
    const auto* label = standingIn<Label>(member);
    return label ? label->getColor() : member.getColor();
}

double share(const Node& member) {
    const auto* bar = standingIn<ProgressBar>(member);
    // A scale of 0.25 is told as 25, like a bar's percentage.
    return bar ? bar->getPercentage() : member.getScaleX() * 100;
}

std::map<std::string, std::string> read(const Node& screen) {
    std::map<std::string, std::string> seen;
    readBelow(screen, {}, seen);
    return seen;
}

EditBox* editBox(Node& member) { return standingIn<EditBox>(member); }

Vec2 reach(Node& member) {
    const Node& target = touchable(member);
    // Goes from the innermost scroll view outwards. Each turn measures the target anew, because
    // scrolling an inner view has moved it within the outer ones.
    for (Node* parent = target.getParent(); parent; parent = parent->getParent()) {
        auto* scroll = dynamic_cast<ScrollView*>(parent);
        if (!scroll || scroll->isPointInside(middle(inWindow(target)))) continue;
        // The way from the target's middle to the view's middle, both in the view's own space,
        // where its offset is counted.
        const Vec2 off = scroll->convertToNodeSpace(middle(inWindow(*scroll))) -
                         scroll->convertToNodeSpace(middle(inWindow(target)));
        const Vec2 low = scroll->minContainerOffset(), high = scroll->maxContainerOffset();
        const Vec2 wanted = scroll->getContentOffset() + off;
        // std::clamp must not get a lower bound above the upper one, so the two limits are put in
        // order for each axis. With limits of -300 and 0, a wanted -500 becomes -300, and the
        // target ends up off the middle.
        scroll->setContentOffset({std::clamp(wanted.x, std::min(low.x, high.x), std::max(low.x, high.x)),
                                  std::clamp(wanted.y, std::min(low.y, high.y), std::max(low.y, high.y))});
    }
    return middle(inWindow(target));
}

std::string describe(const Node& node) {
    // The same order as in `findNamed`: what goes by a name or a handler here can be looked for by
    // it.
    if (!node.getName().empty()) return std::string(node.getName());
    if (!handlerOf(node).empty()) return std::string(handlerOf(node));
    return className(node);
}

}  // namespace members
