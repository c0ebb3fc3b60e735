// For branches that were begun before this header was split: include the theme that you need instead.
#pragma once

#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
