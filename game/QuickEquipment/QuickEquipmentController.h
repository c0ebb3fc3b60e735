// Numbered presets of equipment, talents, skills and title.
#pragma once

class QuickEquipmentController {
public:
    static QuickEquipmentController& getInstance();

    void purge() { *this = {}; }
};
