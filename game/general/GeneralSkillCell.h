// A talent of the tree: its picture, its level, and the effects when it opens or gives its points back.
#pragma once

#include "Generaltianfu_01_Lua_ui.h"
#include "engine/Node.h"
#include "host/GeneralManager.h"

class GeneralSkillCell : public Layer {
public:
    /// `effects` is the layer that the balls fly in. The requirement form is grey and tells the level that is asked for.
    static std::shared_ptr<GeneralSkillCell> create(const GeneralSkillInfo& info, const LordInfo& lord, Node* effects,
                                                    bool isRequire, int page);

    /// It can be learned now.
    void showUnLockEffect(float delay);
    const GeneralSkillInfo& info() const { return m_info; }

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    /// The finger may slide sideways, as the tree scrolls up and down.
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<Generaltianfu_01_Lua_ui> ui;

private:
    void showLook();
    void showLevel();
    void returnPoints();

    GeneralSkillInfo m_info;
    LordInfo m_ginfo;
    std::weak_ptr<Node> effects_;
    bool m_isRequire = false;
    int page_ = 0;
};

/// What a tree paints its talents with.
std::string_view talentFrame(std::string_view ability);
/// The item that a skill can be used with, over its background; nothing for a skill without one. It keeps its own size, or
/// is fitted to a talent's badge.
NodePtr createTalentItem(std::string_view skillId, bool isBadge);
