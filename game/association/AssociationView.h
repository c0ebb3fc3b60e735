// Binds the account to a phone number or an e-mail address: a code goes there, and the player types it. What is bound
// already is shown in part, and stays.
#pragma once

#include <functional>

#include "game/association/AssociationManager.h"

/// `closed` runs when it leaves.
void openAssociationView(BoundTo kind, std::function<void()> closed);
