// Binding the account to a phone number and an e-mail address: what is offered to this player, and what is bound.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// The server counts them so, too.
enum class BoundTo : int { Phone = 1, Email = 2 };

class AssociationManager : public Controller<AssociationManager> {
public:
    void initAssoConfig(const Dictionary& login);
    /// What is bound is the player's own. The settings stay, and so do the pauses: the server counts them for whoever asks.
    void purge();

    static bool isPhoneAssoOpen();
    static bool isEmailAssoOpen();
    static bool isOpen(BoundTo kind) { return kind == BoundTo::Phone ? isPhoneAssoOpen() : isEmailAssoOpen(); }

    /// The number or address, or nothing.
    static std::string bound(BoundTo kind);
    static void setBound(BoundTo kind, const std::string& value);

    bool isRewardShow() const;
    /// The channels and countries where it isn't shown.
    const std::vector<std::string>& getRewardBlackChannelList() const { return rewardBlackChannelList_; }
    const std::vector<std::string>& getRewardBlackCountryList() const { return rewardBlackCountryList_; }
    /// What the reward is worth.
    std::string getPhoneRewardCost() const { return phone_.reward; }
    std::string getEmailRewardCost() const;
    std::string getRewardCost(BoundTo kind) const {
        return kind == BoundTo::Phone ? getPhoneRewardCost() : getEmailRewardCost();
    }
    /// How many accounts one number or address may be bound to.
    std::string getPhoneBindLimit() const { return phone_.limit; }
    std::string getMailBindLimit() const { return mail_.limit; }

    /// Seconds between two codes for one number or address.
    double getPhoneCodeInterval() const { return phone_.codeInterval; }
    double getEmailCodeInterval() const { return mail_.codeInterval; }
    /// A code was sent to this number or address.
    void setAssociationMap(const std::string& receiver, BoundTo kind);
    /// The first whole second in which it may get another one.
    std::optional<double> getAssociationMap(const std::string& receiver) const;
    bool isCodeOutdata(const std::string& receiver) const;

private:
    struct Settings {
        double codeInterval = 60;
        std::string limit = "3";
        std::string reward;
    };

    Settings phone_{.reward = "0.99"};
    Settings mail_;
    std::string rewardOfBoth_;
    std::vector<std::string> rewardBlackChannelList_;
    std::vector<std::string> rewardBlackCountryList_;
    std::map<std::string, double> nextCode_;
};

inline AssociationManager& associations() { return AssociationManager::getInstance(); }
