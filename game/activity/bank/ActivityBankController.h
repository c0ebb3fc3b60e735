// The investment bank: a sum that is paid once comes back in daily parts, and more.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// How an investment stands.
struct InvestBankRecord {
    /// The configuration row of the investment, or of the offer; empty for none.
    std::string id_table;
    /// For each day whether it was claimed; empty while nothing is invested.
    std::vector<bool> id_receive;
    /// Whole days since the investment was made.
    int interval_day = 0;

    bool isRunning() const { return !id_receive.empty(); }
};

/// What the configuration says of an investment.
struct InvestBankOffer {
    explicit InvestBankOffer(const Dictionary& row);
    double total() const;

    int gold = 0;
    int time = 0;  ///< days
    /// The gold of each day.
    std::vector<double> interest;
};

class ActivityBankController : public Controller<ActivityBankController> {
public:
    /// Tells the host whether the bank has offers.
    void getInvestBankState();

    /// Hears that the record was told anew. Of each kind of request only the last asker does.
    using Told = std::function<void()>;

    /// Each opening begins with what the server says then.
    void clearData() { *this = {}; }
    void getInfo(Told told);
    void buyData(const std::string& id, Told told);
    /// Claims a day, counted from 0.
    void getRewardData(int pos, Told told);

    void getInfoCallBack(const Dictionary& reply);
    void getBuyDataCallBack(const Dictionary& reply);
    void getRewardDataCallBack(const Dictionary& reply);

    const InvestBankRecord& record() const { return bankData; }

private:
    void takeStates(const Dictionary& reply);

    InvestBankRecord bankData;
    Told infoTold_, buyTold_, rewardTold_;
};

inline ActivityBankController& investments() { return ActivityBankController::getInstance(); }
