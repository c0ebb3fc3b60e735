// What the merchant says on a day without a best offer.
#pragma once

#include "engine/Node.h"

class Label;
class ScrollView;

class MerchantTips : public Node {
public:
    /// Fills a panel, and says something else from time to time.
    static std::shared_ptr<MerchantTips> create(Size size);

private:
    void say(int tip);
    void sayOther();

    ScrollView* view_ = nullptr;
    Label* m_lblDialog = nullptr;
    /// Counted from 0.
    int m_lastIndex = 0;
};
