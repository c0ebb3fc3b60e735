#include "game/utility/Skeletons.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "host/ZKSkeletonAnimation.h"

NodePtr createDownloadedSkeleton(std::string_view dataFile, std::string_view atlasFile, std::string_view animation,
                                 bool loops) {
    const std::string folder = files::writablePath() + "/dresource/";
    const std::string data = folder + std::string(dataFile), atlas = folder + std::string(atlasFile);
    if (!files::exists(data) || !files::exists(atlas)) return nullptr;
    const auto skeleton = std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(data, atlas));
    if (skeleton) skeleton->setAnimation(0, std::string(animation), loops);
    return skeleton;
}
