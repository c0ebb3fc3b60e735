// What a press did to the field that was typed into.
#pragma once

/// The press that is going on has ended the typing; a screen may let it do no more than that.
inline bool pressEndedTyping = false;
