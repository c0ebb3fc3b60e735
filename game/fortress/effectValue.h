// Effects that hold only at certain stages of the war events.
#pragma once

/// Tells the host which effects carry a condition.
void fixFuncCorrelationEffNum();
/// True when that effect carries a condition and it holds now.
bool isSpeEffNumConditionOk(int effect);
