// The host's list of the items that hurry a work.
#pragma once

#include <functional>
#include <string>

#include "engine/Node.h"

class LocalHost;

/// `use` gets the item's id.
NodePtr listSpeedUps(LocalHost& host, std::function<void(const std::string& item)> use);
/// For a queue; the list closes when the work is done.
NodePtr listSpeedUps(LocalHost& host, int qid);
