// What is sold for dragon pieces, for every screen that sells it.
#pragma once

#include <memory>
#include <string>

#include "game/utility/ShopPurchase.h"

class Label;
class ScreenBinding;
class TableView;

/// Keeps a screen's goods, pieces and countdown up to date, lets the player buy, and tells what he holds his finger on: a
/// child of that screen.
class DragonShopSales : public Node {
public:
    /// Where the screen shows them: `DragonShopSales::create(*ui)`.
    struct Places {
        template <class Ui>
        Places(Ui& screen)
            : ui(screen),
              goods(screen.m_listTableView),
              bluePicture(screen.m_bPicNode),
              blue(screen.m_bNumLabel),
              redPicture(screen.m_rPicNode),
              red(screen.m_rNumLabel),
              time(screen.m_timeLabel),
              tip(screen.m_descNode) {}

        ScreenBinding& ui;
        TableView* goods;
        /// The two kinds of pieces: picture and number.
        Node* bluePicture;
        Label* blue;
        Node* redPicture;
        Label* red;
        /// When the day's counts begin anew.
        Label* time;
        Node* tip;
    };
    static std::shared_ptr<DragonShopSales> create(const Places& places);
    explicit DragonShopSales(const Places& places) : places_(places) {}

    void onEnter() override;
    void buy(const std::string& sellId, Vec2 from) { purchase_->ask(sellId, from); }
    void showTip(const std::string& itemId);
    void hideTip();

private:
    void refresh();

    Places places_;
    std::shared_ptr<ShopPurchase> purchase_;
    NodePtr tip_;
    /// When the day that is shown ends.
    double tomorrow_ = 0;
};
