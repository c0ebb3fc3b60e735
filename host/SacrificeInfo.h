// The wishing pool.
#pragma once

#include "host/GlobalDataObject.h"

/// The wishing pool. The server sends its counts, amounts and costs; the record takes them in.
class SacrificeInfo : public HostRef {
public:
    using HostRef::HostRef;

    int getLeftFreeCount() const { return call<int>("getLeftFreeCount"); }
    bool canPray() const { return call<bool>("canPray"); }
    /// The next prayer costs nothing.
    bool canFreePray() const { return call<bool>("canFreePray"); }
    int getMaxAllCount() const { return call<int>("getMaxAllCount"); }
    int getLeftCount() const { return call<int>("getLeftCount"); }
    bool isSteelOpen() const { return get<bool>("isSteelOpen"); }
    /// The player has never prayed and is shown how.
    bool isFirstFree() const { return get<int>("isFirstFree") == 1; }
    /// False while a prayer is on its way.
    bool isDataReturn() const { return get<bool>("isDataReturn"); }
    void setDataReturn(bool isReturned) const { set("isDataReturn", isReturned); }
    void parse(const Dictionary& reply) const { call("parse", reply); }
};

namespace GlobalData {

inline SacrificeInfo sacrificeInfo() { return object().get<SacrificeInfo>("sacrificeInfo"); }
/// Uses of the wish item that are still allowed.
inline int cntforsacrifice() { return object().get<int>("cntforsacrifice"); }

}  // namespace GlobalData
