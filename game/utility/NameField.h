// The field of the dialogs that give a new name, and what they say of it.
#pragma once

#include <string>
#include <string_view>

class InputFieldMultiLine;
class Label;
class Node;

constexpr std::size_t kShortestName = 3, kLongestName = 16;  // bytes

InputFieldMultiLine* addNameField(Node& place, std::string_view hintId, float font);
void showNameMessage(Label& message, std::string_view textId, bool isRefusal = false);
/// Why a name won't do, or `usual`; `marks` holds a cross and a tick.
void showNameVerdict(Node& marks, Label& message, const std::string& name, const char* refusal, std::string_view usual);
