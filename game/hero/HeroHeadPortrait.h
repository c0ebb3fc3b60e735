// A hero's head with what he is doing, and a row of heads of which one is chosen.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "HeroHeadPortrait_ui.h"
#include "engine/Node.h"

class ScrollView;

class HeroHeadPortrait : public Layer {
public:
    using Tapped = std::function<void(const std::string& heroId)>;

    /// Blank for an empty id or one without a hero. `buildUuid` is only kept.
    static std::shared_ptr<HeroHeadPortrait> create(const std::string& heroId, Tapped callBack, const std::string& buildUuid = {});

    /// Shows this hero from now on, as he is now.
    void updateHeroHead(const std::string& heroId);
    const std::string& getHeroId() const { return heroId_; }
    const std::string& getBuildUuid() const { return buildUuid_; }
    void updateSelectState(bool selected) const;

    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    void onTap(float x, float y) override;

    std::shared_ptr<HeroHeadPortrait_ui> ui;

private:
    std::string heroId_, buildUuid_;
    Tapped callBack_;
};

/// As wide as a page. It changes only when its owner says so or the player taps a head.
class HeroListNode : public Node {
public:
    using Chosen = std::function<void(const std::string& heroId)>;

    /// Chooses the first hero at once, if there is one.
    static std::shared_ptr<HeroListNode> create(float listHeight, Chosen callBack, const std::vector<std::string>& heroIds);

    /// The hero who guards that building trades places with the first one and is chosen.
    void setGarrisonHeroFirst(const std::string& buildUuid) const;
    /// Only marks him.
    void updateCurrentHero(const std::string& heroId) const;
    /// Shows every hero as he is now.
    void updateList() const;

private:
    void choose(const std::string& heroId) const;

    Chosen callBack_;
    ScrollView* list_ = nullptr;
    std::vector<HeroHeadPortrait*> heads_;
};
