// A monthly card in the list of cards: how many days are left and to collect today's reward, or to buy it.
#pragma once

#include <memory>
#include <string_view>

#include "MonthCardBuyCell_new_ui.h"
#include "engine/ScrollView.h"
#include "game/LiBao/MonthCard/MonthCardInfo.h"

class MonthCardCell : public TableViewCell {
public:
    enum class Form : std::uint8_t {
        Grouped,  ///< one row for all tiers of an offer, which opens their view
        Center,   ///< the same in the welfare center
        Single,   ///< one for each card
    };
    static constexpr Size kSize{640, 252};
    /// On the cards' own screen they stand further apart.
    static constexpr Size kOwnRow{640, 330};
    static std::shared_ptr<MonthCardCell> create(Form form);

    void refresh(MonthCardGroup group);
    /// Follows the daily reset, and what is on its way.
    void update();
    void touchFunc();
    void onClickReward();
    void onClickBuy();
    void onEnter() override;

    std::shared_ptr<MonthCardBuyCell_new_ui> ui;

private:
    /// Of several tiers the dearest stands for them all.
    const MonthCardEntry& shown() const { return group_.data.back(); }
    bool hasTiers() const { return group_.data.size() > 1; }
    bool isGrouped() const { return form_ != Form::Single; }
    void openDetails();
    /// Which list was used, for the event log.
    void log(std::string_view key) const;

    Form form_ = Form::Grouped;
    MonthCardGroup group_;
};
