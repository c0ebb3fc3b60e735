/*
 * Fetches the advert cards after the login, keeps those that this player may see and opens them in
 * one screen. sendGetData and showEnterView may come in either order: the cards are opened by
 * whichever of the two finishes last. setShowEnterViewData raises the stored counts that takeIn
 * compares with a card's limits when the next reply arrives.
 */
#include "game/activity/firstPop/LoginSloganController.h"

#include <cmath>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "engine/Files.h"
#include "game/activity/firstPop/ShownCounts.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/AdvertArt.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"

namespace {

bool hasArt(const Dictionary& card) { return advertArt::isReady(card.text("pic_name"), card.text("md5")); }

/// Sunday is 0.
int weekday(double seconds) {
    // Day 0 of the clock, 1 January 1970, was a Thursday, so 4 is added: day 3 gives (3 + 4) mod 7
    // = 0, a Sunday.
    constexpr int kThursday = 4, kDays = 7;
    return static_cast<int>(std::fmod(std::floor(seconds / SEC_OF_DAY) + kThursday, kDays));
}

// The uuid is part of both keys, so players who share a device have separate counts.
ShownCounts shownToday() {
    const std::string player = GlobalDataCtr::getUuid();
    return ShownCounts::ofToday("Login.enter.view.popup.daysign" + player, "Login.enter.view.popup.time" + player);
}
ShownCounts shownEver() { return ShownCounts::kept("Login.enter.view.popup.sign" + GlobalDataCtr::getUuid()); }

}  // namespace

void LoginSloganController::purge() {
    // The assignment below resets the cards and the wish to show them; without this detour it
    // would also forget who has seen them, and a second login would show them again.
    auto shownTo = std::move(shownTo_);
    *this = LoginSloganController();
    shownTo_ = std::move(shownTo);
}

void LoginSloganController::sendGetData() {
    if (!isFunOpenByKey("login_slogan")) return;
    request(this, "login.slogan.config", {}, [this](const Dictionary& reply) {
        if (reply.has("configs")) takeIn(reply.array("configs"));
    });
}

void LoginSloganController::takeIn(const Array& configs) {
    const ShownCounts today = shownToday(), ever = shownEver();
    const double now = getTimeStamp();
    const auto isFor = [&](const Dictionary& card) {
        const std::string id = card.text("id");
        // A limit that is left out holds for nobody.
        const auto allows = [&](const char* limit, auto holds) {
            return card.text(limit).empty() || holds(card.number(limit));
        };
        // The card's times are in milliseconds and the clock is in seconds, hence the division.
        // Both ends belong to the span. A daily_times of 2 lets the card through at counts 0 and 1
        // and stops it at 2.
        return allows("start_time", [&](double start) { return now >= start / 1000; }) &&
               allows("end_time", [&](double end) { return now <= end / 1000; }) &&
               allows("daily_times", [&](double times) { return today.of(id) < times; }) &&
               allows("all_times", [&](double times) { return ever.of(id) < times; }) &&
               allows("weekly", [&](double day) { return day == weekday(now); }) &&
               (card.text("version").empty() || CCCommonUtilsForLua::checkVersion(card.text("version")));
    };
    // Made even when no card passes: a present but empty list means that the answer has arrived.
    // It also drops the cards of an earlier reply.
    cards_.emplace();
    for (const Dictionary& card : configs.records()) {
        // The name becomes a folder: one that could lead elsewhere is no card.
        if (!files::safeName(card.text("pic_name")) || !isFor(card)) continue;
        // A card without its art is kept all the same; its download is started and moved to the
        // front, and show() checks the art again.
        if (!hasArt(card)) {
            DynamicResourceController2::luaUpdateNewResource(card.text("pic_name"), card.text("md5"), advertArt::kKind);
            DynamicResourceController2::bringFront(card.text("pic_name"));
        }
        cards_->add(card);
    }
    if (isWanted_) show();
}

void LoginSloganController::showEnterView() {
    isWanted_ = true;
    if (cards_) show();
}

void LoginSloganController::show() {
    const std::string player = GlobalDataCtr::getUuid();
    // Both callers make sure that cards_ is filled. Only the first card's art has to be there. The
    // player is marked after this test, so a call that ends here leaves a later one free to try
    // again.
    if (shownTo_.contains(player) || cards_->empty() || !hasArt((*cards_)[0].dictionary())) return;
    shownTo_.insert(player);
    openSelf("MonthRewardController", {*cards_});
}

void LoginSloganController::setShowEnterViewData(const std::string& cardId) {
    shownEver().add(cardId);
    shownToday().add(cardId);
}
