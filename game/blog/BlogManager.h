// The news of the kingdom.
#pragma once

#include <optional>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class BlogManager : public Controller<BlogManager> {
public:
    /// The news are the kingdom's, not the player's.
    void purge() {}

    void getBlogInfo();
    /// Takes the news of a reply; nothing changes without a list.
    void refreshBlogInfo(const Value& blogs);

    /// The newest first, as the server sends them.
    Array BlogInfo;
    /// Time of the newest one; 0 without news, nothing before the first reply.
    std::optional<double> createTime;
};

inline BlogManager& blog() { return BlogManager::getInstance(); }
