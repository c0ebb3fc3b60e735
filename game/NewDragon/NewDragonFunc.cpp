#include "game/NewDragon/NewDragonFunc.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "host/CommonConfig.h"

NodePtr getDragonTexture(const std::string& baseId, const std::string& actionName, float width) {
    const auto field = [&](const char* name, const char* fallback) {
        const std::string value = CCCommonUtilsForLua::getPropById(baseId, name);
        return value.empty() ? std::string(fallback) : value;
    };
    if (field("resource_type", "") != "1") {
        const auto model = ModelNode::create(field("model", "neichenglong"));
        if (model) model->playAction(actionName, true);
        return model;
    }
    // The art is drawn 600 points wide.
    constexpr float kArtWidth = 600;
    const auto name = files::safeName(field("spine_name", "dragon_mufu"));
    if (!name) return nullptr;
    const std::string path = files::writablePath() + "/dresource/" + *name;
    if (!files::exists(path + ".json") || !files::exists(path + ".atlas")) return nullptr;
    const auto skeleton = SkeletonAnimation::create(path + ".json", path + ".atlas");
    if (!skeleton) return nullptr;
    skeleton->setAnimation(0, "animation", true);
    skeleton->setScale(width / kArtWidth);
    return skeleton;
}
