// The bar of the story's chapter on the main screen. It stands in a node of the host, where it shows and takes taps while
// the component layer is hidden.
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Sprite.h"
#include "game/chapter/ChapterEntry.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/utility/Particles.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RollingText.h"
#include "host/UIComponent.h"

namespace {

constexpr Size kBar{360, 57};
/// Height of the bar's parts in the entry.
constexpr float kBarY = 60;
// The icon's size at rest. The pulse in showChapterAward swings 5% around it, from 0.735 to 0.665,
// so those numbers have to change along with this one.
constexpr float kIconScale = 0.7f;

// Runs until the node's actions are stopped. Each of the two steps takes the given time, so half a
// second makes a full beat of one second.
void pulse(Node& node, float seconds, Vec2 first, Vec2 second) {
    node.runAction(actions::repeatForever(actions::sequence(
        {actions::scaleTo(seconds, first.x, first.y), actions::scaleTo(seconds, second.x, second.y)})));
}

// Starts hidden and asks for the chapter list when it enters the screen. MSG_GET_TASK_INFO then
// renews the text and the reward mark, while refreshChapgerNode decides whether the bar shows at
// all; the two are independent, so a hidden bar is kept up to date as well.
class ChapterIcon : public HudIcon {
public:
    ChapterIcon() {
        constexpr Size kEntry{360, 80};
        constexpr int kSheets = 504;
        setContentSize(kEntry);
        setAnchorPoint(0, 0.5f);
        setPosition(0, 20);
        setVisible(false);
        setTouchEnabled(true);
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        // Without the picture nothing is drawn, and the node pointers stay null. refreshChapterMsg
        // tests icon_ for this before it touches the others.
        if (const auto icon = CCLoadSprite::createSprite("chapter_icon.png")) draw(icon);
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_GET_TASK_INFO, [this] { refreshChapterMsg(); });
        // Sets the visibility directly, without asking whether the city is shown or a chapter is
        // open. The next refreshChapgerNode decides anew.
        CCSafeNotificationCenter::observe(this, SET_TASK_NODE,
                                          [this](const Value& shown) { setVisible(shown.number() == 1); });
        CCSafeNotificationCenter::observe(this, UICOMPONENT_QUESTNODE_CHANGE,
                                          [this] { refreshChapgerNode(!chapters().isOldAccount()); });
        // Asked for only after the observers are in place, so that they are there when the answer
        // comes.
        chapters().sendGetChapterList();
    }
    void onSceneChanged(int) override { refreshChapgerNode({}); }

    bool onTouchBegan(float x, float y) override {
        return PopupViewController::getCurrViewCount() == 0 && isTouchInside(this, x, y);
    }
    void onTouchEnded(float x, float y) override {
        // The bar may have been hidden, or the finger may have slid off it, since the press.
        if (!isVisible() || !isTouchInside(this, x, y)) return;
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "UI_chapter");
        chapters().openChapterView();
    }

    void refreshChapgerNode(std::optional<bool> force) {
        const bool isOpen = chapters().isChapterOpen();
        CCSafeNotificationCenter::postNotification(kChapterFinished, isOpen ? "0" : "1");
        const bool canShow = isInCity() && isOpen;
        // force can only hide: true, like no value at all, still leaves the bar hidden outside the
        // city or without an open chapter.
        setVisible(canShow && force.value_or(true));
        // An empty force is not equal to false, so this runs only when a caller explicitly hides a
        // bar that could show.
        if (canShow && force == false) UIComponent::CheckGuideUIShow();
        const auto layer = mainScreen().getCompoentLayer();
        // The quest node gives way whenever a chapter is open, even where the bar itself doesn't
        // show.
        if (isOpen && layer && layer->m_UIQuestNode) layer->m_UIQuestNode->setVisible(false);
    }

private:
    void draw(const std::shared_ptr<Sprite>& icon) {
        // Parts added later are drawn over earlier ones, so the glow comes first, and the icon
        // follows the bar and its ground.
        glow_ = Node::create();
        glow_->setName("m_chapterParticlNode");
        glow_->setPosition(kBar.width / 2, kBarY);
        glow_->setVisible(false);
        if (const auto frame = CCLoadSprite::createSprite("kuang_eff.png")) {
            pulse(*frame, 0.5f, {1, 0.85f}, {1.05f, 0.95f});
            glow_->addChild(frame);
        }
        addParticle(*glow_, "Chapter_Particle", {});
        addChild(glow_);
        if (const auto bar = CCLoadSprite::createScale9Sprite("bg_tishi.png")) {
            bar->setInsets(20, 10, 20, 10);
            bar->setContentSize(kBar);
            bar->setAnchorPoint(0, 0.5f);
            bar->setPosition(0, kBarY);
            bar->setName("m_chapterNodeBg");
            addChild(bar);
        }
        constexpr Vec2 kIcon{38, kBarY};
        ground_ = hudParts::addScaled(*this, "vq_btn_03.png", 0.6f, kIcon);
        icon_ = icon;
        icon_->setScale(kIconScale);
        icon_->setPosition(kIcon);
        addChild(icon_);
        name_ = Node::create();
        name_->setName("m_chapterNameNode");
        name_->setPosition(80, kBarY);
        addChild(name_);
    }

    void refreshChapterMsg() {
        const std::string id = chapters().getChapterBase().text("id");
        // Until the chapter is known, the bar keeps what it has.
        if (!icon_ || id.empty()) return;
        const auto [done, all] = chapters().getProgress();
        const auto named = [&](const char* field) { return getLang(fieldOf(id, field)); };
        // A chapter "Chapter 2" with the title "Harvest" and 3 of 5 tasks done reads "Chapter
        // 2:Harvest(3/5)".
        const std::string text =
            named("chapter") + ":" + named("title") + "(" + std::to_string(done) + "/" + std::to_string(all) + ")";
        constexpr float kWidth = 240;
        constexpr Color3 kInk{40, 21, 7};
        // The line is built anew each time; without this the old one would remain beneath it.
        name_->removeAllChildren();
        if (const NodePtr line = RollingText::createForLua(Array{text}, kWidth, kInk)) {
            line->setAnchorPoint(0, 0.5f);
            name_->addChild(line);
        }
        showChapterAward(chapters().hasRewardTask());
    }

    void showChapterAward(bool waits) {
        glow_->setVisible(waits);
        // Comes before the scale is reset, as a running pulse would change it again, and a second
        // one would be laid over the first at each refresh.
        icon_->stopAllActions();
        icon_->setScale(kIconScale);
        icon_->setFrame(CCLoadSprite::loadResource(waits ? "nn_icon_libao_zhangjie.png" : "chapter_icon.png"));
        if (ground_) ground_->setVisible(!waits);
        if (waits) pulse(*icon_, 0.4f, {0.735f, 0.735f}, {0.665f, 0.665f});
    }

    NodePtr glow_, ground_, name_;
    std::shared_ptr<Sprite> icon_;
};

const HudIconRows icons{{"m_chapterNode", IconPlace::Chapter, makesIcon<ChapterIcon>}};

}  // namespace

void refreshChapgerNode(std::optional<bool> force) {
    // Does nothing while the icon hasn't been made.
    if (const auto icon = findHudIcon<ChapterIcon>()) icon->refreshChapgerNode(force);
}
