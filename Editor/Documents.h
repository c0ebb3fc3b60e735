// Document controllers: what a layout that names one hands over to whoever registered that name.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/AnimationManager.h"
#include "engine/Control.h"

struct DocumentController {
    /// Of the layout loaded last that names this controller.
    std::shared_ptr<AnimationManager> mAnimationManager;
    std::map<std::string, NodePtr, std::less<>> members;
    /// What the document's buttons and timelines call; put in before the layout is loaded.
    std::map<std::string, Control::Handler, std::less<>> functions;
};

/// By the names that layouts give. Loading a layout fills the entries that exist and never makes one.
extern std::map<std::string, DocumentController, std::less<>> ccb;
