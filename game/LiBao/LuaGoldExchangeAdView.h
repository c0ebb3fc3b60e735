// A banner for other screens: pages through the gift packs that are on sale in one place.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"

class TableViewCell;
class TableViewCircle;

class LuaGoldExchangeAdView : public Layer {
public:
    /// The small form is one row high.
    static std::shared_ptr<LuaGoldExchangeAdView> create(const std::string& showType, bool isSmallType = false);

    void onEnter() override;

private:
    void refreshView();
    void addTurnButton(float x, int step);
    std::shared_ptr<TableViewCell> createPage() const;

    std::string showType_;
    bool isSmall_ = false;
    std::vector<Dictionary> packs_;
    TableViewCircle* pages_ = nullptr;
    int shown_ = 0;
};
