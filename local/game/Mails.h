// Letters in the player's mailbox that the local game writes itself: what a fight, a journey or a ranking has brought.
#pragma once

#include <string>

#include "host/Value.h"

class LocalHost;

/// Says it at once, too. The report of a fight names the lord ("uid", "name"), who can be given a nickname from there.
void writeLetter(LocalHost& host, const std::string& title, const std::string& text, const Dictionary& lord = {});
/// Pays rewards out, and lists them in the letter.
void giveByLetter(LocalHost& host, const std::string& title, const Array& rewards);
/// Rewards as lines of their names and counts.
std::string namesOf(const Array& rewards);
