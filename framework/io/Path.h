#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Qel::IO {

class Path {
 public:
  // Only joins: separators that the parts bring along stay.
  static std::string Combine(std::initializer_list<std::string_view> parts) {
    std::string path;
    for (const std::string_view& part : parts) {
      if (&part != parts.begin()) path += '/';
      path += part;
    }
    return path;
  }
};

}  // namespace Qel::IO
