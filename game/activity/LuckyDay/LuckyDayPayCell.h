// The packs that make a day lucky, on the page of the lucky day; once one is bought, what it gives.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/controller/GiftPack.h"

class LuckyDayPayCell : public Node {
public:
    /// Nothing when there is neither an offer nor a running effect.
    static std::shared_ptr<LuckyDayPayCell> create();

    void onEnter() override;

private:
    /// False when there is nothing to show.
    bool initView();
    void showPacks(const GiftPacks& packs);
    bool showEffect();
    static void buy(const std::string& packId);

    /// Ids of the packs that it shows.
    std::vector<std::string> goldItemList;
};
