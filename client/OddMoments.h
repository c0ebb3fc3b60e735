// Odd moments: every session is played, and at each press two courses of events are compared that must come to the same.
#pragma once

#include <string>

/// Of one property ("covered", "reopened", "refused", "dayend"), or of "all". The screens count where one was covered, and
/// those of the others are compared, too, for who asks for one by its name. `only` chooses sessions by a part of their path.
/// Each finding comes with the shortest session that shows it. False when there was any.
bool runOddMoments(const std::string& property, const std::string& only);
