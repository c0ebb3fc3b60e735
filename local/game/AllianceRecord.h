// An alliance as the host keeps it. What the server has not told is empty.
#pragma once

#include "local/LocalObject.h"

class AllianceRecord : public LocalObject {
public:
    AllianceRecord() : LocalObject("AllianceInfo") {
        offer("updateAllianceInfo", [this](const Dictionary& record) {
            for (const auto& [name, value] : record) data.set(name, value);
        });
        offer("getAllianceIcon", [this] {
            return data.has("getAllianceIcon") ? data.text("getAllianceIcon") : data.text("icon") + ".png";
        });
        offer("getSelfAllianceNum",
              [this] { return data[data.has("getSelfAllianceNum") ? "getSelfAllianceNum" : "maxNum"]; });
    }
    Value getProperty(std::string_view name) override { return data[name]; }
};
