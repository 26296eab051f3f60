#pragma once

#include <memory>
#include <string>

#include "base/signals/Signal.h"
#include "engine/scene/Class.h"
#include "framework/sections/Routes.h"

namespace Qel::Sections {

// Raised around each switch, with the name of the route: from the old screen, then to the new one.
struct SwitchSignals {
  Signal<std::string> FromStart, FromFinish, ToStart, ToFinish;
};

// Moves the player from screen to screen and remembers the way.
//
//   switcher->Map<LoginView>("Login", "Account/Sections/Section - Login");
//   switcher->To("Login");
//
// One switch runs at a time, with all input blocked. A later one starts when it has ended, from where the player is
// then. An unknown route is a warning and changes nothing. From a screen that fails to come up he is led back.
class ISwitcher {
 public:
  virtual ~ISwitcher() = default;

  virtual RouteEntry& Map(const std::string& key, std::shared_ptr<ISection> section) = 0;
  // A screen made of a template and the view that drives it.
  template <class SectionView>
  RouteEntry& Map(const std::string& key, std::string templatePath) {
    return Map(key, MakeViewBased(std::move(templatePath), Class::Of<SectionView>()));
  }

  virtual void To(const std::string& target, Value data = {}) = 0;
  // The way back from the target then leads to the root route, which gets `rootData`.
  virtual void RootAndTo(const std::string& target, Value data = {}, Value rootData = {}) = 0;
  virtual void ForgetAndTo(const std::string& target, Value data = {}) = 0;  // no way back to the old screen
  virtual void ReplaceCurrent(const std::string& target, Value data = {}) = 0;  // in the history only
  virtual void Back() = 0;  // does nothing on the first screen

  SwitchSignals Signals;
  virtual std::shared_ptr<RouteEntry> Current() const = 0;  // the route prepared last, or none
  virtual std::shared_ptr<RouteEntry> Last() const = 0;     // the route that the latest switch left
  virtual RouteHistory::Entry CurrentHistoryEntry() const = 0;

 private:
  static std::shared_ptr<ISection> MakeViewBased(std::string templatePath, const Class& viewClass);
};

}  // namespace Qel::Sections
