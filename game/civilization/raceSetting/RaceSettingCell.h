// What a civilization offers: a picture, a name, and words on a ground of its style.
#pragma once

#include <memory>
#include <string>

#include "RaceSettingCell_ui.h"
#include "engine/Node.h"

struct RaceFeature {
    // Text ids, and a picture without its ".png".
    std::string name;
    std::string desc;
    std::string special;
    std::string icon;
    int type = 0;
};

class RaceSettingCell : public Layer {
public:
    static constexpr Size kUsualSize{400, 600};

    static std::shared_ptr<RaceSettingCell> create();
    void refreshCell(const RaceFeature& feature) const;
    /// Long words need a higher row.
    static Size sizeOf(const RaceFeature& feature);

    std::shared_ptr<RaceSettingCell_ui> ui;

private:
    /// The ground of a text that needs no more room.
    Size usualBox_;
};
