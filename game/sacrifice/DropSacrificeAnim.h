// What was prayed for rains down and flies to the main screen's picture of it. It ends by itself.
#pragma once

#include <memory>
#include <vector>

#include "Sacrifice_Lua_ui.h"
#include "engine/Node.h"

struct Wish;

class DropSacrificeAnim : public Layer {
public:
    /// The more the multiplier (1, 2, 5 or 10), the more falls.
    static std::shared_ptr<DropSacrificeAnim> create(int resource, int multiplier);

    void onEnter() override;

    std::shared_ptr<Sacrifice_Lua_ui> ui;

private:
    std::vector<Node*> dropPoints() const;
    void finish();
    void flyTo(const NodePtr& icon);
    void fade();

    const Wish* wish_ = nullptr;
    int m_hintType = 0;
    std::vector<Node*> m_dropSprs;
};
