/*
 * Fills a popup with a title, a description and a picture, all chosen by the caller. The texts and
 * the button come first and the picture last, so that a popup without a picture is still complete.
 */
#include "game/CommonPopup/NewFunTipsView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kPictureSize = 150;

const ScreenRows screens{
    {"NewFunTipsView",
     creates<&NewFunTipsView::create>,
     {"Hall of Heroes", "sijiaolou.png", "Heroes who are tired of the road find a bed, a meal and a new task here."}},
};

}  // namespace

std::shared_ptr<NewFunTipsView> NewFunTipsView::create(const std::string& title, const std::string& icon,
                                                       const std::string& des, const NodePtr& sprNode) {
    auto view = std::make_shared<NewFunTipsView>();
    if (!NewFunTipsView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    view->ui->m_titleLabel->setString(title);
    view->ui->m_desLabel->setString(des);
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_okBtn, getLang("confirm"));

    // A named frame goes before the caller's node, which is then left unused. With neither,
    // picture is null and the popup is returned with its texts alone.
    const NodePtr picture = icon.empty() ? sprNode : CCLoadSprite::createSprite(icon);
    if (!picture) return view;
    picture->setAnchorPoint(0.5f, 0.5f);
    view->ui->m_picNode->addChild(picture);
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPictureSize, true);
    return view;
}
