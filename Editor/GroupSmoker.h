// Members of a layout that are shown and started together.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

class ScreenBinding;

/// One member, the groups it belongs to, and the effect that starts with them.
struct GroupMember {
    enum class Type : std::uint8_t { Node, Particle, Spine };

    Type type = Type::Node;
    NodePtr node;
    std::vector<std::string> group;
    std::string name;   ///< of the particle effect
    std::string altas;  ///< the skeleton's atlas file
    std::string json;
    std::string animation;
    bool loop = false;
    bool status = false;  ///< started before
};

struct GroupSmoker {
    using Groups = std::vector<std::string>;

    static void addGroupParticle(ScreenBinding& ui, const NodePtr& node, Groups groups, std::string particleName,
                                 bool isLoop);
    static void addGroupSpine(ScreenBinding& ui, const NodePtr& node, Groups groups, std::string altas,
                              std::string json, std::string animation);
    static void addGroupNode(ScreenBinding& ui, const NodePtr& node, Groups groups);

    /// Shows the members of that group, starts their effects and hides everybody else.
    static void startGroup(ScreenBinding& ui, std::string_view groupId = {});
    /// A looping particle is made once; another one plays again at each start.
    static void startParticle(GroupMember& member);
    static void startSpine(GroupMember& member);
};
