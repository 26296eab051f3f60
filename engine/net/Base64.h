#pragma once

#include <string>
#include <string_view>

std::string ToBase64(std::string_view bytes);
// Gives nothing for a text that isn't Base64. Blanks and line breaks don't count.
std::string FromBase64(std::string text);
