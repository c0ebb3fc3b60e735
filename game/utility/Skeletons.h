// Skeleton animations among the art that the host downloads.
#pragma once

#include <string_view>

#include "engine/Node.h"

/// Loops an animation; nothing while one of its two files is missing.
NodePtr createDownloadedSkeleton(std::string_view dataFile, std::string_view atlasFile, std::string_view animation);
