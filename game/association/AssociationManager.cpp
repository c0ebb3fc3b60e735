#include "game/association/AssociationManager.h"

#include "CommonLib/Tables.h"
#include "host/GameSettings.h"
#include "host/PlayerInfo.h"

namespace {

/// Hands a list to the host unless it has one.
void offerList(std::string_view name, const Dictionary& group, std::string_view key) {
    if (!group.has(key) || !GlobalData::bindingList(name).empty()) return;
    Array list;
    for (const std::string& entry : splitString(group.text(key), ";")) list.add(entry);
    GlobalData::setBindingList(name, list);
}

void takeIn(AssociationManager::Binding& binding, const Dictionary& group, std::string_view interval,
            std::string_view limit, std::string_view reward) {
    binding.codeInterval = group.number(interval, binding.codeInterval);
    binding.accountLimit = group.integer(limit, binding.accountLimit);
    binding.rewardValue = group.text(reward, binding.rewardValue);
}

}  // namespace

void AssociationManager::initAssoConfig(const Dictionary& login) {
    const PlayerInfo player = GlobalData::playerInfo();
    for (const char* key : {"phoneNumber", "email"}) {
        if (const std::string bound = login.text(key); !bound.empty()) player.set(key, bound);
    }
    const Dictionary config = login.dictionary("dataConfig");
    const Dictionary phoneGroup = config.dictionary("phone_bind");
    const Dictionary mailGroup = config.dictionary("mail_bind");
    takeIn(phone, phoneGroup, "k5", "k10", "k9");
    takeIn(mail, mailGroup, "k8", "k7", "k6");
    offerList("phoneChannelWhiteList", phoneGroup, "k1");
    offerList("phoneCountryBlackList", phoneGroup, "k2");
    offerList("emailChannelWhiteList", mailGroup, "k1");
    offerList("emailCountryBlackList", mailGroup, "k2");
    if (config.has("bind_reward_disable")) rewardDisable = config.dictionary("bind_reward_disable");
}
