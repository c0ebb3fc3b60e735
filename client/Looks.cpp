/*
 * Finds faults in a screen's looks in two ways. It draws the screen into a canvas and reads the
 * drawn texts back, cut by their clips and in window coordinates, to compare them with the window
 * and with each other. A separate walk through the nodes looks for buttons that stick out of a
 * vertical list. Both put sentences into one set, so equal sentences appear once.
 */
#include "client/Looks.h"

#include <algorithm>
#include <vector>

#include "client/Members.h"
#include "engine/Canvas.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/ScrollView.h"
#include "engine/Text.h"

namespace {

/// Letters fill about this much of their line's height.
constexpr float kLetterShare = 0.55f;
constexpr float kMayStickOut = 3;
// A share of the smaller text's area, so a short text under a long one is still noticed.
constexpr float kMayOverlap = 0.15f;

struct SeenText {
    std::string text;
    Rect area;
};

// Areas that don't meet give a negative width or height. Ask isEmpty before multiplying them, as
// two negative sides would make a positive area.
Rect overlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

bool isEmpty(const Rect& area) { return area.width <= 0 || area.height <= 0; }

Rect letters(const DrawItem& item) {
    const Rect line = item.transform.bounds(item.area);
    const float lineHeight = line.height / static_cast<float>(std::max(1, item.text->lines));
    const float spare = lineHeight * (1 - kLetterShare) / 2;
    return {line.x, line.y + spare, line.width, line.height - 2 * spare};
}

/// What is drawn of each text. The window lies in the middle of a larger one, so that what is beside it is seen too.
std::vector<SeenText> textsOn(Node& screen, Size window) {
    Canvas canvas(window * 3);
    canvas.begin(window * 3);
    Transform middle;
    middle.tx = window.width;
    middle.ty = window.height;
    screen.visit(canvas, {middle, Color4{}});

    // The whole canvas stays at the bottom of the stack, so there is always a last clip. An inner
    // clip is cut by the outer one, and leaving it brings the outer one back.
    std::vector<Rect> clips{{0, 0, window.width * 3, window.height * 3}};
    std::vector<SeenText> texts;
    for (const DrawItem& item : canvas.items()) {
        if (item.kind == DrawItem::Kind::Clip) clips.push_back(overlap(clips.back(), item.area));
        if (item.kind == DrawItem::Kind::Unclip && clips.size() > 1) clips.pop_back();
        if (item.kind != DrawItem::Kind::Text) continue;
        // This also holds for an empty text, which has no other letter either.
        const bool isUnderline = item.text->text.find_first_not_of('_') == std::string::npos;
        if (isUnderline) continue;
        Rect seen = overlap(letters(item), clips.back());
        if (isEmpty(seen)) continue;
        seen.x -= window.width;
        seen.y -= window.height;
        texts.push_back({item.text->text, seen});
    }
    return texts;
}

/// Buttons that a list which scrolls up and down cuts off at its sides: no scrolling brings the rest of them.
void findCutOff(const Node& node, const Node* list, std::set<std::string>& faults) {
    constexpr float kMayBeCut = 4;
    for (const NodePtr& child : node.getChildren()) {
        if (!child->isVisible()) continue;
        if (const auto* view = dynamic_cast<const ScrollView*>(child.get())) {
            // The inner view takes the place of the outer one; one that isn't vertical switches
            // the check off for what it holds.
            findCutOff(*child, view->getDirection() == Direction::Vertical ? view : nullptr, faults);
            continue;
        }
        if (list && dynamic_cast<const Button*>(child.get())) {
            const Rect button =
                child->nodeToWorld().bounds({0, 0, child->getContentSize().width, child->getContentSize().height});
            const Rect shown =
                list->nodeToWorld().bounds({0, 0, list->getContentSize().width, list->getContentSize().height});
            if (button.x < shown.x - kMayBeCut || button.x + button.width > shown.x + shown.width + kMayBeCut) {
                faults.insert(members::describe(*child) + " is cut off by its list");
            }
        }
        findCutOff(*child, list, faults);
    }
}

}  // namespace

std::set<std::string> looksWrong(Node& screen) {
    const Size window = Director::getInstance().getWinSize();
    const std::vector<SeenText> texts = textsOn(screen, window);
    std::set<std::string> faults;
    findCutOff(screen, nullptr, faults);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const auto& [text, area] = texts[i];
        if (area.x < -kMayStickOut || area.y < -kMayStickOut || area.x + area.width > window.width + kMayStickOut ||
            area.y + area.height > window.height + kMayStickOut) {
            faults.insert("\"" + text + "\" runs off the window");
        }
        for (std::size_t j = 0; j < i; ++j) {
            // The same text once more is a shadow.
            const Rect common = overlap(area, texts[j].area);
            if (isEmpty(common) || texts[j].text == text) continue;
            // Texts of 100 by 20 and 50 by 20 may share up to 0.15 * 1000 = 150.
            const float smaller = std::min(area.width * area.height, texts[j].area.width * texts[j].area.height);
            if (common.width * common.height > kMayOverlap * smaller) {
                faults.insert("\"" + text + "\" lies over \"" + texts[j].text + "\"");
            }
        }
    }
    return faults;
}
