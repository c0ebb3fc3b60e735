// Lucky days that features ask about.
#pragma once

/// Advanced research is cheaper, and some of that time is left.
bool isInHighTechLuckyDay();
