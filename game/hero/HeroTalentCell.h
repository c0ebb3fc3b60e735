// A talent in a hero's tree: grey until it can be learned, glowing when it is a skill to use. A tap opens it.
#pragma once

#include "HeroTalentCellLua_ui.h"
#include "engine/Node.h"
#include "game/hero/HeroTalents.h"

class HeroTalentCell : public Layer {
public:
    static std::shared_ptr<HeroTalentCell> create(const std::string& skillId, const TalentTree& tree);

    void refreshData();
    /// It has just become learnable.
    void burst();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<HeroTalentCellLua_ui> ui;

private:
    std::string skillId_;
    TalentTree tree_;
};

/// What a tree's talents are framed with, by its tab.
const char* heroTalentFrame(int tab);
/// A talent's picture, fitted into its frame and put into `holder`.
void showTalentPicture(Node& holder, const std::string& skillId, bool isGray);
