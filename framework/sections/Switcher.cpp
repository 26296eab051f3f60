#include "framework/sections/Switcher.h"

#include "engine/runtime/Runtime.h"
#include "framework/queues/Q.h"

namespace Qel::Sections {

using Queues::Q;

RouteEntry& Switcher::Map(const std::string& key, std::shared_ptr<ISection> section) {
  return map.Add(key, std::move(section));
}

bool Switcher::IsKnown(const std::string& target) const {
  if (map.Has(target)) return true;
  logger.Warn([&] { return "No route defined for: " + target; });
  return false;
}

void Switcher::To(const std::string& target, Value data) {
  if (!IsKnown(target)) return;
  Ask([=, this] { return Move{history.Peek(), target, data}; });
}

void Switcher::RootAndTo(const std::string& target, Value data, Value rootData) {
  if (!IsKnown(target)) return;
  const std::string root = map.Root()->Name;
  Ask([=, this] {
    const Move move{history.Peek(), target, data};
    history.Clear();
    if (target != root) history.Add(root, rootData);
    return move;
  });
}

void Switcher::ForgetAndTo(const std::string& target, Value data) {
  if (!IsKnown(target)) return;
  Ask([=, this] { return Move{history.Pop(), target, data}; });
}

void Switcher::ReplaceCurrent(const std::string& target, Value data) {
  history.ReplaceCurrent(target, std::move(data));
}

void Switcher::Back() {
  Ask([this, asked = history.Peek()]() -> std::optional<Move> {
    // Somebody else has left the screen from which this was asked, or there is nowhere to go.
    if (history.Peek() != asked || history.Count() < 2) return {};
    const auto from = history.Pop();
    const auto to = history.Pop();  // its preparation puts it back
    return Move{from, to->Name, to->Data};
  });
}

void Switcher::Ask(Request request) {
  requests.Add(std::move(request));
  if (!isSwitching) Next();
}

void Switcher::Next() {
  isSwitching = true;
  while (!requests.IsEmpty()) {
    try {
      const auto move = requests.Dequeue()();
      if (!move) continue;
      return Switch(*move)->Play(lifetime, [this] {
        if (!current->Section->HasScreen()) Back();
        Next();
      });
    } catch (...) {
      LogCurrentException();
    }
  }
  isSwitching = false;
  Release();
}

void Switcher::Release() {
  Suspender->Finish(&suspendWhilePreparing);
  Suspender->Finish(&suspendWhileSwitching);
}

Queues::Step Switcher::Switch(const Move& move) {
  logger.Log([&] { return "Switch to: " + move.target; });
  last = current;
  Suspender->Delay(&suspendWhileSwitching, false);
  return Q::Script(Q::Yielding(), Leave(move.from), Enter(map.Get(move.target), move.data));
}

Queues::Step Switcher::Leave(const RouteHistory::Entry& from) {
  if (!last) return nullptr;
  return Q::Script(Do([=, this] {
                     if (from) Signals.FromStart.Dispatch(from->Name);
                   }),
                   While(last->Section->Out()), Do([=, this] {
                     if (from) Signals.FromFinish.Dispatch(from->Name);
                   }));
}

Queues::Step Switcher::Enter(const std::shared_ptr<RouteEntry>& entry, const Value& data) {
  return Q::Script(Do([this] { Suspender->Delay(&suspendWhilePreparing, false); }),
                   While(entry->Section->Prepare(entry->Name, data)), Do([=, this] {
                     Suspender->Finish(&suspendWhilePreparing);
                     history.Add(entry->Name, data);
                     current = entry;
                     Signals.ToStart.Dispatch(entry->Name);
                   }),
                   While(entry->Section->In()), Do([=, this] { Signals.ToFinish.Dispatch(entry->Name); }));
}

Queues::Step Switcher::Do(std::function<void()> what) { return Q::Delegation(lifetime, std::move(what)); }

Queues::Step Switcher::While(Queues::Step step) {
  return Q::Lazy([watch = lifetime.Watched(), step] { return watch.Alive() ? step : nullptr; });
}

}  // namespace Qel::Sections
