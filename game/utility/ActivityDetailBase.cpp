#include "game/utility/ActivityDetailBase.h"

#include <map>

#include "CommonLib/Format.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

namespace {

std::map<std::string_view, ActivityDetailPage::Maker>& pages() {
    static std::map<std::string_view, ActivityDetailPage::Maker> pages;
    return pages;
}

std::shared_ptr<Sprite> spriteOf(const std::string& frame, const char* otherwise) {
    const auto sprite = frame.empty() ? nullptr : CCLoadSprite::createSprite(frame);
    return sprite ? sprite : CCLoadSprite::createSprite(otherwise);
}

/// The height of the picture, as a share of it, that lies on the middle of the area. As far as the picture is high
/// enough, it covers the area above and below.
float anchorFor(const std::string& wish, float height, float area) {
    if (wish.empty() || height <= 0) return 0.5f;
    const float anchor = static_cast<float>(tonumber(wish));
    if ((1 - anchor) * height < area / 2) return 1 - area / 2 / height;
    if (anchor * height < area / 2) return area / 2 / height;
    return anchor;
}

}  // namespace

ActivityDetailPage::ActivityDetailPage(std::string_view activityId, Maker maker) {
    pages().insert_or_assign(activityId, maker);
}

ActivityDetailPage::Maker ActivityDetailPage::find(std::string_view activityId) { return valueIn(pages(), activityId); }

NodePtr ActivityDetailBase::createAd(Size area) const {
    const ActivityEventObj event = getObj();
    if (!event) return nullptr;
    const auto picture = spriteOf(event.getAdFrame(), "activity_ad_beiyong.png");
    if (!picture) return nullptr;
    const std::string wish = fieldOf(m_id, "anchorY");
    picture->setAnchorPoint(0, anchorFor(wish, picture->getContentSize().height, area.height));
    picture->setPosition(0, area.height / 2);
    // The icon lies on its clear part.
    picture->setFlippedX(CCCommonUtilsForLua::isFlip());
    return picture;
}

NodePtr ActivityDetailBase::createTopIcon() const {
    constexpr float kIconSize = 130;
    const ActivityEventObj event = getObj();
    if (!event) return nullptr;
    const auto icon = spriteOf(event.getIconFrame(), "Ativity_iconLogo_1.png");
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIconSize, true);
    return icon;
}
