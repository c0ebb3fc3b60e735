// The news of the kingdom, page by page. Their links lead to places in the game.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "BlogView_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/blog/BlogManager.h"
#include "game/blog/BlogNotifications.h"
#include "game/utility/Links.h"
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/KeyValueStore.h"
#include "host/LogController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr int kEntriesOnPage = 7;
/// Between the parts of an entry, beside it, and below the last one, where the way to the other pages appears.
constexpr float Blog_InsideCell_Height = 20, Blog_Left_Length = 40, Blog_NextBtn_Height = 100;
constexpr char LOG_BLOG_Time[] = "logBlogTime";

/// One entry: its date, its title, its text with links, and who signs it.
class BlogCell : public Layer {
public:
    /// Nothing for an entry that lacks one of its texts.
    static std::shared_ptr<BlogCell> create(const Dictionary& entry, float width) {
        for (const char* part : {"createTime", "title", "content"}) {
            if (!entry.has(part)) return nullptr;
        }
        auto cell = std::make_shared<BlogCell>();
        cell->build(entry, width);
        return cell;
    }

private:
    // The cell's height is known only after its last part, so parts are stacked downwards from 0
    // at negative positions and lifted at the end. With a gap of 20 and a date 30 high, the first
    // part sits at -50; in a cell that ends up 400 high it is moved to 350.
    void build(const Dictionary& entry, float width) {
        constexpr float kAroundSignature = 60, kSignature = 24, kLine = 4;
        width_ = width;
        add(text(entry.text("createTime")), Blog_InsideCell_Height);
        add(text(entry.text("title")), Blog_InsideCell_Height);
        const NodePtr content = text(entry.text("content"));
        if (content) ZKHyperlinkText::SetHyperlinkTextClickLuaCallback(content, tied(this, &followLink));
        add(content, Blog_InsideCell_Height);
        const auto signature = Label::create(getLang("168105"), kSignature);
        signature->setColor(colors::kMuted);
        add(signature, kAroundSignature);
        // Comes after add, which puts every part at x 0; the signature's right edge then meets the
        // cell's.
        signature->setPositionX(width - signature->getContentSize().width);
        const auto line = CCLoadSprite::createScale9Sprite("Items_tips33.png");
        if (line) line->setContentSize({width, kLine});
        add(line, kAroundSignature);

        setContentSize({width, height_});
        // Needs the final height_, so it must follow the last add. The lowest part stood at
        // -height_ and lands at 0.
        for (const NodePtr& part : getChildren()) part->setPositionY(part->getPositionY() + height_);
    }

    // Persian and Arabic are laid out from the right; the colour tag in front applies to the words
    // that follow.
    NodePtr text(const std::string& words) const {
        const std::string language = CCCommonUtilsForLua::getLanguage();
        const bool isFromRight = language == "fa" || language == "ar";
        return ZKHyperlinkText::create("<c ffeadbff>" + words, width_, false, isFromRight);
    }

    /// Adds a part below those that are there.
    void add(const NodePtr& part, float gap) {
        // A missing part takes no gap either, so what follows moves up.
        if (!part) return;
        height_ += gap + part->getContentSize().height;
        part->setAnchorPoint(0, 0);
        part->setPosition(0, -height_);
        addChild(part);
    }

    float width_ = 0, height_ = 0;
};

}  // namespace

class BlogView : public PopupBaseView {
public:
    static std::shared_ptr<BlogView> create();

    void onEnter() override;
    void onLeftClick() { turnTo(m_nowPage - 1); }
    void onRightClick() { turnTo(m_nowPage + 1); }
    void onTipBtnClick() { LuaController::showFAQ("45251"); }

    std::shared_ptr<BlogView_ui> ui;

private:
    void refreshView();
    void turnTo(int page);
    void showArrows();

    int m_nowPage = 1, m_maxPage = 1;
};

