// When the day's counts begin anew.
#pragma once

namespace GlobalData {

/// The next reset. The server tells it at the login only, and the game may run for days.
double endOfDay();

}  // namespace GlobalData
