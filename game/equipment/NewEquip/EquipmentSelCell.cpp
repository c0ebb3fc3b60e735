/*
 * Shows one material in the picker and turns a tap into a choice. setData keeps the counts by
 * which later taps are judged: a counted material asks for a number, any other is announced
 * through CHANGE_MATE_SEL if there is enough.
 */
#include "game/equipment/NewEquip/EquipmentSelCell.h"

#include <algorithm>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/controller/LiBaoController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/ForgePictures.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

void EquipmentSelCell::setData(const Data& data) {
    data_ = data;
    constexpr float kSize = 75;
    constexpr Color3 kTooFew = colors::kRed, kEnough = colors::kText;
    showForgeItem(*ui->m_picNode, data.itemId, kSize);
    // With 3 owned and 5 lying in the slot, free is -2 and shows as 0.
    ui->m_numLabel->setString(std::max(0, data.free));
    ui->m_numLabel->setColor(isEnough() ? kEnough : kTooFew);
    ui->m_moreButton->setVisible(!isEnough() || data.isCounted);
    CCCommonUtilsForLua::setButtonTitle(ui->m_moreButton, getLang(isEnough() ? "221004" : "164950"));
}

void EquipmentSelCell::onTap(float, float) {
    if (data_.isCounted) {
        // What already lies in the slot can be chosen anew, so free 0 with 4 chosen still opens
        // the dialog.
        if (data_.free + data_.chosen > 0) askCount();
    } else if (isEnough()) {
        CCSafeNotificationCenter::postNotification(CHANGE_MATE_SEL, std::to_string(data_.itemId));
    }
}

void EquipmentSelCell::onMoreClick() {
    if (isEnough()) return askCount();
    packs().setIsNeedRemoveMarkView(true);
    openDialog("ItemGetMethodView", {data_.itemId});
}

void EquipmentSelCell::askCount() const {
    constexpr int kEquipmentPaper = 4;
    // Need 10, free 3 and chosen 4 give a limit of 7.
    openDialog("NewToolNumSelectView",
               {std::to_string(data_.itemId), 1, std::min(data_.need, data_.free + data_.chosen), Value(),
                kEquipmentPaper, "221006", "102137", Value(), CHANGE_PAPER_SEL.text()});
}
