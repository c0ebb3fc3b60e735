// The heroes as the server tells them, once at the login.
#pragma once

namespace heroRoster {

void ask();
/// The server was asked and has not told them.
bool isMissing();

}  // namespace heroRoster
