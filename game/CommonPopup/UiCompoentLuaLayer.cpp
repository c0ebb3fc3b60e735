/*
 * Keeps the icons that lie over the main screen and lays them out along its edges. entries_ is the
 * shared state: icons with a place of their own are added once on entering, while those that share
 * a place are thrown away and built anew at each reload. A timer lets the icons update themselves
 * and then lays out the right stack, the left column and the row at its foot, leaving out hidden
 * icons. A press remembers the row of the icon that was hit, and the release fires that icon only
 * if it ends on it.
 */
#include "game/CommonPopup/UiCompoentLuaLayer.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Director.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/SceneId.h"

namespace {

constexpr float IconOffset = 15;
// From one icon to the next: the size of an entry plus a gap of 15.
constexpr float kStepY = hudParts::kEntry.height + IconOffset;
constexpr float kStepX = hudParts::kEntry.width + IconOffset;
constexpr float kFirstX = 45, kFirstY = 40;

const ScreenRows screens{
    {"UiCompoentLuaLayer", creates<&UiCompoentLuaLayer::create>, {}, Shown::Node},
};

/// Down the right edge, with the distance from it.
constexpr std::pair<IconPlace, float> kStack[] = {{IconPlace::GiftPacks, 60},
                                                  {IconPlace::Carnival, 55},
                                                  {IconPlace::ActivityPanel, 45},
                                                  {IconPlace::RandomPack, 45},
                                                  {IconPlace::RightTop, 60}};
/// Up the left edge.
constexpr IconPlace kColumn[] = {IconPlace::Expedition,   IconPlace::Subscription,   IconPlace::News,
                                 IconPlace::HeroRoulette, IconPlace::KingCompensate, IconPlace::MergeServer,
                                 IconPlace::Arena,        IconPlace::NeutralLand,    IconPlace::LeftColumn};
/// To the right from the column's foot.
constexpr IconPlace kRow[] = {IconPlace::LuckyDay, IconPlace::LeftRow};

// Relies on the order of the enum: everything up to and including Own shares. A new IconPlace must
// be put on the proper side of Own, or its icons are reloaded when they should stay, or the
// reverse.
bool sharesPlace(IconPlace place) { return place <= IconPlace::Own; }

}  // namespace

std::shared_ptr<UiCompoentLuaLayer> UiCompoentLuaLayer::create(const Dictionary& hostNodes) {
    auto layer = std::make_shared<UiCompoentLuaLayer>();
    // Without a host node the layer takes the size of the window. The quest and chapter nodes may
    // be null too, and the code below checks for that.
    const auto place = hostNodes["node"].as<Node>();
    layer->setContentSize(place ? place->getContentSize() : Director::getInstance().getWinSize());
    layer->setAnchorPoint(0, 0);
    layer->setTouchEnabled(true);
    layer->m_UIQuestNode = hostNodes["m_UIQuestNode"].as<Node>();
    layer->m_chapterBaseNode = hostNodes["m_chapterBaseNode"].as<Node>();
    layer->m_worldFaveNode = Node::create();
    layer->m_worldFaveNode->setName("m_worldFaveNode");
    layer->m_worldFaveNode->setContentSize(hudParts::kEntry);
    layer->m_worldFaveNode->setVisible(false);
    layer->addChild(layer->m_worldFaveNode);
    AccountLock::check();
    return layer;
}

void UiCompoentLuaLayer::onEnter() {
    // Only the icons with their own place; reLoadIconTbl() below adds the rest. Adding all of them
    // here would be wasted, since the reload removes the sharing ones again.
    addIcons(true);
    CCSafeNotificationCenter::observe(this, kCivilizationRose,
                                      [] { civilizations().fireCommonEvent("openCivilizationUpgradeView", {}); });
    CCSafeNotificationCenter::observe(this, MSG_INTEGRATEICON_REFRESH, [this] { reLoadIconTbl(); });
    scheduleInScene([this](float) { update(); }, 1);
    update();
    reLoadIconTbl();
    carnival().sendGetQuestData();
}

void UiCompoentLuaLayer::onExit() {
    // The list is emptied before the icons are removed, so code that runs during the removal finds
    // no entries. It also lets onEnter() start again without duplicates.
    for (const Entry& entry : std::exchange(entries_, {})) entry.icon->removeFromParent();
    mainScreen().exit(*this);
}

void UiCompoentLuaLayer::addIcons(bool withOwnPlace) {
    for (const HudIconRow& row : iconListFileTbl()) {
        if (sharesPlace(row.iconType) != withOwnPlace) addIcon(row);
    }
}

void UiCompoentLuaLayer::addIcon(const HudIconRow& row) {
    const IconPlace place = row.iconType;
    // A chapter icon hangs on the host's node, not on this layer. When that node is missing the
    // icon is not even created.
    Node* const parent = place == IconPlace::Chapter ? m_chapterBaseNode.get() : this;
    const auto icon = parent ? row.create(hudParts::kEntry, getContentSize()) : nullptr;
    if (!icon) return;
    // Keeps what follows the last dot: "a.b.Icon" becomes "Icon". Without a dot rfind gives npos,
    // which plus 1 wraps to 0, so the whole name is kept.
    icon->setName(row.iconName.substr(row.iconName.rfind('.') + 1));
    // An icon that is built after a change of scene would otherwise not know the present one.
    icon->sceneId = sceneId_;
    // A provisional place, until the icon is laid out with the others.
    const Size size = getContentSize();
    const auto right = std::ranges::find(kStack, place, &std::pair<IconPlace, float>::first);
    if (right != std::end(kStack)) icon->setPosition(size.width - right->second, size.height - kStepY);
    else if (place != IconPlace::Own && place != IconPlace::TopEdge && place != IconPlace::Chapter)
        icon->setPosition(kFirstX, kFirstY);
    // Those that share their place come last.
    const auto next = std::ranges::find_if(entries_, [place](const Entry& entry) {
        const IconPlace other = entry.row->iconType;
        // Icons with their own place are sorted by it, behind equals and before all that share.
        // With places 7 and 9 present, another 7 goes between them. For a sharing icon this is
        // false throughout, so it goes to the end.
        return !sharesPlace(place) && (sharesPlace(other) || other > place);
    });
    // The entry keeps the address of the row, so the table must outlive it and must not move its
    // rows.
    entries_.insert(next, {&row, icon});
    parent->addChild(icon);
}

