// The warning that the account is in use on another device.
#pragma once

#include "host/Value.h"

/// `push` names the account that is in use by "effectUid" and "effectUserName".
void getPushEffectUser(const Dictionary& push);
