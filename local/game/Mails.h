// Letters in the player's mailbox that the local game writes itself: what a fight, a journey or a ranking has brought.
#pragma once

#include <string>

#include "host/Value.h"

class LocalHost;

/// Says it at once, too.
void writeLetter(LocalHost& host, const std::string& title, const std::string& text);
/// Pays rewards out, and lists them in the letter.
void giveByLetter(LocalHost& host, const std::string& title, const Array& rewards);
/// Rewards as lines of their names and counts.
std::string namesOf(const Array& rewards);
