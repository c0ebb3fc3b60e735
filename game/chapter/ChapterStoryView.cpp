// Introduces a story chapter with its picture and its text. A tap leads on.
#include <algorithm>
#include <memory>
#include <string>

#include "ChapterStoryView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ChapterController.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/SoundController.h"

// Built once for a given chapter: create picks the scene by the number and the texts by the
// configuration row. The first tap starts a fade to the cover, at its end openNext chooses what
// follows, and the view closes. onExit then reports the chapter's number to the guide.
class ChapterStoryView : public PopupBaseView {
public:
    /// The id of the chapter's configuration row, and its number.
    static std::shared_ptr<ChapterStoryView> create(const std::string& chapterId, int index);

    /// The button does what a tap anywhere does.
    void onControlButton13() { moveOn(); }
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float, float) override { moveOn(); }
    void onExit() override;

    std::shared_ptr<ChapterStoryView_ui> ui;

private:
    void showTexts(const std::string& chapterId);
    void showScene(const std::string& chapterId);
    static void createAndPlaySpine(Node* parent, const char* dataFile);
    void moveOn();
    void openNext() const;

    int index_ = 0;
    bool isLeaving_ = false;
};

namespace {

constexpr int kScenes = 8;
/// Parts of a scene, by their tags.
enum ScenePart : int { Back = 1, Front, FirstEffect, SecondEffect };

const ScreenRows screens{{"ChapterStoryView", creates<&ChapterStoryView::create>, {"2906901", 2}}};

// Leaves the sprite as the layout made it when the node is missing, is no sprite, or the frame
// can't be found.
void setPicture(Node* sprite, const std::string& frame) {
    if (auto* picture = dynamic_cast<Sprite*>(sprite); picture && CCLoadSprite::getSF(frame)) {
        picture->setFrame(CCLoadSprite::loadResource(frame));
    }
}

}  // namespace

std::shared_ptr<ChapterStoryView> ChapterStoryView::create(const std::string& chapterId, int index) {
    auto view = std::make_shared<ChapterStoryView>();
    if (!ChapterStoryView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->index_ = index;
    // The packs are loaded before showScene, because setPicture skips frames that aren't there
    // yet.
    for (const char* pack : {"Chapter_Story_1", "Chapter_Story_2"}) CCLoadSprite::loadDynamicResourceByName(pack);
    view->showScene(chapterId);
    view->showTexts(chapterId);
    return view;
}

void ChapterStoryView::showTexts(const std::string& chapterId) {
    const auto text = [&](const char* field) { return getLang(fieldOf(chapterId, field)); };
    for (Label* label : {ui->m_chapterLabel, ui->m_chapterLabel2}) label->setString(text("chapter"));
    ui->m_chapterNameLabel->setString(text("title"));
    SoundController::stopAllEffects();
    ui->m_detailLabel->setString(text("describe"));
    // Made invisible before the fade is started; otherwise the text would stand there in full
    // during the delay.
    ui->m_detailLabel->setOpacity(0);
    ui->m_detailLabel->runAction(actions::sequence({actions::delay(0.1F), actions::fadeIn(1)}));
}

void ChapterStoryView::showScene(const std::string& chapterId) {
    // Chapters beyond the eighth reuse the last scene, so chapter 12 shows scene 8. A number below
    // 1 matches no scene: all of them are hidden, and the effects are left out.
    const int scene = std::min(index_, kScenes);
    Node* shown = nullptr;
    for (int i = 1; i <= kScenes; ++i) {
        Node* node = findByName("m_chapterNode" + std::to_string(i));
        if (!node) continue;
        node->setVisible(i == scene);
        if (i == scene) shown = node;
    }
    if (shown) {
        // A scene without a child of that tag passes null on, which createAndPlaySpine accepts.
        const auto effect = [shown](ScenePart holder, const char* file) {
            createAndPlaySpine(shown->getChildByTag(holder), file);
        };
        if (scene == 1) {
            effect(FirstEffect, "Spine/chapter/Chapter_1_grass.json");
            effect(SecondEffect, "Spine/chapter/chapter_1_flag.json");
            addParticle(*ui->m_particalNode, "chapter_1_grass_particle", {});
        } else if (scene == 2) {
            effect(FirstEffect, "Spine/chapter/Second_Chapter_Lamp.json");
            addParticle(*ui->m_particalNode, "Second_Chapter_Particle", {-getContentSize().width / 2, 0});
        } else if (scene == 3) {
            effect(FirstEffect, "Spine/chapter/Third_Chapter_Effect.json");
        }
        constexpr int kDownloadedFrom = 6;
        if (DynamicResourceController2::checkDynamicResource("chapter")) {
            CCLoadSprite::loadDynamicResourceByName("Chapter_Story_1");
            // Scenes 6 to 8 take their pictures from the downloaded pack, and only if it is
            // present. Scene 7 uses bg_zhangjie_b7.png behind and bg_zhangjie7.png in front.
            if (scene >= kDownloadedFrom) {
                setPicture(shown->getChildByTag(Back), "bg_zhangjie_b" + std::to_string(scene) + ".png");
                setPicture(shown->getChildByTag(Front), "bg_zhangjie" + std::to_string(scene) + ".png");
            }
        }
    }
    // The first scene has a fixed picture. Others take the one from the configuration, or
    // bg_zhangjie.png if that is empty.
    const std::string picture = scene == 1 ? "zhangjie_bg.png" : fieldOf(chapterId, "pic");
    setPicture(ui->m_picSprite, picture.empty() ? "bg_zhangjie.png" : picture);
    // Read before the animation starts, so that it ends at the layout's own scale: 0.8 grows to
    // 0.88 in a tenth of a second and sinks back to 0.8 in two.
    const float scale = ui->m_picSprite->getScale();
    ui->m_picSprite->runAction(actions::sequence({actions::scaleTo(0.1F, scale * 1.1F), actions::scaleTo(2, scale)}));
}

void ChapterStoryView::createAndPlaySpine(Node* parent, const char* dataFile) {
    const auto skeleton = parent ? createSkeleton(dataFile, "Imperial/Imperial_32.atlas") : nullptr;
    if (!skeleton) return;
    parent->addChild(skeleton);
}

/// Once: further taps find the cover already on its way.
void ChapterStoryView::moveOn() {
    constexpr float kFade = 1.5F;
    if (std::exchange(isLeaving_, true)) return;
    // The cover is shown fully transparent and then fades in for a second and a half. The next
    // screen opens and this one closes only when it is opaque, so the change happens behind it.
    ui->mCloseLayer->setVisible(true);
    ui->mCloseLayer->setOpacity(0);
    ui->mCloseLayer->runAction(actions::sequence({actions::fadeIn(kFade), actions::call([this] {
                                                      openNext();
                                                      closeSelf();
                                                  })}));
}

/// The tutorial leads through the first two chapters.
void ChapterStoryView::openNext() const {
    constexpr int kLastOfTutorial = 2;
    // For these two nothing is opened here. The view just closes, and the notification from onExit
    // is all that it sends on.
    if (index_ == 1 || index_ == kLastOfTutorial) return;
    const Dictionary chapter = ChapterController::getCHapterData(index_);
    // A chapter without an opening talk goes straight to its tasks.
    if (chapter.text("talk").empty()) return chapters().openChapterView();
    constexpr int kOpening = 1;
    openDialog("ChapterDialogView", {chapter, kOpening}, {.useAnimation = true});
}

void ChapterStoryView::onExit() {
    // Sent whichever way the view is left. The number is the chapter's own, not that of the scene:
    // chapter 12 sends "showchapter_12".
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "showchapter_" + std::to_string(index_));
}
