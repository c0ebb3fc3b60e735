// The component layer of the main screen, and whether the player's login data has been taken in.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "host/Value.h"

/// What the controller tells the component layer; the screen "UiCompoentLuaLayer" is one.
class UiCompoentLayer : public Layer {
public:
    /// The login data has been taken in.
    virtual void initData() = 0;
    virtual void onSceneChanged(int sceneId) = 0;
};

class UiCompoentControoller {
public:
    static UiCompoentControoller& getInstance();

    void setInitData();
    /// True from the end of the login data until the next purge: feature switches keep their answers only then.
    bool checkHasInitData() const { return hasInitData_; }
    void purge();

    /// Builds the layer from the host's nodes ("node", "m_UIQuestNode", "m_chapterBaseNode") in place of an earlier
    /// one.
    std::shared_ptr<UiCompoentLayer> create(const Dictionary& hostNodes);
    std::shared_ptr<UiCompoentLayer> getCompoentLayer() const { return layer_.lock(); }

private:
    std::weak_ptr<UiCompoentLayer> layer_;
    bool hasInitData_ = false;
};
