#pragma once

#include <string>
#include <string_view>

// Prepares text in right-to-left scripts for labels with `SetRightToLeft`. Such a label places the characters from
// right to left in the order in which it gets them, and doesn't reorder numbers and foreign words.

bool HasRightToLeft(std::string_view text);

// The text in visual order from left to right, tags included. Reversed character by character it is what a
// right-to-left label takes: Hebrew in reading order, with numbers and foreign words reversed so that they come out
// right.
std::string ShapeRightToLeft(std::string_view text);
