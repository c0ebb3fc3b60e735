// The skills that the player can use, whoever has them: his lord, his dragons or his heroes.
#pragma once

#include <string>
#include <vector>

#include "game/skill/SkillType.h"

namespace activeSkills {

enum class State : std::uint8_t { Unknown, NotLearned, Ready, Active, Resting };

struct Status {
    State state = State::Unknown;
    /// Until the effect or the rest is over.
    double seconds = 0;
    /// Switched on, and to be ended by the same button.
    bool isOn = false;
    /// Until it can be used again, also while its effect runs. Below 0 for a lord's skill whose rest is over.
    double rest = 0;
    /// Switched on, with nothing left of an earlier use.
    bool isLasting() const { return state == State::Ready && isOn && rest == 0; }
};
Status statusOf(const std::string& skillId);
/// How a learned skill stands at `now`: its effect runs, it rests, or it is ready.
Status running(double effectEnd, double restEnd, double now);
inline bool isObtained(const std::string& skillId) { return statusOf(skillId).state > State::NotLearned; }

std::string nameOf(const std::string& skillId);
std::string descriptionOf(const std::string& skillId);
/// Its frame, or one that stands in for it.
std::string pictureOf(const std::string& skillId);

/// The lord's in their order, then the dragons' and the heroes'; what the player has comes first.
std::vector<std::string> all();
/// Rows of the lord's active skills by their order.
std::vector<std::string> ofLord();

/// What the owner of the dragons' or the heroes' skills answers for them, beside his code:
/// `const activeSkills::Source source({SkillOwner::Hero, ...});`
struct Owner {
    SkillOwner owner;
    /// Those that the player can see.
    std::vector<std::string> (*ids)();
    Status (*statusOf)(const std::string& skillId);
    std::string (*descriptionOf)(const std::string& skillId);
    /// False when nothing was ordered.
    bool (*use)(const std::string& skillId);
    /// Leads to where it is learned.
    void (*learn)(const std::string& skillId);
};
struct Source {
    explicit Source(const Owner& owner);
};
/// Nothing for the lord's skills, which are this feature's own, and for nobody's.
const Owner* ownerOf(const std::string& skillId);

}  // namespace activeSkills
