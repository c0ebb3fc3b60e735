// The fortress that a civilization's player settles on the world map: his own record, and every request about one.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "game/CivFortress/CivFortress.h"
#include "host/Notification.h"

/// The construction was sped up: its new end, in seconds, as text.
constexpr Notification kCivFortressSpeedupBack{"CivFortressSpeedupBack"};
/// Posted by the host: a fortress is under attack. Its tile.
constexpr Notification msg_civfortress_beAttack_update{"msg_civfortress_beAttack_update"};

class CivFortressController : public Controller<CivFortressController> {
public:
    void initConfigData(const Dictionary& config);
    /// The login data is complete: the player's fortress is asked for.
    void initDataEnd();
    void fireCommonEvent(std::string_view newKey, const Value& data);

    void getCivFortressInfoCmd();
    /// The player's own; nothing until the server has told.
    std::shared_ptr<const CivFortress> getCivFortressInfo() const { return m_data; }
    /// Whoever shows the player's own fortress shares its record: collecting and hurrying change it.
    void setCivFortressInfo(std::shared_ptr<CivFortress> fortress) { m_data = std::move(fortress); }
    int getCivFortressStatus() const { return m_data ? m_data->status : CivFortress::None; }
    /// Nothing for a level that isn't configured.
    const CivFortressLevel* getCivFortressXmlData(int level);
    bool checkPlaceEnoughRes();

    void placeCivFortress();
    void viewCivFortress();
    void placeOrViewCivFortrss();
    /// Settles the fortress on a tile.
    void startPlaceCmd(int index);

    using Told = std::function<void(const std::shared_ptr<CivFortress>& fortress)>;
    void getOtherCivFortressInfo(const std::string& uid, Told told);
    /// Takes what lies in the store. `taken` gets how many.
    void settleCivFortress(std::function<void(int gainCount)> taken);
    void removeCivFortress();
    void speedUpCivFortress(bool isGold, int itemCount = 0, const std::string& itemUuid = {});

    enum FigureKind : int { SkeletonFigure = 1, SpriteFigure = 2 };
    /// A new picture of the fortress, and how it is made.
    static std::pair<NodePtr, FigureKind> getCivFortressFigure();

    /// Posted when the player's fortress has been told.
    static constexpr Notification getInfoNotifyKey{"getCivFortressInfoNotifyKey"};

    // The game's settings: the product, the minutes between two productions, and the seconds between two collections.
    inline static std::string m_productId;
    inline static int m_productOffTime = 0;
    inline static double m_productRewardTime = 0;

private:
    void startPlacing();
    void onSpeedUp(const Dictionary& reply);

    std::shared_ptr<CivFortress> m_data;
    std::map<int, CivFortressLevel> m_xmlData;
};

inline CivFortressController& fortresses() { return CivFortressController::getInstance(); }
