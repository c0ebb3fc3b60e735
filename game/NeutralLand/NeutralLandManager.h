// The land between the servers and the miracle in it.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NeutralLandManager : public Controller<NeutralLandManager> {
public:
    /// Both take the keys that are there and keep the rest.
    void refreshData(const Dictionary& data);
    void refreshMiracleData(const Dictionary& data);
    void initData(const Dictionary& login) { refreshData(login); }

    struct Miracle {
        double maxDefence = 0;
        double defence = 0;
        int state = 0;
        double speed = 0;
        /// In seconds.
        double startTime = 0;
        double updateTime = 0;
    };

    double load = 0;
    double addedLoad = 0;
    int state = 0;
    Array buffs;
    double cooldown = 0;
    Miracle miracle;

private:
    void takeMiracle(const Dictionary& data, std::string_view prefix);
};
