// The host's bags: what the player holds, with a button to use it, and the shop on the other page.
#pragma once

class LocalHost;

void openBag(LocalHost& host);
/// Only what dragons come from, like and need.
void openDragonBag(LocalHost& host);
void openShop(LocalHost& host);
/// The bag, with the way to the shop on top.
void openStore(LocalHost& host);
