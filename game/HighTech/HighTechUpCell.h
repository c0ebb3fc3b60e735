// What a research needs, a row each: whether it is there, and the way to it.
#pragma once

#include "HighTechUpCell_ui.h"
#include "engine/ScrollView.h"

enum class HighTechUpCellType : std::uint8_t {
    GOODS = 1,     ///< an item and its count
    RESOURCE = 2,  ///< a resource and its amount
    BUILDING = 3,  ///< a building type and its level
    SCIENCE = 4,   ///< another research and its level
    QUEUE = 5,     ///< another research that runs
};

struct HighTechCondition {
    HighTechUpCellType type;
    std::string id = {};
    double needed = 0;
    /// What it costs on other days; the same but for resources.
    double neededWithoutLuckyDay = 0;
    /// The research that needs it.
    std::string scienceId = {};
};

class HighTechUpCell : public TableViewCell {
public:
    void refreshCell(const HighTechCondition& condition);
    void onClickBtn();
    void onEnter() override;

    std::shared_ptr<HighTechUpCell_ui> ui;

private:
    void showQueue();
    bool showScience();
    bool showBuilding();
    bool showResource();
    bool showGoods();
    void showIcon(const std::string& picture);
    void mark(bool isMet, const char* button);

    void goToScience() const;
    void goToBuilding() const;
    void getResource() const;

    HighTechCondition data_{};
};
