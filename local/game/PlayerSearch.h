// Other players as the game server knows them.
#pragma once

#include <string>

class LocalHost;

/// Somebody else bears this name, however it is written.
bool isPlayerNamed(LocalHost& host, const std::string& name);
