// The works that are under way, and the host's list of the items that hurry one.
#pragma once

#include <functional>
#include <string>

#include "engine/Node.h"
#include "host/Value.h"

class LocalHost;

/// The id of the building where a work is done; 0 for one without.
int placeOfWork(const Dictionary& queue);
/// All works that are under way: the player chooses which one an item hurries.
void listWorks(LocalHost& host, const std::string& item);

/// `use` gets the item's id.
NodePtr listSpeedUps(LocalHost& host, std::function<void(const std::string& item)> use);
/// For a queue; the list closes when the work is done.
NodePtr listSpeedUps(LocalHost& host, int qid);
