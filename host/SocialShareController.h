// Sharing through the host's other social networks.
#pragma once

#include "host/HostObject.h"
#include "host/Notification.h"
#include "host/PromotionType.h"

/// A share to the first of them ended: 1 when the player shared it.
constexpr Notification MSG_WEIBO_FEED_RESULT{"WeiBoFeedDialogResult"};

class SocialShareController {
public:
    /// `MSG_WEIBO_FEED_RESULT` tells how it ended.
    static void shareWeiBo(std::string_view text, std::string_view picture) {
        host().call("shareWeiBo", "weibo", text, picture, true);
    }
    static void shareWeiXin(std::string_view text) { host().call("shareWeiXin", "weixin", text, "", 1); }
    static void shareWeiBo(SocialShareTriggerType trigger) { host().call("shareWeiBo", trigger); }
    static void shareWeiXin(SocialShareTriggerType trigger) { host().call("shareWeiXin", trigger); }

private:
    static HostRef host() { return HostRef::named("SocialShareController"); }
};
