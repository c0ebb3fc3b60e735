// The host's march screen: the troops that leave, and the heroes who ride with them.
#pragma once

class LocalHost;

void openMarchScreen(LocalHost& host, int toIndex);
