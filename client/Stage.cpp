/*
 * Finds the screen that a player has in front of them, opens registered screens in the way their
 * row asks for, and picks rows by folder or by similar name. openSample builds on openScreen: it
 * passes the row's own sample arguments, and when nothing was built and no world map exists, it
 * goes to the world scene and tries once more. A null result means that the screen could not be
 * built, so callers have to check it.
 */
#include "client/Stage.h"

#include <algorithm>
#include <numeric>

#include "engine/Director.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/WorldMapView.h"
#include "local/Dialogs.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/PopupStack.h"

namespace {

/// Letters that must be changed, added or left out to make one name of the other.
int distance(std::string_view a, std::string_view b) {
    // One row of the edit-distance table is kept. After round i, row[j] is the distance between
    // the first i letters of `a` and the first j of `b`; it starts as 0, 1, 2 and so on, since
    // from nothing each letter must be added.
    std::vector<int> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 1; i <= a.size(); ++i) {
        int diagonal = row[0];
        row[0] = static_cast<int>(i);
        for (std::size_t j = 1; j <= b.size(); ++j) {
            // `diagonal` saves the value of the previous round one column back, which row[j - 1]
            // no longer holds. For "cat" and "cut" the middle letters differ and cost 1, the
            // others nothing, so the result is 1.
            const int changed = diagonal + (a[i - 1] == b[j - 1] ? 0 : 1);
            diagonal = row[j];
            row[j] = std::min({changed, row[j] + 1, row[j - 1] + 1});
        }
    }
    return row.back();
}

/// A part of other screens, alone in an empty one.
void showAlone(const NodePtr& part, std::string_view name) {
    auto screen = std::make_shared<PopupBaseView>();
    screen->init();
    screen->setName(name);
    const Size window = Director::getInstance().getWinSize();
    const Rect box = part->getBoundingBox();
    // The box may start away from the part's position, so its corner is taken off. In a window 640
    // wide, a box 100 wide at x = 20 is moved by 270 - 20 = 250 and then starts at 270.
    part->setPosition(part->getPosition() +
                      Vec2{(window.width - box.width) / 2 - box.x, (window.height - box.height) / 2 - box.y});
    screen->addChild(part);
    PopupViewController::addPopupView(screen);
}

}  // namespace

Node& topmostScreen() {
    const std::vector<NodePtr> shown = LocalHost::getInstance().popupLayer()->getChildren();
    for (auto node = shown.rbegin(); node != shown.rend(); ++node) {
        // A screen that is no popup has no frame.
        const auto* frame = dynamic_cast<PopupFrame*>(node->get());
        Node& screen = frame ? *frame->view : **node;
        if (!dynamic_cast<HostDialog*>(&screen)) return screen;
    }
    return *LocalHost::getInstance().hudLayer();
}

NodePtr openScreen(const ScreenRow& row, const Args& arguments) {
    const NodePtr screen = Screens::getInstance().create(row.name, arguments);
    if (!screen) return nullptr;
    switch (row.shown) {
        case Shown::Dialog: PopupViewController::addPopupView(screen); break;
        case Shown::Full: PopupViewController::addPopupInView(screen); break;
        case Shown::Self: break;
        case Shown::Node: showAlone(screen, row.name); break;
    }
    return screen;
}

NodePtr openSample(const ScreenRow& row) {
    // Some screens are made of art that the local game does without, also afterwards.
    Dictionary art = LocalHost::getInstance().object("DynamicResourceController2")->data;
    const Value own = art["checkDynamicResource"];
    art.set("checkDynamicResource", Dictionary{{"*", true}});
    const NodePtr screen = openScreen(row, Args(row.sample));
    art.set("checkDynamicResource", own);
    if (screen || WorldMapView::instance()) return screen;
    SceneController::gotoScene(SCENE_ID_WORLD);
    return openScreen(row, Args(row.sample));
}

std::string screensLike(std::string_view name) {
    constexpr std::size_t kSuggestions = 3;
    std::vector<std::pair<int, std::string_view>> near;
    for (const ScreenRow* row : Screens::getInstance().all()) near.emplace_back(distance(name, row->name), row->name);
    if (near.empty()) return "no screen is registered";
    // Pairs compare by distance first and by name second, so equally near names come in
    // alphabetical order.
    std::stable_sort(near.begin(), near.end());
    std::string list;
    for (std::size_t i = 0; i < std::min(near.size(), kSuggestions); ++i)
        list += (i ? ", " : "") + std::string(near[i].second);
    return "the nearest are " + list;
}

std::vector<const ScreenRow*> screensOf(const std::string& only) {
    std::vector<const ScreenRow*> rows = Screens::getInstance().all();
    // An empty `only` is found at the start of any feature, so it keeps all rows.
    std::erase_if(rows, [&](const ScreenRow* row) { return row->feature.find(only) == std::string_view::npos; });
    return rows;
}
