/*
 * Lets other modules open the admin console without knowing its section.
 */
#pragma once

namespace ServerConsole {

class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterAdminConsole() = 0;
};

}  // namespace ServerConsole
