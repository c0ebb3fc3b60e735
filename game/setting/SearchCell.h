// One place in the grid of the search: a player, an alliance, or a word on what there is to find.
#pragma once

#include <memory>
#include <string>
#include <variant>

#include "SearchCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/setting/PlayerSearchInfo.h"
#include "host/AllianceManager.h"

/// The text of a tip, or what was found.
using SearchSlot = std::variant<std::string, PlayerSearchInfo, AllianceInfo>;

class SearchCell : public TableViewCell {
public:
    static std::shared_ptr<SearchCell> create(const SearchSlot& slot);
    void setData(const SearchSlot& slot);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { tint(false); }
    void onTouchCancelled(float, float) override { tint(false); }
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<SearchCell_lua_ui> ui;

private:
    void show(const std::string& tip) const { ui->m_tipLabel->setString(tip); }
    void show(const PlayerSearchInfo& player) const;
    void show(const AllianceInfo& alliance) const;
    bool isOnCard(Vec2 at) const;
    void tint(bool isHeld) const;

    SearchSlot slot_;
};
