/*
 * Keeps the popups over the scene in one ordered list, bottom first, and mirrors it into the
 * children of a layer. Showing a view wraps it in a PopupFrame, its parent from then on; an entry
 * whose view has left that frame counts as gone and is swept out by the next call that shows,
 * removes or goes back. Changes to the list end in arrange, which keeps frames below the topmost
 * full screen out of the layer. Looks are stored by view, so a popup may set its look before or
 * after it is shown. Entering and leaving run the screens' code, which may call back into the
 * stack.
 */
#include "local/PopupStack.h"

#include <algorithm>

#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/AsksBeforeBack.h"
#include "host/Json.h"
#include "host/TipsView.h"
#include "local/HostList.h"
#include "local/Journal.h"

namespace {

/// Full screens are laid out for 640 by 852 points; the title bar lies over the top of them.
constexpr float kDesignHeight = 852;
constexpr float kTitleBarHeight = 76;
constexpr float kTabletScale = 2.4f;
/// Above the screen.
constexpr int kBarDepth = 1000;
constexpr double kOpeningSeconds = 0.2;
constexpr Color4 kGround{33, 28, 26, 255};

/// The screen goes back by itself.
bool takesBack(const NodePtr& view) {
    // A null view, or one that isn't an AsksBeforeBack, answers false. After a true answer the
    // caller must leave the view where it is.
    auto* const asks = dynamic_cast<AsksBeforeBack*>(view.get());
    return asks && asks->takesBack();
}

Size window() { return Director::getInstance().getWinSize(); }
bool isTablet() { return window().width > 1000; }
float barScale() { return isTablet() ? kTabletScale : 1; }
/// A screen's class, or the name of what stands alone in an empty one.
std::string nameOf(const Node& view) { return view.getName().empty() ? className(view) : std::string(view.getName()); }
// What a window has beyond the design height: 284 for a window 1136 high, 0 for one of 852 or
// less, and 0 on tablets, where screens are scaled instead.
float extendHeight() { return isTablet() ? 0 : std::max(0.0f, window().height - kDesignHeight); }

}  // namespace

PopupFrame::PopupFrame(NodePtr shown, bool isFull, const PopupLook& look) : view(std::move(shown)), full(isFull) {
    setTouchEnabled(true);
    // The ground has to exist before apply, which sets its opacity and visibility. At depth -1 it
    // stays behind the view.
    ground_ = LayerColor::create(full ? kGround : Color4{0, 0, 0, 255});
    addChild(ground_, -1);
    addChild(view);
    apply(look);
    place();
}

void PopupFrame::apply(const PopupLook& look) {
    // Only a dialog's ground is dimmed by request; a full screen's stays opaque. Without the clamp
    // a dimming of 300 would wrap to 44 in the cast.
    if (!full) ground_->setOpacity(static_cast<std::uint8_t>(std::clamp(look.dimming, 0, 255)));
    // One point of tolerance: a view 639.4 wide still fills a window of 640.
    const bool fillsWindow = view->getBoundingBox().width >= window().width - 1;
    ground_->setVisible(look.ground);
    // A full screen has the way back, unless it lies over the scene without a title. Of another type it draws its own bar,
    // unless it names a title for the host's.
    const bool hasBar =
        full ? look.ground || !look.title.empty() : (look.viewType == 0 && fillsWindow && !look.title.empty());
    // Built at most once, when a look first calls for it. A later look without a title doesn't
    // take the bar away, it only changes its text and its ground.
    if (hasBar && !title_) buildTitleBar();
    if (title_) {
        title_->setString(look.title);
        titleGround_->setVisible(look.viewType == 0 || !look.title.empty());
        // A screen may write its own title onto the bar.
        titleGround_->setZOrder(look.title.empty() ? -1 : kBarDepth);
    }
}

