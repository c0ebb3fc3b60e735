/*
 * Runs a popup in which a figure says its lines one at a time: a tap leads to the next line, and a
 * tap on the last closes the popup. `create` records the bubble's size and the marker's height as
 * the layout gives them, then has `showLine` lay out the first line; later lines are measured from
 * the same two records. `next` slides the text away, lets `showLine` swap it, and slides it back,
 * while `ready_` holds off further taps.
 */
#include "game/CommonPopup/LuaNpcTalkView.h"

#include "CommonLib/Screens.h"
#include "engine/LayoutSchema.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/SoundController.h"

namespace {

constexpr float kEntryWay = 300;
constexpr float kTurnWay = 500;
// One step of `next`: the text leaves, waits and returns in a step each, 0.6 s in all.
constexpr float kSlideSeconds = 0.2f;
constexpr float kTextRoom = 100;  // height that a line has before the bubble grows
constexpr int kGeneralSheets = 100;

const ScreenRows screens{
    {"LuaNpcTalkView",
     [](const Args& args) {
         std::vector<std::string> dialogs;
         for (const Value& line : args.array(0)) dialogs.push_back(line.text());
         auto view = LuaNpcTalkView::create(std::move(dialogs), static_cast<LuaNpcTalkType>(args.integer(1)));
         // A button, and what it does once the popup has closed.
         if (view && args.has(2)) {
             view->ui->m_btn->setVisible(true);
             view->ui->m_btn->setTitle(args.text(2));
             // The button is pressed long after this function has returned, so the argument is
             // captured by value and not through `args`.
             view->setButtonCallBack([pressed = args.value(3)] { pressed(); });
         }
         return view;
     },
     {Array{"The east wall holds, my lord.", "But the masons ask for more stone before the winter comes."}, 2}},
};

}  // namespace

std::shared_ptr<LuaNpcTalkView> LuaNpcTalkView::create(std::vector<std::string> dialogs, LuaNpcTalkType npctype) {
    if (dialogs.empty()) return nullptr;
    auto view = std::make_shared<LuaNpcTalkView>();
    if (!Lua_NpcTalkView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    if (CCCommonUtilsForLua::isIosAndroidPad()) ui.m_mainNode->setScale(layout::kTabletScale);
    ui.m_btn->setVisible(false);
    ui.m_leftArr->setVisible(true);
    ui.m_upArr->setVisible(false);
    view->showPortrait(npctype);
    view->dialogs_ = std::move(dialogs);
    // Both records must be taken before the first `showLine`, which resizes the bubble and moves
    // the marker. Read later, they would take one line's growth for the layout's own measure.
    view->bubbleSize_ = ui.m_bg->getContentSize();
    view->markerY_ = ui.m_nextNode->getPositionY();
    view->showLine();
    return view;
}

void LuaNpcTalkView::showPortrait(LuaNpcTalkType npctype) {
    constexpr float kWorkerTextRise = 10;
    const char* picture = nullptr;
    float y = 34;
    switch (npctype) {
        case LuaNpcTalkType::Worker:
            picture = "tiejiang_bust_icon.png";
            // Counted from where the text stands, so it suits one call per view: a second would
            // raise it by another 10.
            ui->m_txtNode->setPositionY(ui->m_txtNode->getPositionY() + kWorkerTextRise);
            break;
        case LuaNpcTalkType::Citizen: picture = "pingmin_bust_icon.png"; break;
        case LuaNpcTalkType::GuideWoman:
            CCLoadSprite::doResourceByGeneralIndex(kGeneralSheets, true);
            SoundController::playEffects("guide_ha");
            picture = "guide_woman.png";
            y = -30;
            break;
        // Other types keep what the layout has put into `m_iconNode`, since the clearing below
        // isn't reached.
        default: return;
    }
    ui->m_iconNode->removeAllChildren();
    const auto portrait = CCLoadSprite::createSprite(picture);
    if (!portrait) return;
    portrait->setAnchorPoint(0, 0);
    portrait->setPosition(0, y);
    ui->m_iconNode->addChild(portrait);
}

void LuaNpcTalkView::onEnter() {
    // A popup that comes back from under another one has slid in already.
    if (std::exchange(entered_, true)) return;
    // Shifts the node at once and lets a relative move bring it back, so it ends where the layout
    // placed it. With 300 it comes from the left, with -300 from the right.
    const auto slideIn = [](Node& node, float way) {
        node.setPositionX(node.getPositionX() - way);
        node.runAction(actions::moveBy(kSlideSeconds, {way, 0}));
    };
    slideIn(*ui->m_iconNode, kEntryWay);
    slideIn(*ui->m_txtNode, -kEntryWay);
}

void LuaNpcTalkView::showLine() {
    Label& text = *ui->m_contentText;
    // Back to the layout's size first, or a short line after a long one would keep the tall
    // bubble.
    ui->m_bg->setContentSize(bubbleSize_);
    text.setString(dialogs_[shown_]);
    // A text 130 high at scale 1 exceeds the room by 30: the bubble grows by 30 and the marker
    // sinks by 30, on a tablet by 60 each.
    float excess = text.getContentSize().height * text.getScaleY() - kTextRoom;
    if (CCCommonUtilsForLua::isIosAndroidPad()) excess *= 2;
    if (excess > 0) {
        ui->m_bg->setContentSize(bubbleSize_.width, bubbleSize_.height + excess);
        text.setAnchorPoint(0.5f, 1);
        text.setAlignment(HAlign::Center, VAlign::Top);
        text.setPositionY(40);
    } else {
        text.setAnchorPoint(0.5f, 0.5f);
        text.setAlignment(HAlign::Center, VAlign::Center);
        text.setPositionY(-10);
    }
    // A short line has a negative excess, which must not lift the marker above its place in the
    // layout.
    ui->m_nextNode->setPositionY(markerY_ - std::max(excess, 0.0f));
}

void LuaNpcTalkView::next() {
    if (!ready_) return;
    // With two lines, the tap at `shown_` 0 goes on and the one at 1 closes.
    if (shown_ + 1 >= dialogs_.size()) {
        closeSelf();
        return;
    }
    ready_ = false;
    ++shown_;
    ui->m_txtNode->runAction(actions::sequence({
        actions::moveBy(kSlideSeconds, {kTurnWay, 0}),
        actions::call([this] { showLine(); }),
        actions::delay(kSlideSeconds),
        actions::moveBy(kSlideSeconds, {-kTurnWay, 0}),
    }));
    // Has to last as long as the sequence above. If taps were let through earlier, a second one
    // could raise `shown_` before `showLine` had run, and a line would be skipped.
    runAction(actions::sequence({actions::delay(3 * kSlideSeconds), actions::call([this] { ready_ = true; })}));
}

void LuaNpcTalkView::onClickBtn() {
    // Keeps the view, and `btnCallBack_` with it, alive past `closeSelf`, should that drop the
    // last other reference.
    const auto held = ref(this);
    closeSelf();
    if (btnCallBack_) btnCallBack_();
}
