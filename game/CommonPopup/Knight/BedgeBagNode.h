// The badges that the player can make, in a grid: a tap chooses one for the badge screen, a long press tells what it is.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/Node.h"

class TableViewMultiCol;

enum class BadgeWork { Compose = 1, Decompose = 2 };

/// What the badge screen and its bag share.
struct BadgeBench {
    BadgeWork work = BadgeWork::Compose;
    /// No work is under way.
    bool canChange = true;
    std::set<std::string> unlocked;
    /// 0 for none.
    int selected = 0;
    std::string guideKey;

    /// How many are held and not part of the worn title.
    static int free(int badge);
    /// What a badge becomes; 0 when it goes no further.
    int target(int badge) const;
    /// Why a badge can't be worked on; empty when it can.
    std::string refusal(int badge) const;
};

class BedgeBagNode : public Node {
public:
    static std::shared_ptr<BedgeBagNode> create(const std::shared_ptr<BadgeBench>& bench, Size size);

    /// The badge that the tutorial points at, while it is in view.
    Node* getGuideNode() const;

private:
    std::vector<int> badges_;
    TableViewMultiCol* grid_ = nullptr;
};

/// A text that rises from a node and fades.
void floatText(Node& from, const std::string& text, Color3 color);
