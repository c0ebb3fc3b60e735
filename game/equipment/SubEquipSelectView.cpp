// Lists the lower pieces that a suit's forging can consume, and those that the player would have to make first.
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/ForgePicker.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/PopupViewController.h"

// Lists what a group's forging accepts: an entry for each owned piece, and a bare one for each
// accepted id of which the player owns none. An empty uuid marks the bare entry and decides its
// grey icon, its button text and that press leads to the screen for making it. Owned pieces are
// looked up by uuid at each call, so one that has gone since the list was built shows nothing and
// can't be pressed.
class SubEquipSelectView : public ForgePicker {
public:
    /// Nothing for an unknown group.
    static std::shared_ptr<SubEquipSelectView> create(int groupId, float posy) {
        const EquipGroupInfo group = EquipmentController::getBaseEquipmentInfoByGroupId(groupId);
        if (!group) return nullptr;
        auto view = std::make_shared<SubEquipSelectView>();
        view->groupId_ = groupId;
        return view->open(accepted(group), posy) ? view : nullptr;
    }

    Icon iconOf(const Entry& entry) const override {
        if (entry.uuid.empty()) return {.isGray = true};
        // A piece in use stays in the list with a tick, and detailOf disables its button.
        return {.isThere = static_cast<bool>(pieceOf(entry)), .isTicked = isTaken(entry)};
    }

    Detail detailOf(const Entry& entry) const override {
        if (!entry.uuid.empty() && !pieceOf(entry)) return {};
        return {.name = getLang(fieldOf(entry.itemId, "name")),
                .button = getLang(entry.uuid.empty() ? "119006" : "111525"),
                .isEnabled = !isTaken(entry)};
    }

    void press(const Entry& entry) override {
        if (entry.uuid.empty()) return make(entry.itemId);
        // Checked again at the press, because the piece may have been used or lost since its
        // button was drawn.
        if (!pieceOf(entry) || isTaken(entry)) return;
        equipment().putOnEquip(entry.uuid, groupId_);
        // Posted after the piece is in, so that observers already find it there.
        CCSafeNotificationCenter::postNotification(kPiecePutOn);
        closeSelf();
    }

private:
    static std::vector<Entry> accepted(const EquipGroupInfo& group) {
        std::vector<Entry> entries;
        // The accepted ids stand in one field, parted by semicolons. For 11;12, with two of 11
        // owned and none of 12, the list gets two entries with a uuid and then a bare one for 12.
        for (const std::string& id : CCCommonUtilsForLua::splitString(fieldOf(group.getEquipId(), "cotyledons"), ";")) {
            if (id.empty()) continue;
            const int itemId = static_cast<int>(tonumber(id));
            const auto own = equipment().getMyEquipsByEquipId(itemId);
            for (const std::string& uuid : own) entries.push_back({itemId, uuid});
            if (own.empty()) entries.push_back({itemId});
        }
        return entries;
    }

    static EquipInfo pieceOf(const Entry& entry) { return EquipmentController::getMyEquipInfoByUuid(entry.uuid); }
    /// Worn, or put into some forging.
    static bool isTaken(const Entry& entry) {
        // A bare entry is never taken, and the empty uuid is ruled out before either lookup.
        return !entry.uuid.empty() && (pieceOf(entry).getBeOn() || equipment().isEquipAlreadyOn(entry.uuid));
    }

    /// Leads to the screen where a missing piece is made.
    static void make(int itemId) {
        const EquipInfo piece = EquipmentController::getEquipInfoById(itemId);
        // An unknown item ends here, before the popups are closed, so the player keeps the current
        // screen.
        if (!piece) return;
        // This closes the picker too. What follows depends on neither the view nor its entry,
        // since make is static and has its own copy of the id.
        PopupViewController::removeAllPopupView();
        if (!piece.isSuitEquip())
            return LuaController::openPopViewInLua(
                {{"name", "EquipmentCreateView"}, {"itemId", std::to_string(itemId)}});
        // The detail screen is opened by suit group, so the piece's suit is looked up first to get
        // from one to the other.
        if (const SuitInfo suit = EquipmentController::getSuitInfoById(piece.getSuitId()))
            LuaController::openPopViewInLua(
                {{"name", "SuitDetailView"}, {"suitGroupId", std::to_string(suit.getSuitGroupId())}});
    }

    int groupId_ = 0;
};

namespace {

const ScreenRows screens{{"SubEquipSelectView", creates<&SubEquipSelectView::create>, {100201, 400}}};

}  // namespace
