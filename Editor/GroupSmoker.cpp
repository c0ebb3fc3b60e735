/*
 * Registers a layout's grouped nodes in the binding's groupDict and later switches between the
 * groups. The add functions store a node with its groups and the data of its effect, but create no
 * effect yet. startGroup then goes over the dictionary, shows or hides the nodes and starts the
 * effects of those that match. The status flag of a member remembers its first start, so that a
 * looping particle or a skeleton is not made twice.
 */
#include "Editor/GroupSmoker.h"

#include <set>

#include "Editor/CustomUtility.h"
#include "Editor/ScreenBinding.h"
#include "engine/Log.h"

namespace {

GroupMember memberOf(GroupMember::Type type, const NodePtr& node, std::vector<std::string> groups) {
    GroupMember member;
    member.type = type;
    member.node = node;
    member.group = std::move(groups);
    return member;
}

/// Members go by their name; a node without one has a place of its own. The binding keeps no copy of the text: a name
/// lives with its node, the others stay here.
std::string_view keyOf(const ScreenBinding& ui, const Node& node) {
    // The set is never destroyed, and inserting does not move the strings already in it, so the
    // views handed out stay valid until the program ends.
    static auto& places = *new std::set<std::string>;
    if (!node.getName().empty()) return node.getName();
    // With two members registered, a nameless node becomes "#2".
    return *places.insert("#" + std::to_string(ui.groupDict.size())).first;
}

}  // namespace

void GroupSmoker::addGroupParticle(ScreenBinding& ui, const NodePtr& node, Groups groups, std::string particleName,
                                   bool isLoop) {
    GroupMember member = memberOf(GroupMember::Type::Particle, node, std::move(groups));
    member.name = std::move(particleName);
    member.loop = isLoop;
    ui.groupDict[keyOf(ui, *node)] = std::move(member);
}

void GroupSmoker::addGroupSpine(ScreenBinding& ui, const NodePtr& node, Groups groups, std::string altas,
                                std::string json, std::string animation) {
    GroupMember member = memberOf(GroupMember::Type::Spine, node, std::move(groups));
    member.altas = std::move(altas);
    member.json = std::move(json);
    member.animation = std::move(animation);
    ui.groupDict[keyOf(ui, *node)] = std::move(member);
}

void GroupSmoker::addGroupNode(ScreenBinding& ui, const NodePtr& node, Groups groups) {
    ui.groupDict[keyOf(ui, *node)] = memberOf(GroupMember::Type::Node, node, std::move(groups));
}

void GroupSmoker::startGroup(ScreenBinding& ui, std::string_view groupId) {
    for (auto& [name, member] : ui.groupDict) {
        for (const std::string& group : member.group) {
            // A member of "a" and "b" started with "b" is hidden at "a" and shown at "b". The
            // break then keeps a later group from hiding it again. A member without groups is left
            // as it is.
            const bool wanted = group == groupId;
            member.node->setVisible(wanted);
            if (!wanted) continue;
            if (member.type == GroupMember::Type::Particle) startParticle(member);
            if (member.type == GroupMember::Type::Spine) startSpine(member);
            break;
        }
    }
}

void GroupSmoker::startParticle(GroupMember& member) {
    logging::line("GroupSmoker:startParticle");
    if (member.status && member.loop) return;
    member.status = true;
    CustomUtility::createParticleByTable(member);
}

void GroupSmoker::startSpine(GroupMember& member) {
    logging::line("GroupSmoker:startSpine");
    // The running one goes on: a second skeleton in the same place would only cover it.
    if (member.status) return;
    member.status = true;
    CustomUtility::createSpine(*member.node, member.json, member.altas, member.animation);
}
