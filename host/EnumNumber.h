// Reads the numbers that are shared with the host and the server, which may come as names.
#pragma once

class Value;

/// The number of a member, from the number or from the member's name; -1 for neither. `get<ServerType>(...)` and other
/// typed reading of host objects use it.
int enumNumber(const Value& value);
