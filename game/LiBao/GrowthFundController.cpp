#include "game/LiBao/GrowthFundController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "game/controller/LiBaoController.h"

void GrowthFundController::initData(const Dictionary& login) {
    if (!login.has("growthFund")) return;
    data_ = login.dictionary("growthFund");
    isBuy_ = data_.text("isBuy") == "1";
}

void GrowthFundController::onPayFinished(const std::string& packId) {
    if (!packId.empty() && packId == data_.text("exchangeId")) isBuy_ = true;
}

bool GrowthFundController::checkEnableState() const {
    if (!isFunOpenByKey("growth_fund") || data_.empty()) return false;
    if (!isBuy_) return LiBaoController::getInstance().getGoldExchangeItemById(data_.text("exchangeId")) != nullptr;
    const auto accepted = splitString(data_.text("accepted"), ",");
    const Array levels = data_.array("confArr");
    return std::any_of(levels.begin(), levels.end(), [&](const Value& level) {
        return std::find(accepted.begin(), accepted.end(), level.dictionary().text("level")) == accepted.end();
    });
}
