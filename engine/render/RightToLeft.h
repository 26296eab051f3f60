#pragma once

#include <string>
#include <string_view>

// Text in scripts that run from right to left, for labels with `SetRightToLeft`: these place the characters from
// right to left exactly as they stand, without an order of their own.

bool HasRightToLeft(std::string_view text);

// The text as a label that runs from left to right would have to hold it. Reversed character by character it is
// what the right-to-left label takes: Hebrew as it is read, with numbers and foreign words turned round so that they
// come out right, and with its tags.
std::string ShapeRightToLeft(std::string_view text);
