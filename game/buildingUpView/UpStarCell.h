// One requirement of a building's next star: whether it is met, and the way to meet it.
#pragma once

#include "ResUpCell02ForLua_ui.h"
#include "engine/Node.h"

class UpStarCell : public Layer {
public:
    enum class Kind : std::uint8_t {
        Resource = 0,       ///< a resource kind and an amount
        Item = 1,           ///< an item and a count
        BuildingLevel = 2,  ///< a building type plus a level
        Queue = 3,          ///< the queue that ends first; never met
        Stars = 8,          ///< a building type plus a number of stars, and how many buildings must have them
    };

    /// The initial price is what a resource costs on other days; 0 when that is the same.
    static std::shared_ptr<UpStarCell> create(Kind kind, int itemId, double value, double initialPrice = 0);

    bool isCellOk() const { return m_isOk; }
    /// A finger is on its button.
    bool isPressed() const { return isPressed_; }
    /// Taps count only inside this node. The building is the one that gets the star.
    void setTouchNode(Node* node, int buildId);
    void refresh();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override { onTouchCancelled(x, y); }
    void onTouchCancelled(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<ResUpCell02ForLua_ui> ui;

private:
    void showResource();
    void showItem();
    void showBuildingLevel();
    void showStars();
    void showQueue();
    void showIcon(const std::string& icon);
    void showButton();
    void writeQueueTime();

    void check();
    void buy();
    void goToBuilding();
    void speedUp();
    void flash();

    Kind m_type = Kind::Resource;
    int m_itemId = 0;
    double m_value = 0;
    double m_initPrice = 0;
    bool m_isOk = false;
    int m_buildId = 0;
    int m_gotoBuildId = 0;
    Node* m_touchNode = nullptr;
    double tmpTime_ = 0;
    std::string queueWork_;
    bool hasEntered_ = false;
    bool isPressed_ = false;
};
