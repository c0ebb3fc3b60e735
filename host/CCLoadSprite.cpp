/*
 * Passes requests for sprites, frames and sheets on to the host object CCLoadSprite. Sprites come
 * back from the host ready made, whereas loadResource only asks it whether a frame is there and
 * takes the frame from the engine's cache. Nothing is kept here between calls.
 */
#include "host/CCLoadSprite.h"

#include "engine/Sprite.h"
#include "host/HostObject.h"

namespace {

HostRef host() { return HostRef::named("CCLoadSprite"); }

}  // namespace

std::shared_ptr<Sprite> CCLoadSprite::createSprite(std::string_view name) {
    return host().call<std::shared_ptr<Sprite>>("createSprite", name);
}

std::shared_ptr<Sprite> CCLoadSprite::createSprite(std::string_view name, CCLoadSpriteType type) {
    return host().call<std::shared_ptr<Sprite>>("createSprite", name, type);
}

std::shared_ptr<Scale9Sprite> CCLoadSprite::createScale9Sprite(std::string_view name) {
    return host().call<std::shared_ptr<Scale9Sprite>>("createScale9Sprite", name);
}

// The host has to be asked before the cache: its answer is merely tested, and without one the
// cache isn't consulted at all.
SpriteFramePtr CCLoadSprite::loadResource(std::string_view name) {
    // The host answers nothing for a frame that it lacks; the frame itself is the engine's.
    return host().call("loadResource", name) ? SpriteFrameCache::getInstance().get(name) : nullptr;
}

// Tests the host's answer as loadResource does, but leaves the engine's cache alone.
bool CCLoadSprite::getSF(std::string_view name) { return static_cast<bool>(host().call("getSF", name)); }

void CCLoadSprite::doResourceByCommonIndex(int index, bool load, bool useCount) {
    host().call("doResourceByCommonIndex", index, load, useCount);
}
void CCLoadSprite::doResourceByGeneralIndex(int index, bool load) {
    host().call("doResourceByGeneralIndex", index, load);
}
void CCLoadSprite::doResourceByWorldIndex(int index, bool load) { host().call("doResourceByWorldIndex", index, load); }
void CCLoadSprite::doLoadResource(std::string_view path) { host().call("doLoadResource", path); }
bool CCLoadSprite::loadDynamicResourceByName(std::string_view name) {
    return host().call<bool>("loadDynamicResourceByName", name);
}
void CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType type) { host().call("loadDynamicResourceByType", type); }
