// A hero's head with what he is doing, and a row of heads of which one is chosen.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "HeroHeadPortrait_ui.h"
#include "engine/Node.h"

class ScrollView;

/// The player's heroes, by id, or the heroes in his prison, by their keys.
enum class HeroHeads { Own, Captured };

class HeroHeadPortrait : public Layer {
public:
    using Tapped = std::function<void(const std::string& heroId)>;

    /// Blank for an empty id or one without a hero. `buildUuid` is only kept.
    static std::shared_ptr<HeroHeadPortrait> create(const std::string& heroId, Tapped callBack,
                                                    const std::string& buildUuid = {},
                                                    HeroHeads heads = HeroHeads::Own);

    /// Shows this hero from now on, as he is now.
    void updateHeroHead(const std::string& heroId);
    const std::string& getHeroId() const { return heroId_; }
    const std::string& getBuildUuid() const { return buildUuid_; }
    void updateSelectState(bool selected) const;

    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<HeroHeadPortrait_ui> ui;

private:
    void showHead(const std::string& heroId, const char* textId, Color3 color, Node* mark, bool isGray) const;

    std::string heroId_, buildUuid_;
    HeroHeads heads_ = HeroHeads::Own;
    Tapped callBack_;
};

/// As wide as a page. It changes only when its owner says so or the player taps a head.
class HeroListNode : public Node {
public:
    using Chosen = std::function<void(const std::string& heroId)>;
    struct Options {
        HeroHeads heads = HeroHeads::Own;
        /// Who was chosen before the row was made anew.
        std::string chosen = {};
    };

    /// Chooses that hero at once and brings him into view, or else the first one. Empty ids are free places.
    static std::shared_ptr<HeroListNode> create(float listHeight, Chosen callBack,
                                                const std::vector<std::string>& heroIds, const Options& options);
    static std::shared_ptr<HeroListNode> create(float listHeight, Chosen callBack,
                                                const std::vector<std::string>& heroIds) {
        return create(listHeight, std::move(callBack), heroIds, Options());
    }

    /// The hero who guards that building trades places with the first one and is chosen.
    void setGarrisonHeroFirst(const std::string& buildUuid) const;
    /// Only marks him.
    void updateCurrentHero(const std::string& heroId) const;
    /// Shows every hero as he is now.
    void updateList() const;

private:
    void choose(const std::string& heroId) const;
    void chooseFirst(const std::string& wanted) const;

    Chosen callBack_;
    ScrollView* list_ = nullptr;
    std::vector<HeroHeadPortrait*> heads_;
};
