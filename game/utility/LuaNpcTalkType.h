// Who can speak in "LuaNpcTalkView".
#pragma once

/// Who speaks. Without a picture of its own the layout's portrait stays.
enum class LuaNpcTalkType : int { Default = 0, Worker = 1, Citizen = 2, Head = 3, GuideWoman = 4 };
