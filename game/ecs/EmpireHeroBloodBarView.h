#pragma once

#include <memory>

#include "engine/Node.h"

class EmpireHeroBloodBar_ui;

/// A fighter's bar as it is drawn.
class EmpireHeroBloodBarView : public Layer {
public:
    static std::shared_ptr<EmpireHeroBloodBarView> create();

    std::shared_ptr<EmpireHeroBloodBar_ui> ui;
};
