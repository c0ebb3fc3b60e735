// The popups on the window: the host's `PopupViewController` and what it does for each `PopupBaseView`.
#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"
#include "host/PopupBaseView.h"
#include "local/LocalObject.h"

class Label;

/// What a popup asked of its frame, before or after it was shown.
struct PopupLook {
    int viewType = 0;
    std::string title;
    int dimming = 150;
    bool excluded = false;
    /// Without it the scene shows as it is.
    bool ground = true;
};

/// Holds one popup on the window: the dimmed or opaque ground behind it, and its title bar.
class PopupFrame : public Layer {
public:
    PopupFrame(NodePtr view, bool full, const PopupLook& look);

    void apply(const PopupLook& look);
    void place();

    /// What lies behind a popup gets no touches.
    bool onTouchBegan(float, float) override { return true; }

    const NodePtr view;
    const bool full;

private:
    void buildTitleBar();

    std::shared_ptr<LayerColor> ground_;
    Label* title_ = nullptr;
    Node* titleGround_ = nullptr;
};

/// A screen of the host's own. The journal tells only of the feature layer's.
class HostScreen : public PopupBaseView {};

class PopupStack : public LocalObject {
public:
    explicit PopupStack(Node& layer);

    void show(const NodePtr& view, bool full);
    /// To the top.
    void raise(const NodePtr& view);
    void remove(const NodePtr& view);
    void removeTop();
    /// Every screen has been left when this returns. Excluded popups stay unless they are asked for.
    void removeAll(bool excludedToo);
    /// The game begins anew: nothing stays.
    void clear();
    /// Goes back from the topmost full screen; dialogs over it close first.
    bool goBack();
    /// The device's back key: the topmost popup closes, or sees to it by itself.
    void pressBack();
    /// Features switch that key off.
    bool backKeyWorks = true;

    /// The topmost full screen draws the way back itself.
    void hideWayBack();

    NodePtr top() const;
    int count() const;
    bool isCovered() const;

    PopupLook& look(const NodePtr& view);
    /// Shows a changed look.
    void refresh(const NodePtr& view);
    /// Takes out of the scene what is below a full screen, and brings back what isn't.
    void arrange();
    bool isOpening(const NodePtr& view) const;

    /// Lets new popups fade in. A played session has no use for it.
    bool fadesIn = false;
    /// Called when a full screen hides what is behind the popups, or gives it free.
    std::function<void(bool covered, bool showsScene)> covered;

private:
    struct Entry {
        std::shared_ptr<PopupFrame> frame;
        double shownAt;
        bool announced;
    };
    struct Known {
        std::weak_ptr<Object> view;
        PopupLook look;
    };
    const Entry* find(const NodePtr& view) const;
    std::size_t lowestShown() const;
    void removeIf(const std::function<bool(const Entry&)>& goes);
    void forgetRemoved();
    void leave(const Entry& entry);

    Node& layer_;
    std::vector<Entry> entries_;
    std::unordered_map<const Object*, Known> looks_;
};

/// The operations of a popup itself; each gets the popup first.
class PopupOperations : public LocalObject {
public:
    explicit PopupOperations(std::shared_ptr<PopupStack> stack);

private:
    void changeHeight(const NodePtr& background) const;

    std::shared_ptr<PopupStack> stack_;
};
