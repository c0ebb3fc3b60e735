// A neutral land in the list of the event's page.
#pragma once

#include "ActivityNeutralKingdomCell_ui.h"
#include "engine/ScrollView.h"
#include "game/NeutralLand/NeutralLands.h"

class ActivityNeutralKingdomCell : public TableViewCell {
public:
    static std::shared_ptr<ActivityNeutralKingdomCell> create();
    void refreshCell(const ListedNeutralLand& land);

    /// The whole row is the button.
    void onClickBtn() const { land_.askToEnter(); }
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { ui->m_rowNode->setScale(1); }
    void onTouchCancelled(float, float) override { ui->m_rowNode->setScale(1); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float, float) override { onClickBtn(); }

    std::shared_ptr<ActivityNeutralKingdomCell_ui> ui;

private:
    ListedNeutralLand land_;
};
