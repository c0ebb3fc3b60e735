// The two ways in which a page of the seven days' offers is shown. Both fill the size that they get.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "game/LiBao/SevenDayPay/SevenDayRecord.h"

class Label;

class SevenDayLook : public Node {
public:
    virtual void show(const SevenDayRecordPtr& record) = 0;
    /// The packs of a list wait for the next record.
    virtual void hideRows() {}
    /// Several times a second.
    virtual void newPageUpdate() {}
    /// A draw is under way: what is shown stays until it is over.
    virtual bool isBusy() const { return false; }
};

/// The page's packs in a list, below the boxes that they open.
std::shared_ptr<SevenDayLook> createSevenDayStages(int page, Size size);
/// The page's packs one by one, below the prizes of the lucky draw.
std::shared_ptr<SevenDayLook> createSevenDayDraw(int page, Size size);

// What both write the same way.
/// With the line that strikes it out.
void showOldPrice(const SevenDayStage& stage, Label& label, Node& line);
std::string priceOf(const SevenDayStage& stage);
/// When the next pack opens.
std::string waitText(const SevenDayRecord& record);
/// Gold has a picture of its own, and never a tip.
void showSevenDayContent(Node& icon, const RewardEntry& content, float size, bool hasTip);
