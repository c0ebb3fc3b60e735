// What the city's statuses look like.
#pragma once

#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/ItemId.h"

class StatusController : public Controller<StatusController> {
public:
    /// Frame of a status's picture; empty for an unknown one.
    std::string getStatusIcon(const ItemId& status) const;
    /// Its place in the row of pictures, and whether it stands there at all: 0 for no.
    int getStatusShowPos(const ItemId& status) const;
    int getStatusShowType(const ItemId& status) const;
    int getStatusType(const ItemId& status) const;
    /// In seconds; nothing while it doesn't run.
    std::optional<double> getStatusEndTime(const ItemId& status) const;
};
