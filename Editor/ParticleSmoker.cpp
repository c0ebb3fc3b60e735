/*
 * Registers particle nodes in the binding's particleDict and shows them by group, making an effect
 * at the first start and, unless it loops, again at later ones.
 */
#include "Editor/ParticleSmoker.h"

#include "Editor/CustomUtility.h"
#include "Editor/ScreenBinding.h"

void ParticleSmoker::addParticle(ScreenBinding& ui, const NodePtr& node, std::string particleName,
                                 GroupSmoker::Groups groups, bool isLoop) {
    // The entry is reset first, so adding the same name again forgets that it had started.
    GroupMember& member = ui.particleDict[node->getName()] = {};
    member.type = GroupMember::Type::Particle;
    member.node = node;
    member.name = std::move(particleName);
    member.group = std::move(groups);
    member.loop = isLoop;
}

void ParticleSmoker::startGroup(ScreenBinding& ui, std::string_view groupId) {
    for (auto& [name, member] : ui.particleDict) {
        for (const std::string& group : member.group) {
            if (group.empty() && member.status) break;
            const bool wanted = group == groupId;
            member.node->setVisible(wanted);
            if (!wanted) continue;
            // exchange returns the earlier status, so a looping particle passes only the first
            // time.
            if (!std::exchange(member.status, true) || !member.loop) emitParticle(member);
            break;
        }
    }
}

void ParticleSmoker::emitParticle(const GroupMember& member) { CustomUtility::createParticleByTable(member); }
