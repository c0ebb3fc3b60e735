// What stands in the city and does not walk: reward boxes, the figure of the hero hall, the crowd at an opening.
#pragma once

#include "engine/Node.h"
#include "game/ImperialScene/ImperialPoints.h"

/// Sends a citizen to fetch its reward when it is tapped.
class ImperialRwdBox : public Node {
public:
    static std::shared_ptr<ImperialRwdBox> create(int rwdIdx);

    /// The place of the reward in the list of `NpcController`.
    int rwdIdx = 0;
    /// The street that it stands on.
    StreetLine line;

private:
    void onTapped();

    Node* touchLayer_ = nullptr;
};

/// Tells what the hero hall is for.
class TmpHeadNpc : public Node {
public:
    static std::shared_ptr<TmpHeadNpc> create();
};

/// One of the crowd that cheers when a part of the city opens.
class KaiChengNpc : public Node {
public:
    /// 0 for those who stand above the street, 1 for those below it.
    static std::shared_ptr<KaiChengNpc> create(int btype);
};

/// A large area of the city that says that something is still to come.
class HeroBuildTmpTouchHandler : public Node {
public:
    static std::shared_ptr<HeroBuildTmpTouchHandler> create();
};
