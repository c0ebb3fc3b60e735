#include "game/sample/SampleSubCell.h"

#include "SampleSubCell_ui.h"

void SampleSubCell::refreshCell(const SampleRow& info, int) { ui->m_pLabelTTF2->setString(info.seq); }
