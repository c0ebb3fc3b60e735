// The targets of a player's first days.
#pragma once

#include "CommonLib/Controller.h"

class NDaysQuestController : public Controller<NDaysQuestController> {};
