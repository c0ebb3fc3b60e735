/*
 * Puts a row's text into the label of its cell.
 */
#include "game/sample/SampleSubCell.h"

void SampleSubCell::refreshCell(const SampleRow& info) { ui->m_pLabelTTF2->setString(info.seq); }
