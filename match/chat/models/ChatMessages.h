#pragma once

#include <array>

// What players can say to each other during a match. A message travels as its number.
namespace Chat::Models::ChatMessages {

enum : int { Wave, Wink, Lol, Oops, Surprise, Tongue, Angry, Cry, Zzz, Cool, Thumbsup, Thumbsdown };

inline constexpr std::array<int, 12> All{Wave,  Wink, Lol, Oops, Surprise, Tongue,
                                         Angry, Cry,  Zzz, Cool, Thumbsup, Thumbsdown};

constexpr bool IsValid(int msg) { return msg >= All.front() && msg <= All.back(); }

}  // namespace Chat::Models::ChatMessages