// Moves the view by the distance between where its box is and where it belongs, so its anchor and
// scale need no thought. A full screen meets the window's top edge, a dialog is centred: a box of
// 500 by 400 at the origin of a 640 by 1136 window moves by 70 and 368.
void PopupFrame::place() {
    const Rect box = view->getBoundingBox();
    const Size win = window();
    const float left = (win.width - box.width) / 2;
    const float bottom = full ? win.height - box.height : (win.height - box.height) / 2;
    view->setPosition(view->getPosition() + Vec2{std::round(left - box.x), std::round(bottom - box.y)});
}

void PopupFrame::buildTitleBar() {
    // As large as the screen below it, which leaves room for it.
    const float scale = isTablet() && view->getScale() > 1 ? view->getScale() : barScale();
    // In the bar's own units, before scaling: a window 1536 wide at scale 2.4 gives 640.
    const float width = window().width / scale;
    auto bar = Node::create();
    bar->setContentSize(width, kTitleBarHeight);
    bar->setScale(scale);
    bar->setPosition(0, window().height - kTitleBarHeight * scale);
    // A child of the frame and not of the bar, so that apply can send it behind the view while the
    // title and the button stay in front. It therefore needs its own scale and position.
    auto ground = Scale9Sprite::create("title_panel.png", {width + 16, kTitleBarHeight + 8});
    ground->setScale(scale);
    // The centre lies 34 points below the window's top and the sprite is 84 high, so its lower
    // edge meets the bar's at 76 and 8 points stick out above the window.
    ground->setPosition(window().width / 2, window().height - (kTitleBarHeight / 2 - 4) * scale);
    titleGround_ = ground.get();
    addChild(ground, kBarDepth);

    constexpr float kButtonWidth = 84;
    auto title = Label::create("", 28);
    // Leaves the button's width free on both sides, which keeps the text centred: 472 of 640
    // points.
    title->setDimensions({width - 2 * kButtonWidth, kTitleBarHeight});
    title->setShrinkToFit(true);
    title->setColor(colors::kHeading);
    title->setPosition(width / 2, kTitleBarHeight / 2);
    title_ = title.get();
    bar->addChild(title);

    auto back = Button::create("", 34, "btn_back.png", {64, 52});
    back->setPosition(kButtonWidth / 2, kTitleBarHeight / 2);
    back->setName("host_back");
    // Finds the frame by walking up from the button instead of capturing it. The frame doesn't
    // know its stack, so the removal goes through the host object's name.
    back->addHandler(kTouchUpInside, [](Node* sender, int) {
        for (Node* node = sender; node; node = node->getParent()) {
            if (auto* frame = dynamic_cast<PopupFrame*>(node)) {
                if (!takesBack(frame->view)) HostRef::named("PopupViewController").call("removePopupView", frame->view);
                return;
            }
        }
    });
    bar->addChild(back);
    addChild(bar, kBarDepth);
}

// The layer is held by reference and has to outlive the stack. The offered functions capture this
// and lead to the same methods that local code calls.
PopupStack::PopupStack(Node& layer) : LocalObject("PopupViewController"), layer_(layer) {
    // Screens coming and going have lines of their own, so these calls are told to tracers only.
    order("addPopupTipsView", [](const std::string& text) { TipsView::show(text); });
    offer("addPopupView", [this](const NodePtr& view) { show(view, false); });
    // The host's own lists are panels, however they are asked for.
    offer("addPopupInView", [this](const NodePtr& view) { show(view, !std::dynamic_pointer_cast<HostList>(view)); });
    offer("removePopupView", [this](const NodePtr& view) { remove(view); });
    offer("removeLastPopupView", [this] { removeTop(); });
    offer("goBackPopupView", [this] { removeTop(); });
    offer("removeAllPopupView", [this] { removeAll(false); });
    offer("forceClearAll", [this] { removeAll(true); });
    offer("getCurrentPopupView", [this] { return top(); });
    offer("getCurrViewCount", [this] { return count(); });
    offer("getCanPopPushView", [] { return true; });
    offer("getPlayingInAnim", [this] { return fadesIn && isOpening(top()); });
    order("removePopFlyHint", [](const NodePtr& hint) {
        if (hint) hint->removeFromParent();
    });
}

