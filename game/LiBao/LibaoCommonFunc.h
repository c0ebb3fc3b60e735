// Moved: include game/utility/LibaoCommonFunc.h.
#pragma once

#include "game/utility/LibaoCommonFunc.h"
