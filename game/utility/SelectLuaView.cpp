/*
 * Lets the player pick a count with a slider, an edit box or the plus and minus areas, all of
 * which work on the same choice_. Confirming hands that count to the callback and closes the
 * popup; a tap outside closes it without calling back.
 */
#include "game/utility/SelectLuaView.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

namespace {

constexpr int kSheets = 1;

const ScreenRows screens{
    {"SelectLuaView",
     [](const Args& args) {
         // A function is left out; the text then comes second.
         return SelectLuaView::create(args.integer(0), args.function<int>(), args.text(1));
     },
     {1250, "How many do you want to compose?"}},
};

}  // namespace

std::shared_ptr<SelectLuaView> SelectLuaView::create(int maxNum, CallBack callBack, const std::string& tipStr) {
    // The choice runs from 1 to maxNum, so a smaller maximum leaves no valid count.
    if (maxNum < 1) return nullptr;
    auto view = std::make_shared<SelectLuaView>();
    if (!SelectLuaView_ui::create(*view)) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    view->callBack_ = std::move(callBack);

    auto& ui = *view->ui;
    if (!tipStr.empty()) ui.m_infoLabel->setString(tipStr);
    ui.m_numMaxText->setString("/" + CC_CMDITOA(maxNum));
    view->choice_.start(*ui.m_controlSlider, *ui.m_editBox, 1, maxNum, CountChoice::Typed::WhenDone);
    ui.m_editBox->setText("1");
    CCCommonUtilsForLua::setButtonTitle(ui.m_useBtn, getLang("confirm"));
    return view;
}

bool SelectLuaView::onTouchBegan(float x, float y) {
    // Claims just the touches that onTap acts on; one on the rest of the panel is not taken.
    return isTouchInside(ui->m_subArea, x, y) || isTouchInside(ui->m_addArea, x, y) ||
           !isTouchInside(ui->m_touchNode, x, y);
}

void SelectLuaView::onTap(float x, float y) {
    // The two areas are tested before the outside, so they work even where they reach beyond
    // m_touchNode.
    if (isTouchInside(ui->m_addArea, x, y)) choice_.add(1);
    else if (isTouchInside(ui->m_subArea, x, y)) choice_.add(-1);
    else if (!isTouchInside(ui->m_touchNode, x, y)) closeSelf();
}

void SelectLuaView::onUseClick() {
    if (callBack_) callBack_(choice_.count());
    closeSelf();
}
