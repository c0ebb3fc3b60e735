// Training and curing the new army's soldiers.
#pragma once

#include <cstdint>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Trains soldiers in the time that it takes.
class TrainSoldierCmd : public FlyTextCommand {
public:
    /// With `useGold` gold pays for the resources that the player lacks.
    TrainSoldierCmd(const std::string& itemId, std::int64_t num, bool useGold);

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};

/// Trains soldiers at once, for gold.
class TrainSoldierImmediatelyCmd : public FlyTextCommand {
public:
    TrainSoldierImmediatelyCmd(const std::string& itemId, std::int64_t num, int max);

private:
    void onReply(const Dictionary& params) override;
    void parseTrainImmediately(const Dictionary& params) const;
};

/// Takes in the soldiers that are trained.
class TrainSoldierCollectCmd : public FlyTextCommand {
public:
    TrainSoldierCollectCmd(const std::string& armyId, const std::string& uuid);

private:
    void onReply(const Dictionary& params) override;
    /// The power that was added ahead of the reply is taken back.
    void errorCallBack(const Dictionary& params) override;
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
    Glory6CureWeaknessCmd(const std::string& armys, CureType cureType);

private:
    void onReply(const Dictionary& params) override;
};

/// Takes in the soldiers that are cured.
class Glory6CureCompleteCmd : public FlyTextCommand {
public:
    explicit Glory6CureCompleteCmd(const std::string& uuid) : FlyTextCommand("weakness.cureComplete") {
        putParam("uuid", uuid);
    }

private:
    void onReply(const Dictionary& params) override;
};
