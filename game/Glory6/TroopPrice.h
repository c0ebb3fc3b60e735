// What it takes to train or to cure soldiers of the new army, and what of it the player lacks.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "host/ConfirmDialogView.h"

struct TroopPrice {
    struct Resource {
        int type = 0;
        /// As it is shown, what is asked for after a lucky day's reduction, and what the player has.
        double need = 0, asked = 0, held = 0;

        double missing() const { return asked > held ? asked - held : 0; }
        int gold() const;
    };
    /// Wood, stone, iron and food.
    std::array<Resource, 4> resources;
    std::int64_t fineIron = 0, fineIronHeld = 0;
    double seconds = 0;

    static TroopPrice ofTraining(const std::string& armyId, std::int64_t count, const std::string& buildUuid);
    /// Of everybody whom the player has picked.
    static TroopPrice ofCure();

    bool hasFineIron() const { return fineIronHeld >= fineIron; }
    /// Gold never stands in for fine iron.
    MissingResources missing() const;
    int goldForMissing() const;
    /// For what is missing and for all of the time.
    int goldForAll(std::optional<int> queueType = {}) const;
};
