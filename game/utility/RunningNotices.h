// Notices that run through a band, one behind the other, over and over.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"

/// They take the place of those that ran there before. The band should clip what is in it. Each further time they begin
/// `againFrom` points behind the place where they first began.
void runNotices(Node& band, const std::vector<std::string>& notices, float againFrom = 0);
