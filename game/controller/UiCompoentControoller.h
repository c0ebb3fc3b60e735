// The component layer of the main screen, and whether the player's login data has been taken in.
#pragma once

#include <memory>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/HudIcon.h"
#include "host/Value.h"

/// Holds the entries of the main screen; the screen "UiCompoentLuaLayer" is one.
class UiCompoentLayer : public Layer {
public:
    virtual void onSceneChanged(int sceneId) = 0;
    virtual std::vector<std::shared_ptr<HudIcon>> icons() const = 0;
    /// For an entry that isn't there from the start: a feature makes it from a row of its own.
    virtual void addIcon(const HudIconRow& row) = 0;

    /// Nodes of the host: its quests, and the place of the chapter's entry. Either may be missing.
    NodePtr m_UIQuestNode, m_chapterBaseNode;
};

class UiCompoentControoller : public Controller<UiCompoentControoller> {
public:
    void setInitData() { hasInitData_ = true; }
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

inline UiCompoentControoller& mainScreen() { return UiCompoentControoller::getInstance(); }

/// A feature's own entry; nothing while it isn't on the main screen.
template <class Icon>
std::shared_ptr<Icon> findHudIcon() {
    if (const auto layer = mainScreen().getCompoentLayer()) {
        for (const auto& icon : layer->icons()) {
            if (auto found = std::dynamic_pointer_cast<Icon>(icon)) return found;
        }
    }
    return nullptr;
}

/// Makes a feature's own entry unless the main screen has it.
template <class Icon>
void makeHudIcon(const HudIconRow& row) {
    const auto layer = mainScreen().getCompoentLayer();
    if (layer && !findHudIcon<Icon>()) layer->addIcon(row);
}
