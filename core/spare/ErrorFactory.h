#pragma once

#include <optional>
#include <string>

#include "framework/remote/ApiObject.h"

namespace Core::Api::Factories::Error {

// The answer to a request that the client refuses itself, as the server would send it.
inline ApiObject Generate(const std::string& message, const std::optional<std::string>& argument = {}) {
  ApiObject answer{{"error", message}};
  if (argument) answer["error_arg"] = *argument;
  return answer;
}

}  // namespace Core::Api::Factories::Error
