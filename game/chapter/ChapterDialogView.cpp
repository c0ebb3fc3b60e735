// The people of a chapter talk: one line at a time, each tap brings the next.
#include <memory>

#include "ChapterDialogueView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ChapterController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/PopupBaseView.h"

// Walks a chain of configuration rows. line_ is the id of the row on screen, and field reads its
// text, speaker and side; a tap moves line_ to the row named under "next". An empty "next" or "-1"
// leads to end, which opens the following screen and closes this one.
class ChapterDialogView : public PopupBaseView {
public:
    /// Before a chapter's tasks, or once its reward has been taken.
    enum Type : int { Opening = 1, Closing = 2 };

    static std::shared_ptr<ChapterDialogView> create(const Dictionary& chapter, int type);

    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }

    std::shared_ptr<ChapterDialogueView_ui> ui;

private:
    std::string field(const char* name) const { return fieldOf(line_, name); }
    void setNowDialog();
    void slideIn(Sprite& speaker, Vec2 place, float from);
    void end();

    Dictionary chapter_;
    int type_ = Opening;
    std::string line_;
    // Where the layout puts the speakers. create reads them before the first setNowDialog, since
    // slideIn moves the sprites away from there.
    Vec2 leftPlace_, rightPlace_;
    // Further taps are ignored once it is set; otherwise each would open the next screen again.
    bool hasEnded_ = false;
};

namespace {

const Dictionary kSample{{"id", "2906901"}, {"group", "2"}};
const ScreenRows screens{{"ChapterDialogView", creates<&ChapterDialogView::create>, {kSample, 1}}};

}  // namespace

std::shared_ptr<ChapterDialogView> ChapterDialogView::create(const Dictionary& chapter, int type) {
    constexpr int kSheets = 100;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto view = std::make_shared<ChapterDialogView>();
    if (!ChapterDialogueView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->chapter_ = chapter;
    view->type_ = type;
    view->line_ = fieldOf(chapter["id"], type == Closing ? "talk2" : "talk");
    view->leftPlace_ = view->ui->m_leftSprite->getPosition();
    view->rightPlace_ = view->ui->m_rightSprite->getPosition();
    view->setNowDialog();
    view->ui->mAnimationManager->runAnimationsForSequenceNamed("leftIn");
    return view;
}

void ChapterDialogView::setNowDialog() {
    constexpr float kOutside = 300;
    ui->m_detailLabel->setString(getLang(field("dialog")));
    const std::string side = field("pos");
    // A line with any other side changes only the text, and the speaker of the line before stays
    // as he is.
    if (side != "1" && side != "2") return;
    const bool isLeft = side == "1";
    ui->m_leftSprite->setVisible(isLeft);
    ui->m_rightSprite->setVisible(!isLeft);
    if (isLeft) slideIn(*ui->m_leftSprite, leftPlace_, -kOutside);
    else slideIn(*ui->m_rightSprite, rightPlace_, kOutside);
}

/// The place is the layout's: a quick tap finds the speaker still on his way.
void ChapterDialogView::slideIn(Sprite& speaker, Vec2 place, float from) {
    speaker.setFrame(CCLoadSprite::loadResource(field("pic")));
    speaker.setFlippedX(field("flip") == "1");
    // A slide still running from the line before would go on setting the position and fight the
    // new one. With a place at x 100, the left speaker is put at -200 and reaches 100 in half a
    // second.
    speaker.stopAllActions();
    speaker.setPosition(place.x + from, place.y);
    speaker.runAction(actions::moveTo(0.5F, place));
}

void ChapterDialogView::onTouchEnded(float, float) {
    if (hasEnded_) return;
    const std::string next = field("next");
    if (next.empty() || next == "-1") return end();
    line_ = next;
    setNowDialog();
}

void ChapterDialogView::end() {
    hasEnded_ = true;
    // An opening talk leads to the chapter's tasks. A closing one ends the story if the chapter is
    // marked as the last, and otherwise introduces the next chapter.
    if (type_ != Closing) {
        chapters().openChapterView();
    } else if (fieldOf(chapter_["id"], "finish") == "1") {
        chapters().endChapters();
    } else {
        // By now the server may have moved the player on: the talk's own chapter counts.
        const int next = chapter_.integer("group", chapters().index.value_or(0)) + 1;
        // A chapter of group 2 looks up chapter 3. If there is no data for it, the story screen
        // gets the id of this chapter, but still the number 3.
        const Dictionary nextChapter = ChapterController::getCHapterData(next);
        openDialog("ChapterStoryView", {(nextChapter.empty() ? chapter_ : nextChapter).text("id"), next});
    }
    closeSelf();
}
