// The two tabs of the honour shop. Each asks for its offers when it is made, and lists them again when it is shown: the
// honour may have gone on the other one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ArmedItemShop_ui.h"
#include "engine/Node.h"
#include "host/Value.h"

class ArmedItemShopView : public Layer {
public:
    static std::shared_ptr<ArmedItemShopView> create(Size size);
    Size cellSizeForTable(TableView*, int) const { return {608, 236}; }
    void onEnter() override { list(); }

    std::shared_ptr<ArmedItemShop_ui> ui;

private:
    void ask(const std::string& command, const std::string& shopId = {});
    void list();
    void buy(const std::string& shopId);
    double priceOf(const std::string& shopId) const;

    Array offers_;
};

class ArmedSkillShopView : public Layer {
public:
    static std::shared_ptr<ArmedSkillShopView> create(Size size);
    void onEnter() override { list(); }

    std::shared_ptr<ArmedItemShop_ui> ui;

private:
    void ask(const std::string& command, const std::string& skillId = {});
    void takeIn(const Array& skills);
    void list();
    void learn(const std::string& skillId);

    std::vector<std::string> skills_;
};