void PopupStack::show(const NodePtr& view, bool full) {
    forgetRemoved();
    // A view that is already in the stack is left where it is, neither doubled nor raised. One
    // that took itself out can be shown again, because the sweep above has dropped its old entry.
    if (!view || find(view)) return;
    const bool announced = !std::dynamic_pointer_cast<HostScreen>(view);
    auto frame = std::make_shared<PopupFrame>(view, full, look(view));
    if (fadesIn) {
        frame->setOpacity(0);
        frame->runAction(actions::fadeIn(static_cast<float>(kOpeningSeconds)));
    }
    entries_.push_back({std::move(frame), Director::getInstance().now(), announced});
    // Told before arrange, because the screen's entering code may open further popups, whose lines
    // belong after this one.
    if (announced) Journal::getInstance().open(nameOf(*view), full ? "full" : "dialog");
    arrange();
}

void PopupStack::raise(const NodePtr& view) {
    const auto at = std::ranges::find(entries_, view, [](const Entry& entry) { return entry.frame->view; });
    if (at == entries_.end()) return;
    // Moves the one entry to the end and keeps the order of the others: A, B, C with A raised
    // becomes B, C, A.
    std::rotate(at, at + 1, entries_.end());
    arrange();
}

void PopupStack::remove(const NodePtr& view) {
    forgetRemoved();
    const auto at =
        std::find_if(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.frame->view == view; });
    if (at == entries_.end()) return;
    // The copy keeps the frame and its view alive after the erase, also when the argument refers
    // to the view inside that very frame, as from removeTop. The entry is out of the list before
    // leave runs the screen's code.
    const Entry entry = *at;
    entries_.erase(at);
    leave(entry);
    arrange();
}

void PopupStack::removeTop() {
    forgetRemoved();
    if (!entries_.empty()) remove(entries_.back().frame->view);
}

void PopupStack::removeAll(bool excludedToo) {
    forgetRemoved();
    removeIf([&](const Entry& entry) { return excludedToo || !look(entry.frame->view).excluded; });
}

void PopupStack::clear() {
    forgetRemoved();
    removeIf([](const Entry&) { return true; });
    // Also takes out what stands in the layer without an entry in the stack.
    layer_.removeAllChildren();
}

void PopupStack::removeIf(const std::function<bool(const Entry&)>& goes) {
    std::vector<Entry> leaving;
    std::vector<Entry> staying;
    for (Entry& entry : entries_) (goes(entry) ? leaving : staying).push_back(std::move(entry));
    // The list is already the new one when the first popup leaves, so code that runs on leaving
    // doesn't find those that are going. They leave from the top down: C, B, A.
    entries_ = std::move(staying);
    std::for_each(leaving.rbegin(), leaving.rend(), [&](const Entry& entry) { leave(entry); });
    arrange();
}

// Returns false, with dialogs untouched, when there is no full screen. With a full screen, a
// second one and a dialog over it, the dialog and the second screen go and the first stays.
bool PopupStack::goBack() {
    forgetRemoved();
    const auto isFull = [](const Entry& entry) { return entry.frame->full; };
    const auto last = std::find_if(entries_.rbegin(), entries_.rend(), isFull);
    if (last == entries_.rend()) return false;
    const NodePtr screen = last->frame->view;
    // The screen is asked only when nothing lies over it; with a dialog on top it closes without a
    // question.
    auto* asks = last == entries_.rbegin() ? dynamic_cast<AsksBeforeBack*>(screen.get()) : nullptr;
    if (asks && asks->takesBack()) return true;
    while (find(screen)) removeTop();
    return true;
}

void PopupStack::pressBack() {
    if (!backKeyWorks) return;
    // Unlike goBack this takes a single popup, full or not.
    if (const NodePtr view = top(); view && !takesBack(view)) remove(view);
}

