#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

// The positions between the characters of a text as a reader sees them, from 0 to its size: an accent belongs to its
// letter, and a flag is one character.
std::vector<std::size_t> CharacterBounds(std::string_view text);
