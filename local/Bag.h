// The host's bag: what the player holds, with a button to use it, and the shop on its other page.
#pragma once

class LocalHost;

void openBag(LocalHost& host);
void openShop(LocalHost& host);
