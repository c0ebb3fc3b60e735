/*
 * Shows groups as the cells of one table, each as high as its header and, while open, its rows.
 * The open state lives with the caller: a tap calls `toggle`, and `refresh` then has the table ask
 * `isOpen`, `rows` and `createRow` afresh. `heightOf` serves the table's sizes, the drawing of the
 * cells and the jump to a group, so that the three agree.
 */
#include "game/utility/FoldedList.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "FoldedListCell_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/TableViewExt.h"

namespace {

class FoldedListCell : public TableViewCell {
public:
    static std::shared_ptr<FoldedListCell> create(FoldedList& list) {
        auto cell = std::make_shared<FoldedListCell>();
        cell->list_ = &list;
        const FoldedList::Param& param = list.param();
        const auto ui = CCBReaderLoad<FoldedListCell_ui>(*cell, 0, Size{param.size.width, param.headerHeight});
        if (!ui) return nullptr;
        ui->addTo(*cell);
        return cell;
    }

    // Positions count from the cell's foot: with a header of 78 and three rows of 50 the cell is
    // 228 high, the header stands at 150 and the rows at 100, 50 and 0.
    void show(int group, float height) {
        const FoldedList::Param& param = list_->param();
        group_ = group;
        setContentSize(param.size.width, height);
        const bool isOpen = param.isOpen(group);
        const float head = height - param.headerHeight;
        ui->m_headNode->setPositionY(head);
        ui->m_titleLabel->setString(param.title(group));
        // A cell that is filled again may still be turning its arrow for another group.
        ui->m_jiantouSpr->stopAllActions();
        ui->m_jiantouSpr->setRotation(isOpen ? kOpen : 0);
        ui->m_listNode->removeAllChildren();
        float y = head;
        for (int row = 0; isOpen && row < param.rows(group); ++row) {
            const NodePtr node = param.createRow(group, row);
            if (!node) continue;
            y -= param.rowHeight;
            node->setPosition(0, y);
            // The tag is the row's own number plus one, even when a row before it gave nothing;
            // `rowInView` looks for the same tag.
            ui->m_listNode->addChild(node, 0, row + 1);
        }
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_headNode, x, y); }
    bool isTap(const Touch& touch) const override {
        const auto& isTap = list_->param().isTap;
        return isTap ? isTap(touch, *ui->m_headNode) : TableViewCell::isTap(touch);
    }
    /// A finger that slid onto a row means the row.
    void onTap(float x, float y) override {
        constexpr float kTurn = 0.2f;
        for (const NodePtr& row : ui->m_listNode->getChildren()) {
            // The tap may rebuild the list, so the loop ends with it.
            if (row->onTouchBegan(x, y)) return row->onTap(x, y);
        }
        list_->param().toggle(group_);
        list_->refresh();
        // The refresh has already set the arrow to its new angle. It is put back to the other one,
        // 0 for 90 or 90 for 0, and turns from there.
        const float turned = ui->m_jiantouSpr->getRotation();
        ui->m_jiantouSpr->setRotation(kOpen - turned);
        ui->m_jiantouSpr->runAction(actions::rotateTo(kTurn, turned));
    }

    std::shared_ptr<FoldedListCell_ui> ui;

private:
    /// How far the arrow of an open group is turned: it points down.
    static constexpr float kOpen = 90;

    FoldedList* list_ = nullptr;
    int group_ = 0;
};

/// A list that is shorter than its view rests at its top.
void scrollTo(TableViewExt& list, float fromTop) {
    // With a smallest offset of -400, 150 from the top gives -250, and 500 stops at 0, the list's
    // end. A short list has a positive smallest offset, which wins over the 0.
    const float top = list.minContainerOffset().y;
    list.setContentOffset({0, std::max(top, std::min(top + fromTop, 0.0f))});
}

}  // namespace

std::shared_ptr<FoldedList> FoldedList::create(Param param) {
    auto list = std::make_shared<FoldedList>();
    // The table's functions hold a bare pointer, as the table is part of the list; a shared one
    // would keep the list alive through itself.
    FoldedList* self = list.get();
    list->setContentSize(param.size);
    list->param_ = std::move(param);
    TableViewExt::Param table;
    table.direction = Direction::Vertical;
    table.numFunc = [self] { return self->param_.groups(); };
    table.cellSizeFunc = [self](TableView&, int group) { return Size{self->param_.size.width, self->heightOf(group)}; };
    table.cells<FoldedListCell>([self](FoldedListCell& cell, int group) { cell.show(group, self->heightOf(group)); },
                                [self] { return FoldedListCell::create(*self); });
    list->list_ = TableViewExt::addTo(*list, std::move(table), "m_list");
    if (!list->list_) return nullptr;
    list->list_->reloadData();
    return list;
}

float FoldedList::heightOf(int group) const {
    return param_.headerHeight + (param_.isOpen(group) ? param_.rowHeight * static_cast<float>(param_.rows(group)) : 0);
}

void FoldedList::refresh() {
    // The distance from the top is kept, not the offset, because the smallest offset changes with
    // the height of the groups.
    const float fromTop = list_->getContentOffset().y - list_->minContainerOffset().y;
    list_->reloadData();
    scrollTo(*list_, fromTop);
}

Node* FoldedList::rowInView(int group, int row) const {
    const auto* cell = static_cast<FoldedListCell*>(list_->cellAtIndex(group));
    return cell ? cell->ui->m_listNode->getChildByTag(row + 1) : nullptr;
}

void FoldedList::tap(int group, Vec2 at) const {
    if (TableViewCell* cell = list_->cellAtIndex(group)) cell->onTap(at.x, at.y);
}

void FoldedList::showGroup(int group) {
    float above = 0;
    for (int before = 0; before < group; ++before) above += heightOf(before);
    scrollTo(*list_, above);
}
