/*
 * Makes the folder, then tests access and free space; a step runs only while no earlier one has
 * failed.
 */
#include "engine/device/FolderCheck.h"

#include <unistd.h>

#include <cerrno>
#include <filesystem>

std::optional<FolderTrouble> FolderTrouble::Find(const std::string& folder, std::uintmax_t further) {
  constexpr std::uintmax_t LeastRoom = 16 << 20;
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (!error && access(folder.c_str(), W_OK | X_OK) != 0) error = {errno, std::generic_category()};
  // If `space` fails, `available` is the largest value, so the comparison doesn't replace its
  // error.
  if (!error && std::filesystem::space(folder, error).available < LeastRoom + further)
    error = std::make_error_code(std::errc::no_space_on_device);
  if (!error) return std::nullopt;
  return FolderTrouble{error == std::errc::no_space_on_device || error.value() == EDQUOT, error.message()};
}
