// What the layouts' runtime needs of the host: sheets, texts, screens and effects.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Node.h"

class ScreenBinding;
struct GroupMember;

class CustomUtility {
public:
    /// Loads or releases a numbered bundle of sheets.
    static void DoRes(int index, bool isLoad, bool isUseCount = false);
    static std::string GetLang(std::string_view dialogId);
    /// A marquee runs to the right in languages that are written so. Other nodes, and nothing, are left alone.
    static void FitMarqueeStyle(Node* marquee);

    static void OpenUiInWindow(const NodePtr& view);
    static void OpenUiInScreen(const NodePtr& view);
    /// Closes the screen that the binding belongs to.
    static void CloseUi(const ScreenBinding& ui);

    /// Adds the effect to `parentNode`. One that doesn't loop removes itself when it has finished.
    static NodePtr createParticle(Node& parentNode, std::string_view ptName, bool isLoop = true);
    /// Adds the skeleton to `parentNode` and loops its animation, if one is named.
    static NodePtr createSpine(Node& parentNode, std::string_view json, std::string_view atlas,
                               std::string_view animation = {});
    static NodePtr createParticleByTable(const GroupMember& member);
    /// It stands still until somebody sets an animation.
    static NodePtr createSpineByTable(const GroupMember& member);
};
