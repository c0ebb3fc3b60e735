// An active skill in the panel: its picture, its time, and the button that uses it or leads to where it is learned.
#pragma once

#include <functional>
#include <string>

#include "ActiveSkillCell_ui.h"
#include "engine/FollowsDrags.h"
#include "engine/ScrollView.h"

class ActiveSkillCell : public TableViewCell, public FollowsDrags {
public:
    /// Hears of the skill that a finger rests on; nothing once it has left.
    using Pointed = std::function<void(const ActiveSkillCell*)>;
    static std::shared_ptr<ActiveSkillCell> create(Pointed pointed);

    void setData(const std::string& skillId);
    const std::string& id() const { return id_; }
    const Node* picNode() const { return ui->m_picNode; }

    void onEnter() override;
    void onExit() override { leave(); }
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { leave(); }
    void onTouchCancelled(float, float) override { leave(); }
    void onGreenButtonClick();
    void onYellowButtonClick();

    std::shared_ptr<ActiveSkillCell_ui> ui;

private:
    void tick();
    void leave();
    void showDragon();

    std::string id_;
    Pointed pointed_;
    bool isPressed_ = false;
    float startY_ = 0;
};
