// Configuration groups and feature switches. Single fields: `fieldOf` (`host/CommonConfig.h`).
#pragma once

#include <string>
#include <string_view>

#include "host/Value.h"

/// A whole configuration group: rows by their ids, each with its fields as texts. Empty when there is no such group.
/// Nothing is kept here: whoever reads a group often keeps it.
Dictionary getGroupByKey(std::string_view group);

/// The column that holds a field's current values.
std::string getNewColName(std::string_view field);

/// Whether a feature is switched on. While the login data stands, each switch is asked of the host once.
bool isFunOpenByKey(std::string_view name);
/// The same, but the first answer that the login data brings holds for as long as the program runs.
bool firstFunOpenByKey(std::string_view name);
/// Who knows whether the login data stands says so: `const LoginDataOwner owner([] { return ...; });`
struct LoginDataOwner {
    explicit LoginDataOwner(bool (*stands)());
};
/// Forgets the answers, as the next login data may bring others.
void functionOpenKeyInit();
