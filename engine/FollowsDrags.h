// A node that goes on hearing of a touch which a list has taken over to scroll.
#pragma once

struct FollowsDrags {
    virtual ~FollowsDrags() = default;
};
