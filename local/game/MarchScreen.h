// The host's march screen: the troops that leave, and the heroes who ride with them.
#pragma once

class LocalHost;

/// `most` soldiers can go there; 0 sets no limit.
void openMarchScreen(LocalHost& host, int toIndex, int most = 0);