void UiCompoentLuaLayer::reLoadIconTbl() {
    // Removing the icon inside the condition works because erase_if asks once for each entry.
    std::erase_if(entries_, [](const Entry& entry) {
        if (!sharesPlace(entry.row->iconType)) return false;
        entry.icon->removeFromParent();
        return true;
    });
    addIcons(false);
    updateDownLeftPos();
    updateRightUpPos();
}

// Returns a copy that shares ownership. An icon's event may reload the list, and a loop over the
// copy neither breaks nor loses the icon it is calling.
std::vector<std::shared_ptr<HudIcon>> UiCompoentLuaLayer::icons() const {
    std::vector<std::shared_ptr<HudIcon>> all;
    for (const Entry& entry : entries_) all.push_back(entry.icon);
    return all;
}

void UiCompoentLuaLayer::update() {
    if (!isVisible()) return;
    // The events come before the layout, because an icon may show or hide itself in them.
    for (const auto& icon : icons()) icon->updateEvent();
    updateRightUpPos();
    updateDownLeftPos();
}

void UiCompoentLuaLayer::onSceneChanged(int sceneId) {
    // Kept for icons that are added later; the present ones are told in the loop, each with its
    // sceneId set before its handler runs.
    sceneId_ = sceneId;
    m_worldFaveNode->setVisible(sceneId == SCENE_ID_WORLD);
    for (const auto& icon : icons()) {
        icon->sceneId = sceneId;
        icon->onSceneChanged(sceneId);
    }
}

void UiCompoentLuaLayer::forEachShown(IconPlace place, const std::function<void(HudIcon&)>& act) const {
    // Walks entries_ itself, not a copy, so `act` must not add or remove entries.
    for (const Entry& entry : entries_) {
        if (entry.row->iconType == place && entry.icon->isVisible()) act(*entry.icon);
    }
}

void UiCompoentLuaLayer::updateRightUpPos() {
    const Size size = getContentSize();
    float y = size.height - kStepY;
    // y runs on through all the places, while x is set anew for each, so a place without visible
    // icons leaves no gap.
    for (const auto& [place, fromRight] : kStack) {
        const float lower = place == IconPlace::RightTop ? 5 : 0;
        forEachShown(place, [&, x = size.width - fromRight](HudIcon& icon) {
            // The 5 points of RightTop add up: its first icon hangs 5 below the regular step, its
            // second 10.
            icon.setPosition(x, y - lower);
            y -= kStepY + lower;
        });
    }
}

void UiCompoentLuaLayer::updateDownLeftPos() {
    // Without the host's quests the entries come down into their place.
    const float foot = m_UIQuestNode && !m_UIQuestNode->isVisible() ? kFirstY - kStepY : kFirstY;
    // The foot drops by a step only when the host has a quest node and it is hidden. Without such
    // a node the column starts at kFirstY.
    float y = foot;
    for (const IconPlace place : kColumn) {
        forEachShown(place, [&](HudIcon& icon) {
            icon.setPosition(kFirstX, y);
            y += kStepY;
        });
    }
    // The column and the row share the corner: whoever stands in it moves the row on.
    float x = y > foot || m_worldFaveNode->isVisible() ? kFirstX + kStepX : kFirstX;
    for (const IconPlace place : kRow) {
        forEachShown(place, [&](HudIcon& icon) {
            // The row stays at the height of the foot, however high the column has grown.
            icon.setPosition(x, foot);
            x += kStepX;
        });
    }
}

bool UiCompoentLuaLayer::onTouchBegan(float x, float y) {
    touched_ = nullptr;
    // While a popup is open the icons take no touches. touched_ is already cleared by then, so an
    // older press cannot fire.
    if (PopupViewController::getCurrViewCount() > 0) return false;
    const auto hit = std::ranges::find_if(entries_, [&](const Entry& entry) {
        return entry.row->iconType != IconPlace::Chapter && entry.icon->isVisible() && entry.icon->takesTouches() &&
               isTouchInside(entry.icon.get(), x, y);
    });
    // The row is remembered, not the icon: a reload between press and release builds new icons,
    // but the row's address still finds the right one.
    if (hit != entries_.end()) touched_ = hit->row;
    return touched_;
}

void UiCompoentLuaLayer::onTouchEnded(float x, float y) {
    // Loops over a copy, because touchEvent() may change entries_. The copy also keeps the icon
    // alive until its event is done. A touched_ of null matches no entry.
    for (const auto& [row, icon] : std::vector(entries_)) {
        if (row == touched_ && icon->isVisible() && isTouchInside(icon.get(), x, y)) return icon->touchEvent();
    }
}
