// The component layer of the main screen, and whether the player's login data has been taken in.
#pragma once

#include <memory>
#include <optional>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/Value.h"

/// What others tell the component layer; the screen "UiCompoentLuaLayer" is one.
class UiCompoentLayer : public Layer {
public:
    /// The login data has been taken in.
    virtual void initData() = 0;
    virtual void onSceneChanged(int sceneId) = 0;
    /// Decides anew whether the chapter entry shows; false keeps it hidden.
    virtual void refreshChapgerNode(std::optional<bool> force = {}) = 0;
    virtual void showCarnivalNode(bool visible) = 0;
    /// The expedition has an entry now.
    virtual bool check_17_WK_State() const = 0;
    /// Draws the expedition's entry anew, as its rewards may have been claimed.
    virtual void reset_17_WK_Node() = 0;
};

class UiCompoentControoller : public Controller<UiCompoentControoller> {
public:
    void setInitData();
    /// True from the end of the login data until the next purge: feature switches keep their answers only then.
    bool checkHasInitData() const { return hasInitData_; }
    void purge();

    /// Builds the layer from the host's nodes ("node", "m_UIQuestNode", "m_chapterBaseNode") in place of an earlier
    /// one.
    std::shared_ptr<UiCompoentLayer> create(const Dictionary& hostNodes);
    /// A layer has left the scene. One that was replaced meanwhile takes nothing away from its successor.
    void exit(const UiCompoentLayer& layer);
    std::shared_ptr<UiCompoentLayer> getCompoentLayer() const { return layer_.lock(); }

private:
    std::weak_ptr<UiCompoentLayer> layer_;
    /// Built last: a purge forgets the layer but leaves it on the window, where the next one takes its place.
    std::weak_ptr<UiCompoentLayer> shown_;
    bool hasInitData_ = false;
};
