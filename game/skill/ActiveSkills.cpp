/*
 * Answers the same questions about any skill by its id: state, name, description, picture, and
 * which skills there are. The lord's skills are worked out here from SkillController and the
 * configuration. Other owners register through a Source, and statusOf and descriptionOf pass the
 * question on to the one that skillOwner names. running is the shared step that turns end times
 * into a state, and all joins the lists for the panel.
 */
#include "game/skill/ActiveSkills.h"

#include <algorithm>
#include <map>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/skill/SkillController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"

namespace {

using activeSkills::Owner;
using activeSkills::State;
using activeSkills::Status;

// Made at the first call, so a Source that is constructed during start-up can register whatever
// the order of the files.
std::map<SkillOwner, Owner>& owners() {
    static std::map<SkillOwner, Owner> owners;
    return owners;
}

Status statusOfLord(const std::string& id) {
    const LordInfo lord = SkillController::getGeneralInfo();
    if (!lord) return {};
    // Asked before the times, so an unlearned skill never shows as ready.
    if (!lord.hasLearned(id)) return {State::NotLearned};
    const SkillCDInfo times = GeneralManager::getSkillCDInfoById(id);
    const double now = getWorldTime(), rest = times.endTime();
    // The server tells no end of it: it is over with its rest.
    if (id == kCallToBattle && rest != 0 && rest < now && times.stat() != 0) times.setStat(0);
    // With no rest recorded, both ends are passed as 0, which gives Ready.
    Status status = activeSkills::running(rest != 0 ? times.effectEndTime() : 0, rest, now);
    // Replaces the clamped value with the plain difference, which is negative once the rest is
    // over: 90 at time 100 gives -10.
    if (rest != 0) status.rest = rest - now;
    status.isOn = isSwitched(id) && times.stat() == 1;
    return status;
}

}  // namespace

// The first registration for an owner stands; emplace ignores a second one.
activeSkills::Source::Source(const Owner& owner) { owners().emplace(owner.owner, owner); }

const Owner* activeSkills::ownerOf(const std::string& id) { return findIn(owners(), skillOwner(id)); }

// The effect goes before the rest. With ends at 130 and 400, time 100 gives Active with 30 seconds
// and a rest of 300, time 200 gives Resting with 200, and time 400 gives Ready with 0.
Status activeSkills::running(double effectEnd, double restEnd, double now) {
    const double rest = std::max(0.0, restEnd - now);
    if (effectEnd > now) return {State::Active, effectEnd - now, false, rest};
    return {rest > 0 ? State::Resting : State::Ready, rest, false, rest};
}

Status activeSkills::statusOf(const std::string& id) {
    if (skillOwner(id) == SkillOwner::Lord) return statusOfLord(id);
    const Owner* owner = ownerOf(id);
    // An owner that nobody registered yields the default status, not an error.
    return owner ? owner->statusOf(id) : Status();
}

std::string activeSkills::nameOf(const std::string& id) { return getLang(fieldOf(id, "name")); }

std::string activeSkills::descriptionOf(const std::string& id) {
    if (skillOwner(id) == SkillOwner::Lord) return skillDescription(id);
    const Owner* owner = ownerOf(id);
    return owner ? owner->descriptionOf(id) : std::string();
}

std::string activeSkills::pictureOf(const std::string& id) {
    const std::string frame = fieldOf(id, "icon") + ".png";
    return CCLoadSprite::getSF(frame) ? frame : "dragon_skill_1.png";
}

std::vector<std::string> activeSkills::ofLord() {
    std::vector<std::pair<double, std::string>> rows;
    for (const auto& [id, row] : getGroupByKey("sk").records()) {
        // Leaves out skills whose type is below World; the comparison depends on the order of
        // SkillType.
        if (tonumber(row["type"]) >= static_cast<int>(SkillType::World))
            rows.emplace_back(tonumber(row["activeskill_index"]), id);
    }
    // Rows with the same index keep the order of the table.
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& one, const auto& other) { return one.first < other.first; });
    std::vector<std::string> ids;
    for (auto& [index, id] : rows) ids.push_back(std::move(id));
    return ids;
}

std::vector<std::string> activeSkills::all() {
    std::vector<std::string> ids = ofLord();
    for (const SkillOwner owner : {SkillOwner::Dragon, SkillOwner::Hero}) {
        const auto* source = findIn(owners(), owner);
        if (!source) continue;
        const std::vector<std::string> more = source->ids();
        ids.insert(ids.end(), more.begin(), more.end());
    }
    // Obtained skills move to the front, and both halves keep the order of lord, dragon, hero.
    std::stable_partition(ids.begin(), ids.end(), isObtained);
    return ids;
}
