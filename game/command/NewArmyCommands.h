// Training and curing the new army's soldiers.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "CommonLib/StrictCommand.h"

/// A refusal floats over the screen as plain text.
class NewArmyCommand : public StrictCommand {
public:
    using StrictCommand::StrictCommand;

protected:
    void errorCallBack(const Dictionary& params) override;
};

/// Trains soldiers in the time that it takes.
class TrainSoldierCmd : public NewArmyCommand {
public:
    /// With `useGold` gold pays for the resources that the player lacks.
    static std::shared_ptr<TrainSoldierCmd> create(const std::string& itemId, std::int64_t num, bool useGold);

    TrainSoldierCmd() : NewArmyCommand("army.add") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;

    std::string armyId_;
    std::int64_t num_ = 0;
};

/// Trains soldiers at once, for gold.
class TrainSoldierImmediatelyCmd : public NewArmyCommand {
public:
    static std::shared_ptr<TrainSoldierImmediatelyCmd> create(const std::string& itemId, std::int64_t num, int max);

    TrainSoldierImmediatelyCmd() : NewArmyCommand("army.cd") {}

private:
    void onReply(const Dictionary& params) override;
    void parseTrainImmediately(const Dictionary& params) const;

    std::string armyId_;
};

/// Takes in the soldiers that are trained.
class TrainSoldierCollectCmd : public NewArmyCommand {
public:
    static std::shared_ptr<TrainSoldierCollectCmd> create(const std::string& armyId, const std::string& uuid);

    TrainSoldierCollectCmd() : NewArmyCommand("army.complete") {}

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
class Glory6CureWeaknessCmd : public NewArmyCommand {
public:
    /// The soldiers as "id;count" pairs, with "|" between them.
    static std::shared_ptr<Glory6CureWeaknessCmd> create(const std::string& armys, CureType cureType);

    Glory6CureWeaknessCmd() : NewArmyCommand("weakness.heal") {}

private:
    void onReply(const Dictionary& params) override;

    std::string armys_;
};

/// Takes in the soldiers that are cured.
class Glory6CureCompleteCmd : public NewArmyCommand {
public:
    static std::shared_ptr<Glory6CureCompleteCmd> create(const std::string& uuid);

    Glory6CureCompleteCmd() : NewArmyCommand("weakness.cureComplete") {}

private:
    void onReply(const Dictionary& params) override;
};
