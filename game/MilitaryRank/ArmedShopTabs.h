// The two tabs of the honour shop. Each asks for its offers when it is made.
#pragma once

#include <memory>
#include <string>

#include "ArmedItemShop_ui.h"
#include "engine/Node.h"
#include "host/Value.h"

class ArmedItemShopView : public Layer {
public:
    static std::shared_ptr<ArmedItemShopView> create(Size size);
    Size cellSizeForTable(TableView*, int) const { return {608, 236}; }

    std::shared_ptr<ArmedItemShop_ui> ui;

private:
    void ask(const std::string& command, const std::string& shopId = {});
    void list(const Array& offers);
    void buy(const std::string& shopId);
};

class ArmedSkillShopView : public Layer {
public:
    static std::shared_ptr<ArmedSkillShopView> create(Size size);

    std::shared_ptr<ArmedItemShop_ui> ui;

private:
    void ask(const std::string& command, const std::string& skillId = {});
    void list(const Array& skills);
    void learn(const std::string& skillId);
};
