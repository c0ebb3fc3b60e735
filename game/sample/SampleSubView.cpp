/*
 * Builds a dialog with a list of ten numbered rows and registers it as a screen.
 */
#include "game/sample/SampleSubView.h"

#include "CommonLib/Screens.h"
#include "SampleSubView_ui.h"
#include "game/sample/SampleSubCell.h"

std::shared_ptr<SampleSubView> SampleSubView::create() {
    auto view = std::make_shared<SampleSubView>();
    // The list below is reached through ui, so a failed layout ends here.
    if (!SampleSubView_ui::create(*view)) return nullptr;
    std::vector<SampleRow> rows;
    // The texts run from "1" to "10".
    for (int seq = 1; seq <= 10; ++seq) rows.push_back({std::to_string(seq)});
    view->ui->setTableViewDataSource<SampleSubCell>(view->ui->m_pTableView6, std::move(rows));
    return view;
}

static const ScreenRows screens{
    {"SampleSubView",
     creates<&SampleSubView::create>,
     {},
     Shown::Dialog,
     "m_closeBtn, onControlButton7, onControlButton8: buttons to look at"},
};
