// The host's bag: what the player holds, with a button to use it.
#pragma once

class LocalHost;

void openBag(LocalHost& host);
