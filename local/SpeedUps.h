// The host's list of the items that hurry a work.
#pragma once

#include "engine/Node.h"

class LocalHost;

NodePtr listSpeedUps(LocalHost& host, int qid);
