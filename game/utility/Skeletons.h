// Skeleton animations among the art that the host downloads.
#pragma once

#include <string_view>

#include "engine/Node.h"

/// Plays an animation, over and over unless told otherwise; nothing while one of its two files is missing.
NodePtr createDownloadedSkeleton(std::string_view dataFile, std::string_view atlasFile, std::string_view animation,
                                 bool loops = true);
