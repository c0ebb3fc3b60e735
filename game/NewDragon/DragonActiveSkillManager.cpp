#include "game/NewDragon/DragonActiveSkillManager.h"

#include "CommonLib/Tables.h"

void DragonActiveSkillManager::initData(const Dictionary& login) {
    const Dictionary dragon = login.dictionary("dataConfig").dictionary("dragon");
    if (!dragon.has("k3")) return;
    itemExperience_.clear();
    for (const std::string& entry : splitString(dragon.text("k3"), "|")) {
        const auto fields = splitString(entry, ";");
        if (fields.size() == 3) itemExperience_[Value(fields[1]).integer()] = Value(fields[2]).number();
    }
}
