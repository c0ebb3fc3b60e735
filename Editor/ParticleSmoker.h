// Particles of a layout that start together.
#pragma once

#include "Editor/GroupSmoker.h"

struct ParticleSmoker {
    /// `node` goes by its name.
    static void addParticle(ScreenBinding& ui, const NodePtr& node, std::string particleName,
                            GroupSmoker::Groups groups, bool isLoop);

    /// Shows the group's particles and hides others, but those of the group without a name stay once they have started.
    static void startGroup(ScreenBinding& ui, std::string_view groupId = {});
    static void emitParticle(const GroupMember& member);
};
