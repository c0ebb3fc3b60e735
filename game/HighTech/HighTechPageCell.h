// The number of a chapter. A tap turns to it.
#pragma once

#include "CommonLib/NodeHelpers.h"
#include "HighTechPageCell_ui.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "game/HighTech/HighTechNotifications.h"
#include "host/CCSafeNotificationCenter.h"

class HighTechPageCell : public Layer {
public:
    static std::shared_ptr<HighTechPageCell> create(int page) {
        auto cell = std::make_shared<HighTechPageCell>();
        if (!HighTechPageCell_ui::create(*cell)) return nullptr;
        cell->page_ = page;
        cell->setName("page_" + std::to_string(page));
        cell->setTouchEnabled(true);
        cell->ui->m_pageLabel->setString(page);
        return cell;
    }

    // create() leaves m_bg as the layout has it, so the first highlight has to be set through
    // this.
    void setBeActive(bool isActive) { ui->m_bg->setVisible(isActive); }
    void onEnter() override {
        // Each cell hears each choice, its own included: one lights up and the former one goes
        // dark without knowing of each other.
        CCSafeNotificationCenter::observe(this, kResearchPageChosen,
                                          [this](const Value& page) { setBeActive(page.integer() == page_); });
    }
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    // Changes nothing in the cell itself; the highlight follows from the posted number, through
    // the observer set in onEnter().
    void onTap(float x, float y) override {
        if (isTouchInside(ui->m_touchNode, x, y))
            CCSafeNotificationCenter::postNotification(kResearchPageChosen, page_);
    }

    std::shared_ptr<HighTechPageCell_ui> ui;

private:
    int page_ = 0;
};
