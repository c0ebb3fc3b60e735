// The news of the kingdom, the newest first.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Files.h"
#include "game/blog/BlogManager.h"
#include "game/blog/BlogNotifications.h"
#include "game/utility/RecordList.h"

namespace {

class BlogView : public RecordPage {
public:
    static NodePtr create() {
        BlogManager::getInstance().getBlogInfo();
        return build<BlogView>(getLang("news"), news, getLang("news_none"), {kNewsChanged});
    }

private:
    static Rows news() {
        const BlogManager& blog = BlogManager::getInstance();
        // What has been listed is no news to the main screen's entry.
        if (blog.createTime) {
            KeyValueStore::shared().setString("blogPreTime", numberText(*blog.createTime));
            KeyValueStore::shared().flush();
        }
        Rows rows;
        for (const Value& entry : blog.BlogInfo)
            rows.push_back({entry.dictionary().text("title"), entry.dictionary().text("createTime")});
        return rows;
    }
};

const ScreenRow screens[] = {{"BlogView", creates<&BlogView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
