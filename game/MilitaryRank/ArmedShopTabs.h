// The two tabs of the honour shop. Each asks for its offers when it is made.
#pragma once

#include <memory>
#include <string>

#include "ArmedItemShop_ui.h"
#include "engine/Node.h"
#include "game/command/ArmedCommand.h"

// Loads the layout, sends the request and passes the array in the reply on to list(). A tab adds
// the command, the name of its array and the way its rows are built.
class ArmedShopTab : public Layer {
public:
    std::shared_ptr<ArmedItemShop_ui> ui;

protected:
    // The request goes out here and not in a constructor, because the reply needs the tab's own
    // offers() and list(). Null when the layout can't be loaded, and then nothing is asked. The
    // returned tab has no rows until the reply comes.
    template <class Tab>
    static std::shared_ptr<Tab> open(Size size, const char* command) {
        auto tab = std::make_shared<Tab>();
        tab->ui = CCBReaderLoad<ArmedItemShop_ui>(*tab, 0, size);
        if (!tab->ui) return nullptr;
        tab->ui->addTo(*tab);
        tab->ask(command);
        return tab;
    }
    /// The reply brings the offers anew.
    void ask(const char* command, const Dictionary& params = {}) {
        const auto asked = std::make_shared<ArmedCommand>(command, this, [this](const Dictionary& reply) {
            // A reply without the array leaves the present rows as they are.
            if (reply[offers()].isArray()) list(reply.array(offers()));
        });
        for (const auto& [name, value] : params) asked->putParam(name, value);
        asked->send();
    }

private:
    /// What replies call them.
    virtual const char* offers() const = 0;
    // Runs for each reply that carries the array, after a purchase made through ask() as well, so
    // it must replace the rows and not add to them.
    virtual void list(const Array& offers) = 0;
};

class ArmedItemShopView : public ArmedShopTab {
public:
    static std::shared_ptr<ArmedItemShopView> create(Size size) {
        return open<ArmedItemShopView>(size, "military.rank.shop.item");
    }
    Size cellSizeForTable(TableView*, int) const { return {608, 236}; }

private:
    const char* offers() const override { return "itemArr"; }
    void list(const Array& offers) override;
    void buy(const std::string& shopId);
};

class ArmedSkillShopView : public ArmedShopTab {
public:
    static std::shared_ptr<ArmedSkillShopView> create(Size size) {
        return open<ArmedSkillShopView>(size, "military.rank.shop.skill");
    }

private:
    const char* offers() const override { return "skillArr"; }
    void list(const Array& skills) override;
    void learn(const std::string& skillId);
};