namespace {

const ScreenRows screens{{"BlogView", creates<&BlogView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<BlogView> BlogView::create() {
    auto view = std::make_shared<BlogView>();
    if (!BlogView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    addWrapSprite(view->ui->node_blogBg, "technology_09.png", view->ui->node_blogBg->getPositionY());
    // The list belongs to the view, so its callback holds a plain pointer; a shared one would make
    // a cycle that keeps the view alive.
    view->ui->m_listQuest->scrolled = [view = view.get()] { view->showArrows(); };
    blog().getBlogInfo();
    postEventLog("logBlogCount");
    return view;
}

void BlogView::onEnter() {
    // The exit handler reads this start time back under the same key to report how long the player
    // stayed.
    LogController::recordTime(LOG_BLOG_Time);
    sendAdjustStatistic("OpenKingdomBlog");
    atExit([] {
        LogController::postCostTime("STAY", "blogEnter", LOG_BLOG_Time);
        sendAdjustStatistic("CloseKingdomBlog");
    });
    CCSafeNotificationCenter::observe(this, kNewsChanged, [this] { refreshView(); });
}

// Runs on kNewsChanged, whether a reply brought a list or turnTo chose another page, and rebuilds
// the rows of the current page. Before the first reply it leaves the view as it is.
void BlogView::refreshView() {
    if (!blog().createTime) return;
    // What has been seen is no news to the main screen's entry.
    KeyValueStore::set("blogPreTime", numberText(*blog().createTime));

    const int count = static_cast<int>(blog().BlogInfo.size());
    // Rounds up: 15 entries make (15 + 6) / 7 = 3 pages, 14 make 2, and none make 0.
    m_maxPage = (count + kEntriesOnPage - 1) / kEntriesOnPage;
    // The inner max keeps the upper bound at 1 without news, as clamp needs a range that isn't
    // reversed. If the list became shorter, a page beyond its end falls back to the last one.
    m_nowPage = std::clamp(m_nowPage, 1, std::max(m_maxPage, 1));
    ui->txt_pageNum->setString(getLang("168102", m_nowPage));
    ui->btn_left->setEnabled(m_nowPage > 1);
    ui->btn_right->setEnabled(m_nowPage < m_maxPage);

    const float width = ui->m_listQuest->getViewSize().width - 2 * Blog_Left_Length;
    const auto room = [width](float height) {
        const NodePtr node = Node::create();
        node->setContentSize(width, height);
        return node;
    };
    std::vector<NodePtr> rows{room(Blog_InsideCell_Height)};
    // Page 2 of 10 entries runs from index 7 up to min(14, 10), so it shows 7, 8 and 9.
    const int end = std::min(m_nowPage * kEntriesOnPage, count);
    for (int i = (m_nowPage - 1) * kEntriesOnPage; i < end; ++i) {
        // An entry that can't be built is skipped and nothing moves up from the next page, so this
        // page is then shorter.
        if (const auto cell = BlogCell::create(blog().BlogInfo[i].dictionary(), width)) rows.push_back(cell);
    }
    rows.push_back(room(Blog_NextBtn_Height - Blog_InsideCell_Height));
    stackRows(*ui->m_listQuest, rows);
    showArrows();
}

// Pages out of range are ignored, so the arrow handlers can pass their neighbours unchecked. The
// notification leads back to refreshView, and NewsIcon hears it too.
void BlogView::turnTo(int page) {
    if (page < 1 || page > m_maxPage) return;
    m_nowPage = page;
    CCSafeNotificationCenter::postNotification(kNewsChanged);
}

/// At the end of the page, or where all of it is in view.
void BlogView::showArrows() {
    constexpr float kNearEnd = -40;
    // The offset is negative while there is more below: 1000 points of content in a view of 600 go
    // from -400 at the top to 0 at the end, and the buttons show from -40 on.
    ui->node_button->setVisible(m_maxPage > 0 && ui->m_listQuest->getContentOffset().y >= kNearEnd);
}
