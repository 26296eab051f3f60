#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Whether the program can keep its files in a folder, which is made if need be, and `further` bytes beside them.
struct FolderTrouble {
  bool isFull = false;  // otherwise the folder can't be written to
  std::string reason;   // in the system's words

  static std::optional<FolderTrouble> Find(const std::string& folder, std::uintmax_t further = 0);
};
