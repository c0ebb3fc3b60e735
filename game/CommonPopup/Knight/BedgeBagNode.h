// The badges that the player can make, in a grid: a tap names one to the badge screen, a long press tells what it is.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/FollowsDrags.h"
#include "engine/Node.h"

class BedgeCell;
class Sprite;
class TableViewMultiCol;

/// Once known they stay.
struct UnlockedBadges : Controller<UnlockedBadges> {
    std::set<std::string> ids;
};

/// What the badge screen and its bag share.
struct BadgeBench {
    /// Makes badges, or takes them apart.
    bool composes = true;
    /// Neither a request nor its show is under way.
    bool canChange = true;
    /// The badge that was named last; 0 for none.
    int marked = 0;

    /// What a badge becomes; 0 when it goes no further.
    int target(int badge) const;
    /// Why a badge can't be worked on, or not even chosen; empty when it can.
    std::string refusal(int badge, bool isChosen) const;
};

std::shared_ptr<Sprite> createBadgeIcon(int badge, float size);

class BedgeBagNode : public Node, public FollowsDrags {
public:
    static std::shared_ptr<BedgeBagNode> create(const std::shared_ptr<BadgeBench>& bench, Size size);

    /// The node in the badge that the tutorial points at, while that is in view.
    Node* getGuideNode();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override { endPress(); }

private:
    std::vector<BedgeCell*> cellsInView() const;
    BedgeCell* cellAt(float x, float y) const;
    void endPress();
    void choose(int badge) const;

    std::shared_ptr<BadgeBench> bench_;
    std::vector<int> badges_;
    TableViewMultiCol* grid_ = nullptr;
    /// The tutorial has asked for its badge.
    bool guides_ = false;
    float startY_ = 0;
    int press_ = 0;
    bool isTold_ = false;
};
