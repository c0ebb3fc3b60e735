// The places on the world map that the lord's skills open.
#pragma once

class LocalHost;

/// Asks where a skill opens a new place to gather; `kind` is what the skill left to be placed.
void choosePlace(LocalHost& host, int kind);
