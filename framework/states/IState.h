#pragma once

#include <memory>
#include <string>

#include "base/collections/List.h"

namespace Qel::States {

// A state of a machine, which knows the states below it. States are compared by identity.
class IState {
 public:
  virtual ~IState() = default;
  virtual void OnEnter() = 0;
  virtual void OnExit() = 0;
  virtual void OnReentrant() = 0;  // asked for while it is current
  virtual const List<std::shared_ptr<IState>>& Children() const = 0;
  virtual std::string ToString() const = 0;
};

using StatePtr = std::shared_ptr<IState>;

}  // namespace Qel::States
