/*
 * Shows a small green mark that hops when it enters the scene and again at each MSG_WORLD_BACK.
 * The screen table builds it by name; entering the scene then starts the hop, the observer and a
 * check that runs once a second. The hop moves only the inner mark while the check shows or hides
 * the whole icon, so the two don't disturb each other.
 */
#include "game/UIComponent/TalentPointTip.h"

#include "CommonLib/Screens.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/GeneralManager.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"

namespace {

const ScreenRows screens{
    {"TalentPointTip", [](const Args&) { return TalentPointTip::create(hudParts::kEntry, {}); }, {}, Shown::Node},
};

}  // namespace

std::shared_ptr<TalentPointTip> TalentPointTip::create(Size nodeSize, Size layerSize) {
    constexpr float kLeft = 120, kAboveLayer = 153, kHigherOnTablets = 140;
    auto icon = std::make_shared<TalentPointTip>();
    icon->setName("TalentPointTip");
    icon->setContentSize(nodeSize);
    icon->setPosition(kLeft,
                      layerSize.height + kAboveLayer + (CCCommonUtilsForLua::isIosAndroidPad() ? kHigherOnTablets : 0));
    icon->mark_ = hudParts::addScaled(*icon, "info_green.png", 0.5f, {nodeSize.width / 2, nodeSize.height / 2});
    return icon;
}

void TalentPointTip::onEnter() {
    AniStart();
    CCSafeNotificationCenter::observe(this, MSG_WORLD_BACK, [this] { AniStart(); });
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void TalentPointTip::AniStart() {
    if (!mark_) return;
    mark_->stopAllActions();
    // The moves cancel out (5 up, 10 down, 5 up), but a hop stopped halfway would leave the mark
    // off its place, and the next would start from there.
    mark_->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    mark_->runAction(actions::sequence(
        {actions::moveBy(0.2f, {0, 5}), actions::moveBy(0.4f, {0, -10}), actions::moveBy(0.2f, {0, 5})}));
}

void TalentPointTip::onEnterFrame() {
    const GeneralInfo lord = GlobalData::getSelfGeneralInfo();
    const Dictionary generals = GlobalData::generals();
    // Until both the lord and a general are known, the icon stays as it was.
    if (!lord || generals.empty()) return;
    setVisible(GeneralManager::getTotalFreeSkillPoint((*generals.begin()).second, lord.curMapIdx()) > 0);
}
