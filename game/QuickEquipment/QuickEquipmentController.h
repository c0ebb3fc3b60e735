// Numbered presets of equipment, talents, skills and title.
#pragma once

#include "CommonLib/Controller.h"

class QuickEquipmentController : public Controller<QuickEquipmentController> {};
