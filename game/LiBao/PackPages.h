// Gift packs to page through: a carousel with a dot for each pack, and arrows at its sides.
#pragma once

#include <functional>
#include <memory>

#include "engine/Node.h"
#include "game/controller/GiftPack.h"

class PageDots;
class TableViewCell;
class TableViewCircle;

class PackPages : public Node {
public:
    struct Param {
        Size size;
        enum class Arrows : std::uint8_t { None, WhenNeeded, Always } arrows = Arrows::WhenNeeded;
        /// Above the lower edge of a page; below the picture that tops a card when it is left out.
        std::optional<float> dotsY = {};
        /// A single page has no dot.
        bool hidesLoneDot = false;
        std::function<std::shared_ptr<TableViewCell>(const GiftPackPtr& pack, int item)> create;
        std::function<void(TableViewCell& page, const GiftPackPtr& pack, int item)> refresh;
        /// This page is the one that shows now.
        std::function<void(const GiftPackPtr& pack, int item)> shown = {};
        std::function<void(const GiftPackPtr& pack)> picked = {};
        std::function<void()> arrowPressed = {};
    };
    static std::shared_ptr<PackPages> create(Param param);

    /// An empty pointer is a page like any other, for what says that there is none.
    void show(GiftPacks packs, int first = 0);
    /// The player turns to another list.
    void forget() { packs_.clear(); }
    const GiftPacks& getPacks() const { return packs_; }
    int getShownItem() const { return shown_; }
    /// 0 goes back, 1 on; a turn that is under way ends first.
    void turn(int side);
    /// Turns on without the player: nothing is for sale until he can have seen the page that comes.
    void turnByItself();
    /// At once, or with a glide.
    void moveTo(int item, bool atOnce = true);
    /// Whether the player can drag and tap the pages.
    void setPagesEnabled(bool enabled);

private:
    void addArrows();
    void addPages();
    void onShown(int item);
    GiftPackPtr packAt(int item) const;

    Param param_;
    GiftPacks packs_;
    TableViewCircle* pages_ = nullptr;
    Node* arrows_ = nullptr;
    PageDots* dots_ = nullptr;
    int shown_ = 0;
    bool turning_ = false;
    bool turnsByItself_ = false;
};
