// Places the entries that features bring to the main screen, over the host's own part of it, and hands them their taps.
#pragma once

#include <functional>
#include <vector>

#include "game/controller/UiCompoentControoller.h"

/// A stack goes down the right edge, a column up the left one and a row right from the column's foot; a few entries
/// have places of their own. Each entry decides by itself whether it shows; the layer places those that do, once a
/// second.
class UiCompoentLuaLayer : public UiCompoentLayer {
public:
    /// The host's nodes: "node" gives the layer its size, "m_UIQuestNode" and "m_chapterBaseNode" may be missing.
    static std::shared_ptr<UiCompoentLuaLayer> create(const Dictionary& hostNodes);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onSceneChanged(int sceneId) override;
    std::vector<std::shared_ptr<HudIcon>> icons() const override;
    void addIcon(const HudIconRow& row) override;

    /// Makes the icons anew that share their place with others.
    void reLoadIconTbl();

private:
    struct Entry {
        const HudIconRow* row;
        std::shared_ptr<HudIcon> icon;
    };

    void addIcons(bool withOwnPlace);
    void update();
    void updateRightUpPos();
    void updateDownLeftPos();
    void forEachShown(IconPlace place, const std::function<void(HudIcon&)>& act) const;

    std::vector<Entry> entries_;
    /// On the world map it keeps the corner free, where the host has buttons.
    NodePtr m_worldFaveNode;
    std::optional<int> sceneId_;
    /// The row of the entry that is pressed: its icon may be made anew under the finger.
    const HudIconRow* touched_ = nullptr;
};
