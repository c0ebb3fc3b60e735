// The gift packs that are on sale: the catalogue, the order in which the store shows them, and the road to a purchase.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "game/controller/GiftPack.h"
#include "host/LiBaoController.h"
#include "host/Value.h"

class LiBaoController : public host::LiBaoController, public Controller<LiBaoController> {
public:
    /// Which button led to a purchase, for the event log.
    enum TouchPosition {
        kCardTop = 1,
        kCardBottom = 2,
        kDetailList = 3,
        kDetailListOfSmallBanner = 4,
        kRandomPack = 5,
        kMonthlyCard = 6,
        kLuckyDay = 10,
    };

    void initConfigData(const Dictionary& config);
    /// The orders of the shop stay: the next list of packs may come without one.
    void purge();

    // Lists from the host.
    void insertNewLibao(const Array& packs);
    /// The same with the order as it was.
    void refreshLibaoItemData(const Array& packs);
    /// Puts a pack in, or removes the one that "itemId" names. Nothing before the first list.
    void updateLibaoItemData(const Dictionary& pack, bool isDel);
    /// "deletes" and "orderIds" are ids with commas between, "updates" packs.
    void onNewRefreshExchangeData(const Dictionary& change);
    /// The same for the packs of one place, or all of these under "exchange".
    void onRefreshGroupExchangeData(const Dictionary& change);
    /// Has the host fetch the packs anew.
    static void getExchangeDataRefersh(int showType = 0);

    // Look-ups. A place is a show type; "0" and an empty one are the main shop.
    bool getHasInitdata() const { return goldExchangeListInit_; }
    const std::map<std::string, GiftPackPtr>& getGoldExchangeList() const { return goldExchangeList_; }
    /// Nothing for an unknown id.
    GiftPackPtr getGoldExchangeItemById(const std::string& id) const;
    /// Those that can pop up.
    GiftPacks getExchangeItemByType(const std::string& type = GiftPack::kPopupGold) const;
    /// Those of them that are for sale now: gold packs and shop packs leave out what is bought, hidden or over.
    GiftPacks getGoldExchangeFromListByType(const std::string& type = GiftPack::kPopupGold) const;
    /// A pack of that place that is not bought; nothing when there is none.
    GiftPackPtr getGoldExchangeItemIdByShowType(const std::string& showType) const;
    /// A pack of that type that is not bought; nothing when there is none.
    GiftPackPtr hasItemByType(const std::string& type) const;
    /// The packs of a place that are not sold out, in no order.
    GiftPacks getExchangeListByShowType(const std::string& showType) const;
    bool checkHasGoldItemByShowType(const std::string& showType) const;
    static bool getFunctionOn(const std::string& key) { return isFunOpenByKey(key); }
    /// The pack's fields with commas between, as the host's own pack object has them; nothing for an unknown id.
    std::optional<std::string> getItemStringById(const std::string& id) const;

    // What the store shows, in the server's order.
    /// Fills the array under "data" with the ids of the packs that the place under "type" shows.
    GiftPacks getCurLiBaoMap(const Dictionary& question);
    /// `beFill`: packs of other places follow while there is room. `ids` takes their ids.
    GiftPacks getCurLiBaoMapInLua(const std::string& showType, bool beFill = false, Array ids = {});
    /// By the shop's tabs, also what is sold out.
    std::map<int, GiftPacks> getTabShowTypeBySort() const;

    // The host's popup, and what is stored for it.
    /// This login's packs: those not seen before join the popup's list.
    void initLibaoData(const Array& packs);
    void updateSaveGoldExchangeData(const std::vector<std::string>& newPacks);
    /// The pack under "itemId" has popped up.
    static void countPopupItem(const Dictionary& shown);
    /// Whether a time lies in the current slot of the popup's clock.
    static bool checkTimeOffline(double time);

    // Buying.
    /// Has the host sell the pack, with the option that the player chose of it. False when it can't be bought now; the
    /// player hears why.
    bool callPayment(const std::string& packId, std::optional<int> touchPos = {});
    /// Whether an offer costs and holds what `shown` says. If not, the player hears so, and `shown` becomes what it is
    /// by now, to be drawn anew by its `seller`.
    bool isAsShown(GiftPackPtr& shown, Node& seller) const;
    /// Each road to a payment asks this last: what can be had once is not paid for again while it is on its way.
    bool beginPayment(const std::string& packId);
    /// One is on its way, unless it was given up without a word.
    bool isBeingPaid(const std::string& packId) const;
    /// A purchase closes all popups, or in this mode only those that asked for it.
    void setIsNeedRemoveMarkView(bool onlyMarked);
    bool getIsNeedRemoveMarkView() const { return isNeedRemoveMarkView_; }
    void markViewNeedDel(const NodePtr& popup);
    void unmarkViewNeedDel(const Node* popup);
    /// Closes as many popups from the top as are marked, and answers how many.
    int doRemoveViewNeedDel();
    /// What the buttons of the store's lists and pages do before they pay.
    void closeForPurchase();

    /// The store's screens by key, and the host's questions to it.
    void showLiBaoView(std::string_view newKey, const Value& data = {});
    bool checkHasGoldItemByDict(Dictionary question) const;

    /// The player has not paid so far.
    bool firstPaySign = false;

private:
    /// Whether this account may pay; if not, the host shows how to bind it.
    static bool checkCanPayWithBind();

    struct ShowType {
        bool beDown = false;  ///< its packs have arrived
        std::vector<std::string> orderList;
    };

    void put(const Dictionary& pack);
    void putAll(const Array& packs);
    void remove(const std::vector<std::string>& ids);

    std::vector<std::string> shownOf(const std::vector<std::string>& order) const;
    std::vector<std::string> getServerSortMap(const std::string& showType, bool beFill) const;
    std::vector<std::string> getServerSortMapByShowType(const std::string& showType) const;
    /// Answers whether the host had another one before.
    bool choosePopup(std::vector<std::string>& list) const;
    void sortByPopup(std::vector<std::string>& ids) const;

    std::map<std::string, GiftPackPtr> goldExchangeList_;
    std::vector<std::string> sortExchangeList_;
    std::map<std::string, ShowType> showTypeList_;
    std::vector<std::string> initShowTypeList_;
    std::vector<std::weak_ptr<Node>> viewsNeedDelAfterPay_;
    /// Since when the host is at the purchase of each pack.
    std::map<std::string, double> payments_;
    std::shared_ptr<Object> payObserver_;
    bool isNeedRemoveMarkView_ = false;
    bool goldExchangeListInit_ = false;
};

inline LiBaoController& packs() { return LiBaoController::getInstance(); }
