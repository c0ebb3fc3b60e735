// What the castle brings in, by `WorldResourceType`.
#pragma once

/// The castle level that brings a resource; 0 for one that is always there.
int incomeUnlockLevel(int resource);
bool isIncomeLocked(int resource);
/// In an hour, before the troops eat.
double cityIncome(int resource);
