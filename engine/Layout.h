// Builds nodes from layout files (data/layouts/). A file is read once; every later load only makes its nodes.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/LayoutSchema.h"
#include "engine/Node.h"

class AnimationManager;

/// What one load gave. Without a root there is no such layout, or it is broken: the log says what and where.
struct LoadedLayout {
    NodePtr root;
    const layout::Document* document = nullptr;
    std::vector<NodePtr> nodes;  ///< by the document's elements
    /// By the document's scopes: the layout itself first, then its sub-layouts. None for a sub-layout without timelines.
    std::vector<std::shared_ptr<AnimationManager>> animations;

    explicit operator bool() const { return root != nullptr; }
    Node& node(std::int32_t element) const { return *nodes[static_cast<std::size_t>(element)]; }
};

/// The layout of that name; a folder before it and an ending after it don't count.
const layout::Document* findLayout(std::string_view name);
/// Lays the layout out against `area`, the window unless given.
LoadedLayout loadLayout(std::string_view name, std::optional<Size> area = {});
/// Reads the files again when they are next used. Nodes that were made before stay as they are.
void forgetLayouts();
