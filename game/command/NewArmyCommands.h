// Training and curing the new army's soldiers.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Trains soldiers in the time that it takes.
class TrainSoldierCmd : public FlyTextCommand {
public:
    /// With `useGold` gold pays for the resources that the player lacks.
    static std::shared_ptr<TrainSoldierCmd> create(const std::string& itemId, std::int64_t num, bool useGold);

    TrainSoldierCmd() : FlyTextCommand("army.add") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    std::string armyId_;
    std::int64_t num_ = 0;
};

/// Trains soldiers at once, for gold.
class TrainSoldierImmediatelyCmd : public FlyTextCommand {
public:
    static std::shared_ptr<TrainSoldierImmediatelyCmd> create(const std::string& itemId, std::int64_t num, int max);

    TrainSoldierImmediatelyCmd() : FlyTextCommand("army.cd") {}

private:
    void onReply(const Dictionary& params) override;
    void parseTrainImmediately(const Dictionary& params) const;

    std::string armyId_;
};

/// Takes in the soldiers that are trained.
class TrainSoldierCollectCmd : public FlyTextCommand {
public:
    static std::shared_ptr<TrainSoldierCollectCmd> create(const std::string& armyId, const std::string& uuid);

    TrainSoldierCollectCmd() : FlyTextCommand("army.complete") {}

private:
    void onReply(const Dictionary& params) override;
    /// The power that was added ahead of the reply is taken back.
    void errorCallBack(const Dictionary& params) override;

    std::string armyId_;
};

enum CureType : int {
    CURE_WITH_NONE = 0,
    CURE_WITH_TIME_GOLD = 1,
    CURE_WITH_RES_GOLD = 2,
};

/// Starts to cure weakened soldiers.
class Glory6CureWeaknessCmd : public FlyTextCommand {
public:
    /// The soldiers as "id;count" pairs, with "|" between them.
    static std::shared_ptr<Glory6CureWeaknessCmd> create(const std::string& armys, CureType cureType);

    Glory6CureWeaknessCmd() : FlyTextCommand("weakness.heal") {}

private:
    void onReply(const Dictionary& params) override;

    std::string armys_;
};

/// Takes in the soldiers that are cured.
class Glory6CureCompleteCmd : public FlyTextCommand {
public:
    static std::shared_ptr<Glory6CureCompleteCmd> create(const std::string& uuid);

    Glory6CureCompleteCmd() : FlyTextCommand("weakness.cureComplete") {}

private:
    void onReply(const Dictionary& params) override;
};
