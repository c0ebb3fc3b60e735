// The heroes as the server tells them, once at the login; whoever needs them asks again when that answer was refused or lost.
#pragma once

namespace heroRoster {

void ask();
/// The server was asked and has not told them.
bool isMissing();

}  // namespace heroRoster
