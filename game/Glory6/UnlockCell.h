// Something that a locked kind of soldier still needs, and the way to it.
#pragma once

#include <memory>
#include <string>

#include "host/FunBuildController.h"
#include "productionNewSoilderCell_ui.h"

struct UnlockRow {
    enum class Type : std::uint8_t { BuildingLevel = 1, Research = 2 };
    Type unlockType;
    int currentValue = 0;
    int unlockValue = 0;
    /// The barracks, or the research's name.
    FunBuildInfo building = {};
    std::string research = {};

    bool isMet() const { return currentValue >= unlockValue; }
};

class UnlockCell : public Node {
public:
    static std::shared_ptr<UnlockCell> create(const UnlockRow& row);

    void onGotoBtnClick();

    std::shared_ptr<productionNewSoilderCell_ui> ui;

private:
    void initNode(const UnlockRow& row);
    void goToBuilding() const;

    UnlockRow m_data{};
};
