// The event in which players call back their friends.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewRecallController : public Controller<NewRecallController> {
public:
    void initData(const Dictionary& login);
    void fireCommonEvent(std::string_view newKey, const Value& data);

    // Notifications of the screens.
    static constexpr std::string_view getDataInfoKey = "NewRecall.info.key";
    static constexpr std::string_view getRewardInfoKey = "NewRecall.accept.keys";
    static constexpr std::string_view addCodeInfoKey = "NewRecall.add.code";

private:
    bool isOpen() const;

    /// "1" for who recalls, "0" for who returned; empty for players without the event.
    std::string userType_;
    /// In seconds.
    double endTime_ = 0;
};
