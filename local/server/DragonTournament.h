// The dragon world cup: its season, and what the game server answers about it.
#pragma once

class LocalHost;

void addDragonTournament(LocalHost& host);
