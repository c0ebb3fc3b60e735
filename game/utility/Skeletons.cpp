/*
 * Checks that both files exist before a skeleton is created, then starts the animation on track 0.
 * Callers have to expect null, also when the created object isn't a SkeletonAnimation.
 */
#include "game/utility/Skeletons.h"

#include "engine/Files.h"
#include "host/ZKSkeletonAnimation.h"

std::shared_ptr<SkeletonAnimation> createSkeleton(const std::string& dataFile, const std::string& atlasFile,
                                                  const std::string& animation, bool loops) {
    const auto isThere = [](const std::string& file) {
        // A path with a leading slash is checked as it stands, any other below the art folder. The
        // downloaded variant passes its full folder, so it relies on the first case.
        return files::exists(file.starts_with('/') ? file : files::dataPath() + "/art/" + file);
    };
    if (!isThere(dataFile) || !isThere(atlasFile)) return nullptr;
    auto skeleton = std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(dataFile, atlasFile));
    if (skeleton) skeleton->setAnimation(0, animation, loops);
    return skeleton;
}

std::shared_ptr<SkeletonAnimation> createDownloadedSkeleton(const std::string& dataFile, const std::string& atlasFile,
                                                            const std::string& animation, bool loops) {
    const std::string folder = files::writablePath() + "/dresource/";
    return createSkeleton(folder + dataFile, folder + atlasFile, animation, loops);
}
