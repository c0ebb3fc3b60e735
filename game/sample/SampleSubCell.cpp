#include "game/sample/SampleSubCell.h"

#include "SampleSubCell_ui.h"

std::shared_ptr<SampleSubCell> SampleSubCell::create(int) {
    auto cell = std::make_shared<SampleSubCell>();
    return SampleSubCell_ui::create(*cell) ? cell : nullptr;
}

void SampleSubCell::refreshCell(const SampleRow& info, int) { ui->m_pLabelTTF2->setString(info.seq); }
