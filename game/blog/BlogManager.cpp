#include "game/blog/BlogManager.h"

#include "CommonLib/Request.h"
#include "game/blog/BlogNotifications.h"
#include "host/CCSafeNotificationCenter.h"

void BlogManager::getBlogInfo() {
    request(this, "blogs.view", {}, [this](const Dictionary& reply) {
        if (!reply.has("blogs")) return;
        BlogInfo = reply.array("blogs");
        createTime = BlogInfo.empty() ? 0 : BlogInfo[0].dictionary().number("nowTime");
        CCSafeNotificationCenter::postNotification(kNewsChanged);
    });
}
