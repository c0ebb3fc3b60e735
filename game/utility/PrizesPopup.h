// A popup with lists of prizes under their titles, as configuration writes them: "ITEM;COUNT|ITEM;COUNT".
#pragma once

#include <string>
#include <vector>

#include "game/utility/PanelPopup.h"
#include "host/Value.h"

class ScrollView;

struct PrizeSection {
    std::string title;
    /// A field of the configuration.
    Value prizes;
};

/// Any release beside its panel closes it, also after the list was scrolled.
class PrizesPopup : public PanelPopup {
protected:
    /// The list stays empty when one of the fields is missing. `closing` is said below them all.
    void listPrizes(const Node* panel, ScrollView& list, const std::vector<PrizeSection>& sections,
                    const std::string& closing = {});
};
