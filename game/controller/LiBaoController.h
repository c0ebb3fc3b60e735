// The gift packs that are on sale, in the server's order.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/LiBaoController.h"
#include "host/Value.h"

class LiBaoController : public host::LiBaoController, public Controller<LiBaoController> {
public:
    void initConfigData(const Dictionary& config);

    // --- Lists from the host.
    /// This login's packs: those not seen before join the stored list.
    void initLibaoData(const Array& packs);
    void insertNewLibao(const Array& packs);
    void refreshLibaoItemData(const Array& packs);
    /// Puts a pack in, or removes the one that "itemId" names. Nothing before the first list.
    void updateLibaoItemData(const Dictionary& pack, bool isDelete);
    /// "deletes" and "orderIds" are ids with commas between, "updates" packs.
    void onNewRefreshExchangeData(const Dictionary& change);
    void onRefreshGroupExchangeData(const Dictionary& change);

    // --- Questions and orders.
    /// Fills the array under "data" with the ids of the packs that a place shows.
    void getCurLiBaoMap(const Dictionary& question) const;
    bool checkHasGoldItemByShowType(const std::string& showType) const;
    /// A pack of that type that is not bought; nothing when there is none.
    std::optional<Dictionary> hasItemByType(const std::string& type) const;
    /// Empty for an unknown id.
    Dictionary getGoldExchangeItemById(const std::string& id) const;
    /// The packs of a place that can be bought.
    std::vector<Dictionary> getExchangeListByShowType(const std::string& showType) const;
    /// The packs in their order by the shop's tabs, counted from 1.
    std::map<int, std::vector<Dictionary>> getTabShowTypeBySort() const;
    /// Has the host fetch the packs anew.
    static void getExchangeDataRefersh(int showType = 0);
    void countPopupItem(const Dictionary& shown);
    void showLiBaoView(std::string_view newKey, const Value& data);

    // --- A purchase closes all popups, or in this mode only those that asked for it.
    void markViewNeedDel(const NodePtr& popup);
    void unmarkViewNeedDel(const Node* popup);
    /// Forgets the marked popups too.
    void setIsNeedRemoveMarkView(bool onlyMarked);
    bool getIsNeedRemoveMarkView() const { return onlyMarkedClose_; }
    /// Closes what a purchase closes, and has the host sell the pack.
    void callPayment(const std::string& packId);

    bool getHasInitdata() const { return hasInitData_; }
    const std::map<std::string, Dictionary>& getGoldExchangeList() const { return packs_; }
    const std::vector<std::string>& initShowTypeList() const { return firstShowTypes_; }

    /// The player has not paid so far.
    bool firstPaySign = false;

private:
    void put(const Dictionary& pack);
    void putAll(const Array& packs);

    std::map<std::string, Dictionary> packs_;
    std::vector<std::string> order_;
    std::map<std::string, std::vector<std::string>> orderByShowType_;
    std::vector<std::string> firstShowTypes_;
    std::vector<std::weak_ptr<Node>> closingViews_;
    bool onlyMarkedClose_ = false;
    bool hasInitData_ = false;
};
