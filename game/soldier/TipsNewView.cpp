/*
 * Opens a panel with an attribute's title, its description and a line about the next level. create
 * fills in the texts, decides whether that last line is shown, and then has place fit the panel
 * around them. A touch outside the panel closes it as soon as it begins.
 */
#include "game/soldier/TipsNewView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/utility/DeviceSize.h"
#include "host/FunBuildController.h"
#include "host/PopupViewController.h"

namespace {

NodePtr open(const Args& args) {
    // The alignment is read only when it was passed, and falls back to centred; font sizes that
    // are not above 0 leave the layout's own.
    return TipsNewView::create(args.text(0), args.text(1), args.integer(2), args.text(3),
                               args.has(4) ? static_cast<HAlign>(args.integer(4)) : HAlign::Center,
                               static_cast<float>(args.number(5)), static_cast<float>(args.number(6)));
}

const ScreenRows screens{
    {"TipsNewView", open, {"Shield wall", "Takes less damage from arrows and bolts.", 423000001, "4"}},
};

}  // namespace

std::shared_ptr<TipsNewView> TipsNewView::create(const std::string& title, const std::string& msg, int buildId,
                                                 const std::string& nextlv, HAlign align, float titleFontSize,
                                                 float infoFontSize) {
    constexpr int kGrown = 30;
    auto view = std::make_shared<TipsNewView>();
    if (!TipsNewView02_lua_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    double next = 1;
    // A next level of "0" means there is none left and picks the closing text. With "4" the line
    // names level 4 and the title; a text that is not a number is treated the same way.
    const bool isAtTop = spellsNumber(nextlv, next) && next == 0;
    ui.m_titleLabel->setString(title);
    ui.m_msgLabel->setString(msg);
    ui.m_msgnext->setString(isAtTop ? getLang("160115") : getLang("160113", nextlv, title));
    if (titleFontSize > 0) ui.m_titleLabel->setFontSize(titleFontSize);
    if (infoFontSize > 0) ui.m_msgLabel->setFontSize(infoFontSize);
    for (Label* label : {ui.m_titleLabel, ui.m_msgLabel, ui.m_msgnext}) label->setAlignment(align);
    const FunBuildInfo building = FunBuildController::getFunbuildForLua(buildId);
    // Shown from building level 30 on; an unknown building hides it too.
    ui.m_msgnext->setVisible(building && building.level() >= kGrown);
    // Measures the labels, so texts, font sizes and the visibility of the last line must be final
    // before it.
    view->place();
    view->setTouchEnabled(true);
    return view;
}

/// The panel is as high as its texts, which stand one below the other.
void TipsNewView::place() {
    const float margin = sized(50, 100);
    constexpr float kAfterTitle = 12, kAfterLine = 12, kBetween = 8;
    const bool hasNext = ui->m_msgnext->isVisible();
    const float title = ui->m_titleLabel->getContentSize().height;
    const float message = ui->m_msgLabel->getContentSize().height;
    const float next = hasNext ? ui->m_msgnext->getContentSize().height : 0;
    const float height = title + message + next + margin;
    const Vec2 middle = ui->m_buildBG->getPosition();
    ui->m_buildBG->setContentSize(ui->m_buildBG->getContentSize().width, height);

    // Shares what the fixed gaps leave of the margin between top and bottom. With margin 50 and
    // texts of 30, 60 and 20 the panel is 160 high and 9 stay free at each end. Around a middle of
    // 0 the title is then centred at 56, the dividing part at 29, the message at -13 and the last
    // line at -61.
    const float above = (margin - kAfterTitle - kAfterLine - (hasNext ? kBetween : 0)) / 2;
    float y = middle.y + height / 2 - above - title / 2;
    ui->m_titleLabel->setPositionY(y);
    y -= title / 2 + kAfterTitle;
    ui->m_buildBG2->setPositionY(y);
    y -= kAfterLine + message / 2;
    ui->m_msgLabel->setPositionY(y);
    ui->m_msgnext->setPositionY(y - message / 2 - kBetween - next / 2);
}

bool TipsNewView::onTouchBegan(float x, float y) {
    if (!isTouchInside(ui->m_buildBG, x, y)) PopupViewController::removePopupView(this);
    // The touch is claimed in both cases, also when it has just closed the panel.
    return true;
}
