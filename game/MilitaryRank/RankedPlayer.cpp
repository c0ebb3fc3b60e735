/*
 * Helpers that the screens of the military rank share: the player's head and army, the badge of a
 * rank, and the question before honour is spent. The first ones fill nodes that the caller owns
 * and can be called again for new values. askForHonour() compares the price at the question with
 * the price at the answer and starts over when they differ.
 */
#include "game/MilitaryRank/RankedPlayer.h"

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/HFHeadImgNode.h"
#include "host/PlayerPicture.h"
#include "host/YesNoDialog.h"

std::string armyName() {
    const int type = CivilizationController::getCivilizationType();
    return civilizations().getCivilizationNameByType(type) + getLang("132234");
}

void showPlayer(Node* head, Label* civilization) {
    constexpr float kHead = 160;
    // The player's standard picture goes in first, and the uploaded one is then loaded into the
    // same node at the same size.
    addPicture(*head, CCLoadSprite::createSprite(GlobalData::playerHead()), kHead);
    HFHeadImgNode::create().load(head, GlobalData::uploadedHead(), kHead);
    civilization->setString(armyName());
    civilization->setColor(
        CivilizationController::getCivilizationColorByType(CivilizationController::getCivilizationType()));
}

void showBadge(Sprite* badge, int level, float size) {
    badge->setVisible(level > 0);
    if (level <= 0) return;
    badge->setFrame(CCLoadSprite::loadResource(ArmedRankController::getArmedLevelIcon(level)));
    // The same sprite takes badges of different sizes, so the scale left from the last one is
    // undone before the new frame is fitted.
    badge->setScale(1);
    CCCommonUtilsForLua::setSpriteMaxSize(badge, size, true);
}

// The functions are copied into the dialog's answer, because it comes after this call has
// returned. If 100 was asked and the price is 120 at the answer, nothing is paid and the question
// comes again, now holding to 120. The answer is tied to `owner`, whose members `pay` may use.
void askForHonour(const Object* owner, std::function<double()> price, std::function<void()> pay) {
    const double asked = price();
    YesNoDialog::show(getLang("104919"), tied(owner, [=] {
                          if (price() == asked) pay();
                          else askForHonour(owner, price, pay);
                      }));
}
