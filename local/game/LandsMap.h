// The neutral lands as the host's map of the world shows them.
#pragma once

class LocalHost;

void openLandsMap(LocalHost& host);
