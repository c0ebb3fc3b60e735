// The rows of the travelling merchant's screen: an offer in the plain list, and a kind of goods in the hot store.
#pragma once

#include <memory>
#include <vector>

#include "NewMerchantBigCell_ui.h"
#include "NewMerchantCell_ui.h"
#include "game/CommonPopup/Merchant/MerchantShining.h"
#include "game/CommonPopup/Merchant/MerchantStock.h"

/// Posted by the purchase dialogs of the two kinds of offer.
constexpr Notification kRowAgreed{"NewMerchantCell_Buy_CB"};
constexpr Notification kCardAgreed{"NewMerchantSmallCell_Buy_CB"};

enum class MerchantGoodsType : int { Resource = 1, Accelerate, Increase, Other };

class NewMerchantCell : public Layer {
public:
    static std::shared_ptr<NewMerchantCell> create();

    void refreshCell(const MerchantStock::OfferPtr& offer);
    void onRefreshClick();

    std::shared_ptr<NewMerchantCell_ui> ui;

private:
    void showHighlight();

    MerchantStock::OfferPtr offer_;
    std::shared_ptr<MerchantShining> shining_;
};

class NewMerchantBigCell : public Layer {
public:
    static std::shared_ptr<NewMerchantBigCell> create();

    void refreshCell(const std::vector<MerchantStock::OfferPtr>& offers, int idx);

    std::shared_ptr<NewMerchantBigCell_ui> ui;
};
