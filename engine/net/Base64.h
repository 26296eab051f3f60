#pragma once

#include <string>
#include <string_view>

std::string ToBase64(std::string_view bytes);
std::string FromBase64(
    std::string text);  // nothing for what isn't such a text; blanks and line breaks don't count
