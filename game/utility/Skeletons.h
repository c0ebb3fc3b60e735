// Skeleton animations, among the game's own files and among the art that the host downloads.
#pragma once

#include <memory>
#include <string>

#include "engine/Effects.h"

/// Plays an animation, over and over unless told otherwise; nothing while one of its two files is missing.
std::shared_ptr<SkeletonAnimation> createSkeleton(const std::string& dataFile, const std::string& atlasFile,
                                                  const std::string& animation = "animation", bool loops = true);
std::shared_ptr<SkeletonAnimation> createDownloadedSkeleton(const std::string& dataFile, const std::string& atlasFile,
                                                            const std::string& animation, bool loops = true);
