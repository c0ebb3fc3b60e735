// A row of the sample list.
#pragma once

#include "SampleSubCell_ui.h"
#include "engine/Node.h"

struct SampleRow {
    std::string seq;
};

class SampleSubCell : public Layer {
public:
    void refreshCell(const SampleRow& info);

    std::shared_ptr<SampleSubCell_ui> ui;
};
