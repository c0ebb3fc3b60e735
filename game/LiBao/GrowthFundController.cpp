#include "game/LiBao/GrowthFundController.h"

void GrowthFundController::initData(const Dictionary& login) {
    if (!login.has("growthFund")) return;
    data_ = login.dictionary("growthFund");
    isBuy_ = data_.text("isBuy") == "1";
}

void GrowthFundController::onPayFinished(const std::string& packId) {
    if (!packId.empty() && packId == data_.text("exchangeId")) isBuy_ = true;
}
