// Names of sound effects.
#pragma once

// Names four harvest sounds and the button click as constants, so that a misspelt one fails to
// compile.
constexpr char Music_Sfx_city_harvest_farm[] = "harvest_farm";
constexpr char Music_Sfx_city_harvest_wood[] = "harvest_wood";
constexpr char Music_Sfx_city_harvest_iron[] = "harvest_iron";
constexpr char Music_Sfx_city_harvest_mithril[] = "harvest_mithril";
constexpr char Music_Sfx_click_button[] = "ui_confirm";
