// The entry of the main screen for news that the player hasn't seen.
#include "game/blog/NewsIcon.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/blog/BlogManager.h"
#include "game/blog/BlogNotifications.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameSettings.h"
#include "host/KeyValueStore.h"

namespace {

bool isAllowed() { return isFunOpenByKey("blog") && GlobalData::checkModelAllow("blog"); }

// Nothing stored means nothing seen: -1 is below any real time, so the first news count as new.
double getPreBlogTime() {
    const std::string stored = KeyValueStore::text("blogPreTime");
    return stored.empty() ? -1 : tonumber(stored);
}

class NewsIcon : public HudIcon {
public:
    // The request is sent only if the news are allowed. The icon starts hidden, and the reply
    // brings it up through kNewsChanged.
    static std::shared_ptr<HudIcon> create(Size, Size) {
        if (!isFunOpenByKey("kingdom_news_ui")) return nullptr;
        if (isAllowed()) blog().getBlogInfo();
        return std::make_shared<NewsIcon>();
    }

    NewsIcon() {
        setVisible(false);
        const NodePtr news = hudParts::addScaled(*this, "blog.png", 0.75f, {50, 40});
        if (!news) return;
        // The badge is a child of the picture, placed at its top left corner, so it needs the
        // picture first.
        hudParts::addScaled(*news, "new_func_Icon.png", 1, {0, news->getContentSize().height});
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, {kNewsChanged, kNewsOpened}, [this] { refreshViewBlog(); });
    }
    void onSceneChanged(int) override { refreshViewBlog(); }
    void touchEvent() override {
        openFull("BlogView");
        postEventLog("logBlogCount_From_UiComponent");
        // Keeps later notifications and scene changes from showing the icon again until
        // resetBlogNode clears the flag.
        m_isOpenBLog = true;
        setVisible(false);
    }

    bool m_isOpenBLog = false;

private:
    void refreshViewBlog() {
        const std::optional<double> newest = blog().createTime;
        // The time is tested before it is read, as there is none before the first reply. With 100
        // stored, news from 120 show the icon and news from 100 don't.
        setVisible(!m_isOpenBLog && isInCity() && newest && getPreBlogTime() < *newest && isAllowed());
    }
};

constexpr HudIconRow kRow{"m_blogNode", IconPlace::News, &NewsIcon::create};

}  // namespace

void resetBlogNode() {
    if (const auto icon = findHudIcon<NewsIcon>()) icon->m_isOpenBLog = false;
    makeHudIcon<NewsIcon>(kRow);
}
