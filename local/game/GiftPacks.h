// The gift packs on sale.
#pragma once

#include <string>

#include "host/Value.h"

class LocalHost;

/// The host's own record of a pack; empty when there is none.
Dictionary packOf(LocalHost& host, const std::string& id);
