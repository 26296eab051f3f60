#pragma once

#include <functional>
#include <optional>

#include "base/collections/Queue.h"
#include "engine/inject/Injected.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/logging/Logger.h"
#include "framework/sections/ISwitcher.h"
#include "framework/suspending/ISuspender.h"

namespace Qel::Sections {

class Switcher : public Service, public ISwitcher {
 public:
  using ISwitcher::Map;
  RouteEntry& Map(const std::string& key, std::shared_ptr<ISection> section) override;
  void To(const std::string& target, Value data) override;
  void RootAndTo(const std::string& target, Value data, Value rootData) override;
  void ForgetAndTo(const std::string& target, Value data) override;
  void ReplaceCurrent(const std::string& target, Value data) override;
  void Back() override;
  std::shared_ptr<RouteEntry> Current() const override { return current; }
  std::shared_ptr<RouteEntry> Last() const override { return last; }
  RouteHistory::Entry CurrentHistoryEntry() const override { return history.Peek(); }

 private:
  // A requested switch. Its target is determined when it starts.
  struct Move {
    RouteHistory::Entry from;  // or none
    std::string target;
    Value data;
    bool isBack = false;  // the focus returns to where it was when the player left the screen
  };
  using Request = std::function<std::optional<Move>()>;

  bool IsKnown(const std::string& target) const;
  void Ask(Request request);
  void Next();
  Queues::Step Switch(const Move& move);
  Queues::Step Leave(const RouteHistory::Entry& from);
  Queues::Step Enter(const std::shared_ptr<RouteEntry>& entry, const Value& data);
  Queues::Step Show(const std::shared_ptr<RouteEntry>& entry, const Value& data);
  void Recover(const Move& failed);
  void Release();
  // A step of the switch, which is left out once the scene has gone.
  Queues::Step Do(std::function<void()> what);

  Injected<Suspending::ISuspender> Suspender{this};
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  RouteMap map;
  RouteHistory history;
  std::shared_ptr<RouteEntry> current, last;
  Queue<Request> requests;
  bool isSwitching = false;
  // The addresses of these two identify the reasons for which input is blocked.
  const char suspendWhileSwitching = 0, suspendWhilePreparing = 0;
  const Logging::Logger logger{"Switcher"};
};

}  // namespace Qel::Sections
