/*
 * Shows a player's head, name and flower count, and keeps the button that calls for flowers in
 * step with the server. A canvass asks for the rest time as soon as it is created, and listens for
 * answers once it enters the scene. Answers go through take(), which sets restsUntil_, and
 * refresh() derives the button's state from that time, once a second and after each answer that
 * counts.
 */
#include "game/player/FlowerParts.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/FlowerRequests.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/HFHeadImgNode.h"

void FlowerHead::show(const FlowerLord& lord) const {
    constexpr float kHead = 100;
    if (!lord.pic.empty())
        addPicture(*iconNode_, CCLoadSprite::createSprite(lord.pic + ".png", CCLoadSpriteType_HEAD_ICON), kHead);
    HFHeadImgNode::create().load(iconNode_, lord.uid, lord.picVer, kHead);
    nameLabel_->setString(lord.abbr.empty() ? lord.name : "(" + lord.abbr + ")" + lord.name);
    showFlowers(lord.flowers);
}

void FlowerHead::showFlowers(int count) const {
    constexpr float kApart = 50;
    flowerLabel_->setString(getLang("164242", count));
    // Measured after the text is set, as the icon follows the label's width: x 100, width 60 and
    // scale 0.5 put it at 100 + 30 + 50 = 180.
    flowerIcon_->setPositionX(flowerLabel_->getPositionX() +
                              flowerLabel_->getContentSize().width * flowerLabel_->getScaleX() + kApart);
}

std::shared_ptr<FlowerCanvass> FlowerCanvass::create(Button* button, const FlowerLord& lord) {
    auto canvass = std::make_shared<FlowerCanvass>();
    canvass->button_ = button;
    canvass->uid_ = lord.uid;
    canvass->name_ = lord.name;
    std::make_shared<FlowerCanvassCdCommand>(lord.uid)->send();
    return canvass;
}

void FlowerCanvass::onEnter() {
    CCSafeNotificationCenter::observe(this, {GET_FLOWER_CANVASS_CD_COMMAND, GET_FLOWER_CANVASS_COMMAND},
                                      [this](const Value& reply) { take(reply.dictionary()); });
    scheduleInScene([this](float) { refresh(); }, 1);
    refresh();
}

void FlowerCanvass::press() const {
    if (!isFunOpenByKey("flower_vote")) return CCCommonUtilsForLua::flyHint(getLang("164560"));
    std::make_shared<FlowerCanvassCommand>(uid_, name_)->send();
}

void FlowerCanvass::take(const Dictionary& reply) {
    // Another screen's player may have been asked for.
    const Dictionary asked = reply.dictionary("infoDic");
    // An answer that names no player is taken as meant for this one.
    if (asked.has("uid") && asked.text("uid") != uid_) return;
    // The later of the two times decides, turned from milliseconds into seconds: 5000 and 8000
    // give 8.
    restsUntil_ = std::max(tonumber(reply["srcCdTime"]), tonumber(reply["targetCdTime"])) / 1000;
    refresh();
}

void FlowerCanvass::refresh() const {
    const double left = restsUntil_ - getTimeStamp();
    button_->setEnabled(left <= 0);
    button_->setTitle(left > 0 ? format_time(left) : getLang("9450289"));
}
