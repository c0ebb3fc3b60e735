// Another player than the sample's, with data of his own: what the one before him left behind shows beside it.
#pragma once

/// The running game ends, and he logs in on the same device.
void logInAsNextPlayer();
/// From now on whoever logs in is he; for a client that never saw anybody else.
void expectNextPlayer();
