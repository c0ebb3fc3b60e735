/*
 * Fetches the kingdom's news, keeps the list with the time of its first entry, and tells observers
 * through kNewsChanged.
 */
#include "game/blog/BlogManager.h"

#include "CommonLib/Request.h"
#include "game/blog/BlogNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void BlogManager::getBlogInfo() {
    request(this, "blogs.view", {}, [this](const Dictionary& reply) { refreshBlogInfo(reply["blogs"]); });
}

void BlogManager::refreshBlogInfo(const Value& blogs) {
    // A reply without a list ends here, so nobody is notified either.
    if (!blogs.isArray()) return;
    BlogInfo = blogs.array();
    createTime = BlogInfo.empty() ? 0 : BlogInfo[0].dictionary().number("nowTime");
    CCSafeNotificationCenter::postNotification(kNewsChanged);
}
