/*
 * Lays out one mail section by stacking rows below its heading. height_ runs downwards from 0 and
 * serves both to place the next row and to work out the total height.
 */
#include "game/Mail/MailCommonBg.h"

#include "engine/Label.h"

std::shared_ptr<MailCommonBg> MailCommonBg::create(const std::string& title, const std::string& leftCaption,
                                                   const std::string& rightCaption) {
    auto section = std::make_shared<MailCommonBg>();
    if (!MailCommonBg_ui::create(*section)) return nullptr;
    section->ui->m_title->setString(title);
    section->ui->m_title1->setString(leftCaption);
    section->ui->m_title2->setString(rightCaption);
    return section;
}

void MailCommonBg::appendChild(const NodePtr& row, float height) {
    if (!row) return;
    ui->m_bg->addChild(row);
    // Lowered before placing, because a row extends upwards from its position: two rows of 50 land
    // at -50 and -100.
    height_ -= height;
    row->setPosition(0, height_);
}

// height_ is never above 0 with positive rows, so subtracting it adds their height to the
// heading's.
float MailCommonBg::getTotalHeight() const { return ui->m_titleNode->getContentSize().height - height_; }

void MailCommonBg::showBg() {
    ui->m_listBG->setContentSize({ui->m_titleNode->getContentSize().width, getTotalHeight()});
    ui->m_listBG->setVisible(true);
}