void PopupStack::hideWayBack() {
    const auto isFull = [](const Entry& entry) { return entry.frame->full; };
    const auto last = std::find_if(entries_.rbegin(), entries_.rend(), isFull);
    if (last == entries_.rend()) return;
    // Only the button goes, the title stays. A frame without a bar has no such node and nothing
    // happens.
    if (Node* back = last->frame->findByName("host_back")) back->setVisible(false);
}

// Expects an entry that is no longer in the list. A frame in the layer is simply removed; one that
// arrange has taken out has no parent, so its cleanup has to be called here, and the director
// holds it a little longer.
void PopupStack::leave(const Entry& entry) {
    const NodePtr frame = entry.frame;
    if (frame->getParent()) {
        frame->removeFromParent();
    } else {
        frame->cleanup();
        Director::getInstance().releaseLater(frame);
    }
    if (entry.announced) Journal::getInstance().close(nameOf(*entry.frame->view));
}

/// A popup may have taken itself out of its frame.
void PopupStack::forgetRemoved() {
    // The sweep only collects. Calling leave inside erase_if would let the screens' code change
    // the list while it is being walked.
    std::vector<Entry> gone;
    std::erase_if(entries_, [&](const Entry& entry) {
        if (entry.frame->view->getParent() == entry.frame.get()) return false;
        gone.push_back(entry);
        return true;
    });
    for (const Entry& entry : gone) leave(entry);
    if (!gone.empty()) arrange();
}

std::size_t PopupStack::lowestShown() const {
    const auto at =
        std::find_if(entries_.rbegin(), entries_.rend(), [](const Entry& entry) { return entry.frame->full; });
    // Turns the reverse iterator into an index: with full screens at 0 and 2 and a dialog at 3,
    // the distance to rend is 3 and the result 2. Without a full screen it is 0, so everything
    // shows; isCovered tells the two cases apart.
    return at == entries_.rend() ? 0 : static_cast<std::size_t>(entries_.rend() - at) - 1;
}

void PopupStack::arrange() {
    // The loop walks a copy, which keeps the frames alive and the indices steady while screens
    // enter and leave.
    const std::vector<Entry> entries = entries_;
    const std::size_t lowest = lowestShown();
    // An empty stack stops at isCovered, before the index is used.
    const bool showsScene = isCovered() && !look(entries[lowest].frame->view).ground;
    if (covered) covered(isCovered(), showsScene);
    for (std::size_t i = 0; i < entries.size(); ++i) {
        PopupFrame* frame = entries[i].frame.get();
        const bool shown = frame->getParent() != nullptr;
        // Leaving and entering run the screens' code, which may change the stack: it then arranged the rest itself.
        if (shown != (i >= lowest) && find(frame->view)) {
            // Taken out without the cleanup that leave does, so the frame can come back when the
            // full screen over it goes.
            if (shown) layer_.takeChild(frame);
            else layer_.addChild(entries[i].frame, static_cast<int>(i));
            // A changed count means that a nested call has arranged the newer list; going on would
            // lay the old order over it.
            if (entries_.size() != entries.size()) return;
        }
        frame->setZOrder(static_cast<int>(i));
    }
}

bool PopupStack::isCovered() const { return !entries_.empty() && entries_[lowestShown()].frame->full; }

// The pointer leads into the list and holds only until the list changes.
const PopupStack::Entry* PopupStack::find(const NodePtr& view) const {
    const auto at =
        std::find_if(entries_.begin(), entries_.end(), [&](const Entry& e) { return e.frame->view == view; });
    return at == entries_.end() ? nullptr : &*at;
}

NodePtr PopupStack::top() const {
    for (auto at = entries_.rbegin(); at != entries_.rend(); ++at) {
        // Being const, this can't sweep, so it passes over views that have left their frames.
        // count does the same.
        if (at->frame->view->getParent() == at->frame.get()) return at->frame->view;
    }
    return nullptr;
}

int PopupStack::count() const {
    return static_cast<int>(std::count_if(entries_.begin(), entries_.end(), [](const Entry& entry) {
        return entry.frame->view->getParent() == entry.frame.get();
    }));
}

