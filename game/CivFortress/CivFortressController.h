// The fortress that a civilization's player settles on the world map.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/Notification.h"
#include "host/Value.h"

class CivFortressController : public Controller<CivFortressController> {
public:
    void initConfigData(const Dictionary& config);
    /// The login data is complete: the player's fortress is asked for.
    void initDataEnd();
    void fireCommonEvent(std::string_view newKey, const Value& data);

    /// 0 none, 1 under construction, 2 standing.
    int getCivFortressStatus() const { return m_data.integer("status"); }

    /// Asks the server to settle the fortress on a tile.
    void startPlaceCmd(int index);
    void removeCivFortress();
    /// A new picture of the fortress.
    static NodePtr getCivFortressFigure();

    /// Posted when the player's fortress has been told.
    static constexpr Notification getInfoNotifyKey{"getCivFortressInfoNotifyKey"};

    /// The server's record of the player's fortress.
    Dictionary m_data;
    int productItem = 0;
    int productMinutes = 0;
    double settleInterval = 0;

private:
    void getCivFortressInfoCmd();
    void placeCivFortress();
    void viewCivFortress();
    void speedUpCivFortress(const Dictionary& cost);
};
