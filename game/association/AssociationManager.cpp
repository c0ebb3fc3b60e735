/*
 * Takes the binding settings from the login answer and answers the screens' questions about them.
 * Bound values live in the host's player info and the channel and country lists with the host,
 * while intervals, limits, rewards and code pauses stay in the manager. initAssoConfig has to run
 * first for the server's settings to count. A code pause is written by setAssociationMap and read
 * back through getAssociationMap and isCodeOutdata.
 */
#include "game/association/AssociationManager.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/PlayerInfo.h"

namespace {

/// Nothing for a field that is missing: an unknown country isn't on the list.
std::vector<std::string> listOf(const Dictionary& group, std::string_view key) {
    const std::string list = group.text(key);
    return list.empty() ? std::vector<std::string>() : splitString(list, ";");
}

/// Hands a list to the host unless it has one.
void offerList(std::string_view name, const Dictionary& group, std::string_view key) {
    // A list the host already holds wins, so one from a later login is ignored unless the earlier
    // one was empty.
    if (!GlobalData::bindingList(name).empty()) return;
    Array list;
    for (const std::string& entry : listOf(group, key)) list.add(entry);
    GlobalData::setBindingList(name, list);
}

bool lists(std::string_view name, const std::string& wanted) {
    const Array list = GlobalData::bindingList(name);
    return std::ranges::any_of(list, [&](const Value& entry) { return entry.text() == wanted; });
}

// The two lists work in opposite ways: a channel must be on its list, so an empty one closes the
// feature to everybody, while an empty country list shuts out nobody.
bool isOffered(std::string_view feature, std::string_view channels, std::string_view closedCountries) {
    return isFunOpenByKey(feature) && lists(channels, GlobalData::analyticID()) &&
           !lists(closedCountries, GlobalData::getRegCountry());
}

std::string_view property(BoundTo kind) { return kind == BoundTo::Phone ? "associationPhone" : "associationEmail"; }

}  // namespace

void AssociationManager::initAssoConfig(const Dictionary& login) {
    for (const auto& [key, kind] : {std::pair{"phoneNumber", BoundTo::Phone}, {"email", BoundTo::Email}}) {
        // An empty field leaves the stored value alone; clearing is left to purge().
        if (const std::string value = login.text(key); !value.empty()) setBound(kind, value);
    }
    const Dictionary config = login.dictionary("dataConfig");
    const Dictionary phone = config.dictionary("phone_bind");
    // The present value serves as the fallback, so a missing field keeps what was there, at first
    // the defaults of the header.
    phone_ = {phone.number("k5", phone_.codeInterval), phone.text("k10", phone_.limit),
              phone.text("k9", phone_.reward)};
    offerList("phoneChannelWhiteList", phone, "k1");
    offerList("phoneCountryBlackList", phone, "k2");
    const Dictionary mail = config.dictionary("mail_bind");
    mail_ = {mail.number("k8", mail_.codeInterval), mail.text("k7", mail_.limit), mail.text("k6", mail_.reward)};
    rewardOfBoth_ = mail.text("k10", rewardOfBoth_);
    offerList("emailChannelWhiteList", mail, "k1");
    offerList("emailCountryBlackList", mail, "k2");
    // Without this section the reward lists keep their former contents.
    if (!config.has("bind_reward_disable")) return;
    const Dictionary closed = config.dictionary("bind_reward_disable");
    rewardBlackChannelList_ = listOf(closed, "k1");
    rewardBlackCountryList_ = listOf(closed, "k2");
}

void AssociationManager::purge() {
    setBound(BoundTo::Phone, "");
    setBound(BoundTo::Email, "");
}

bool AssociationManager::isPhoneAssoOpen() {
    return isOffered("phone_bind_open", "phoneChannelWhiteList", "phoneCountryBlackList");
}

bool AssociationManager::isEmailAssoOpen() {
    return isOffered("mail_bind_open", "emailChannelWhiteList", "emailCountryBlackList");
}

std::string AssociationManager::bound(BoundTo kind) {
    return GlobalData::playerInfo().get<std::string>(property(kind));
}

void AssociationManager::setBound(BoundTo kind, const std::string& value) {
    GlobalData::playerInfo().set(property(kind), value);
}

bool AssociationManager::isRewardShow() const {
    // Being on either list is enough to hide the reward, even with the feature open.
    return isFunOpenByKey("bind_reward_open") &&
           std::ranges::find(rewardBlackCountryList_, GlobalData::getRegCountry()) == rewardBlackCountryList_.end() &&
           std::ranges::find(rewardBlackChannelList_, GlobalData::analyticID()) == rewardBlackChannelList_.end();
}

std::string AssociationManager::getEmailRewardCost() const {
    // When both kinds are offered, the e-mail side names the reward set for both together;
    // otherwise its own.
    return isPhoneAssoOpen() && isEmailAssoOpen() ? rewardOfBoth_ : mail_.reward;
}

void AssociationManager::setAssociationMap(const std::string& receiver, BoundTo kind) {
    const double interval = kind == BoundTo::Phone ? getPhoneCodeInterval() : getEmailCodeInterval();
    // A second more, so that the server's own pause is over by then.
    nextCode_[receiver] = std::floor(getTimeStamp() + interval) + 1;
}

std::optional<double> AssociationManager::getAssociationMap(const std::string& receiver) const {
    const auto* next = findIn(nextCode_, receiver);
    return next ? std::optional(*next) : std::nullopt;
}

bool AssociationManager::isCodeOutdata(const std::string& receiver) const {
    const auto next = getAssociationMap(receiver);
    // A receiver that was never sent a code has no entry and counts as free.
    return !next || std::floor(getTimeStamp()) >= *next;
}