PopupLook& PopupStack::look(const NodePtr& view) {
    // Looks of popups that are gone are dropped only when an unknown view comes, which keeps the
    // map from growing without end.
    if (!looks_.contains(view.get()))
        std::erase_if(looks_, [](const auto& entry) { return entry.second.view.expired(); });
    // The key is a bare address, and the weak pointer beside it tells whether the same object
    // still lives there. The reference returned stays valid while other looks are added.
    Known& known = looks_[view.get()];
    // A new popup may stand where an old one did.
    if (known.view.lock() != view) known = {view, {}};
    return known.look;
}

void PopupStack::refresh(const NodePtr& view) {
    // A view that isn't shown has nothing to refresh; show will apply its stored look.
    if (const Entry* entry = find(view)) entry->frame->apply(look(view));
}

bool PopupStack::isOpening(const NodePtr& view) const {
    const Entry* entry = find(view);
    // Goes by the clock alone, whether or not the popup fades: shown at 10.0 it is opening at 10.1
    // and no longer at 10.3.
    return entry && Director::getInstance().now() - entry->shownAt < kOpeningSeconds;
}

PopupOperations::PopupOperations(std::shared_ptr<PopupStack> stack)
    : LocalObject("PopupBaseView"), stack_(std::move(stack)) {
    // Writes the look first, then has the frame apply it if there is one. Each operation below
    // keeps a copy of this function, and a null popup changes nothing.
    const auto change = [this](const NodePtr& popup, const auto& set) {
        if (!popup) return;
        set(stack_->look(popup));
        stack_->refresh(popup);
    };
    offer("init", [change](const NodePtr& popup, const Value&, int viewType) {
        change(popup, [&](PopupLook& look) { look.viewType = viewType; });
        return popup != nullptr;
    });
    offer("setTitleName", [change](const NodePtr& popup, const std::string& title) {
        const Value said[] = {title};
        Journal::getInstance().call("PopupBaseView", "setTitleName", said);
        change(popup, [&](PopupLook& look) { look.title = title; });
    });
    offer("setExcluded", [change](const NodePtr& popup, bool excluded) {
        change(popup, [&](PopupLook& look) { look.excluded = excluded; });
    });
    offer("setModelLayerOpacity", [change](const NodePtr& popup, int opacity) {
        change(popup, [&](PopupLook& look) { look.dimming = opacity; });
    });
    offer("setModelLayerDisplay", [change](const NodePtr& popup, bool display) {
        change(popup, [&](PopupLook& look) { look.ground = display; });
    });
    // The frame is the same for these; what they mark is the host's business alone.
    for (const char* mark : {"setHDPanelFlag", "setMailUuid", "setCallbackNative", "setCallbackViewName",
                             "setModelLayerPosition", "setNeedCheckUpperAllAtOneceListenner"}) {
        offer(mark, [] {});
    }
    offer("changeBGHeight", [this](const NodePtr&, const NodePtr& background) { changeHeight(background); });
    offer("getExtendHeight", [] { return extendHeight(); });
    offer("closeSelf", [this](const NodePtr& popup) { stack_->remove(popup); });
    offer("isAniComplete", [this](const NodePtr& popup) { return !stack_->isOpening(popup); });
}

/// The background reaches down to the window's edge, its top stays where it is.
void PopupOperations::changeHeight(const NodePtr& background) const {
    if (!background) return;
    const Rect before = background->getBoundingBox();
    const Size size = background->getContentSize();
    background->setContentSize({size.width, size.height + extendHeight()});
    const Rect after = background->getBoundingBox();
    // Growing moves the top edge unless the anchor is at the top, so the node shifts by the
    // difference of the two tops. With a centred anchor, a box from 0 to 800 that grows by 284
    // spans -142 to 942, and a shift of -142 puts it at -284 to 800.
    background->setPosition(background->getPosition() + Vec2{0, before.y + before.height - after.y - after.height});
}
