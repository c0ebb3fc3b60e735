// How the icon of the carnival's gift pack is put together.
#include "host/Value.h"

extern "C" void iconLayout(Dictionary& cfg_table) {
    cfg_table.set("spineHide", true);
    cfg_table.set("iconOrder", "3");
    cfg_table.set("particle", Dictionary{{"parPosX", 12}, {"parPosY", "7"}, {"parName", Array{"Star_1", "../Star_2"}}});
}
