// Something that a civilization unlocks. Its words show while it is held.
#pragma once

#include <memory>
#include <string>

#include "RaceSettingIconCell_ui.h"
#include "engine/Node.h"

class RaceSettingIconCell : public Layer {
public:
    /// Text ids, and a picture without its ".png".
    static std::shared_ptr<RaceSettingIconCell> create(const std::string& name, const std::string& words,
                                                       const std::string& icon);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float, float) override { showWords(false); }
    void onTouchEnded(float, float) override { showWords(false); }
    void onTouchCancelled(float, float) override { showWords(false); }

    std::shared_ptr<RaceSettingIconCell_ui> ui;

private:
    void showWords(bool shown) const { ui->node_desc->setVisible(shown); }
};
