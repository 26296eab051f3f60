#pragma once

#include <functional>
#include <string>

#include "base/Lifetime.h"

namespace Core::Services::Tools {

// Where the text of the card catalogue comes from.
class ICardsConfigLoader {
 public:
  virtual ~ICardsConfigLoader() = default;
  // Calls either `done` or `failed`, once, unless the lifetime has ended.
  virtual void Load(Lifetime& lifetime, std::function<void(std::string text)> done,
                    std::function<void()> failed) = 0;
};

}  // namespace Core::Services::Tools
