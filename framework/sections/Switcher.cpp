/*
 * Runs screen switches one after another. The navigation calls queue a closure, which `Next` turns
 * into a `Move` only when its turn comes, so it works on the history that earlier switches have
 * left. `Switch` then builds the script: `Leave` takes the old screen out, `Enter` prepares the
 * new one, and `Show` records it in the history and brings it in. If no screen stands at the end,
 * `Recover` queues a way back. Input is released when the queue is empty.
 */
#include "framework/sections/Switcher.h"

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
    // The old entry has to be read before the history is cleared. `Show` adds the target itself,
    // so the root is added here only if it isn't the target: with root R, [A, B] becomes [R] and
    // then [R, C] for target C, but [] and then [R] for target R.
    const Move move{history.Peek(), target, data, target == root};
    history.Clear();
    if (target != root) history.Add(root, rootData);
    return move;
  });
}

void Switcher::ForgetAndTo(const std::string& target, Value data) {
  if (!IsKnown(target)) return;
  // Popping instead of peeking drops the old screen from the way back: from [A, B], a switch to C
  // leaves [A, C].
  Ask([=, this] { return Move{history.Pop(), target, data}; });
}

void Switcher::ReplaceCurrent(const std::string& target, Value data) {
  history.ReplaceCurrent(target, std::move(data));
}

void Switcher::Back() {
  // Entries are compared by pointer, so a route entered anew counts as a different screen. From
  // [A, B, C] the first call pops C and B, and `Show` adds a new entry for B; a second call made
  // before that finds another top entry and is dropped.
  Ask([this, asked = history.Peek()]() -> std::optional<Move> {
    // Another switch has left the screen from which this one was requested, or the history is empty.
    if (history.Peek() != asked || history.Count() < 2) return {};
    const auto from = history.Pop();
    const auto to = history.Pop();  // its preparation puts it back
    return Move{from, to->Name, to->Data, true};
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
      // Returning here keeps `isSwitching` set, so requests made meanwhile only queue up; the
      // callback resumes the loop.
      return Switch(*move)->Play(lifetime, [this, move = *move] {
        if (!current) Recover(move);
        Next();
      });
    } catch (...) {
      LogCurrentException();
    }
  }
  isSwitching = false;
  Release();
}

// Leads back to the last screen. If that fails, too, it tries the ones before it and finally the root, unless a later
// switch has brought up a screen.
void Switcher::Recover(const Move& failed) {
  // Requests already queued run before this one, so a screen may stand by then.
  requests.Add([this, failed]() -> std::optional<Move> {
    if (current) return {};
    // Each failed attempt uses up one entry, so this ends. From [A, B] with a failed switch to C
    // it tries B, then A, then the root without data, and gives up if that fails as well.
    if (const auto to = history.Count() > 0 ? history.Pop() : failed.from)
      return Move{nullptr, to->Name, to->Data, true};
    const Move lastResort{nullptr, map.Root()->Name, {}};
    if (failed.target == lastResort.target && failed.data.IsNull()) return {};
    return lastResort;
  });
}

void Switcher::Release() {
  Suspender->Finish(&suspendWhilePreparing);
  Suspender->Finish(&suspendWhileSwitching);
}

Queues::Step Switcher::Switch(const Move& move) {
  logger.Log([&] { return "Switch to: " + move.target; });
  // `Leave` reads `last` while the script is being built, so it must be set before. It is null
  // after a failed switch, and then there is nothing to take out.
  last = current;
  Suspender->DelayForSwitch(&suspendWhileSwitching);
  return Q::Script(Q::Yielding(), Leave(move.from), Enter(map.Get(move.target), move.data),
                   Do([=, this] { focus.EnterScreen({move.target, history.Count()}, move.isBack); }));
}

Queues::Step Switcher::Leave(const RouteHistory::Entry& from) {
  if (!last) return nullptr;
  return Q::Script(Do([=, this] {
                     if (!from) return;
                     Signals.FromStart.Dispatch(from->Name);
                     focus.LeaveScreen();
                   }),
                   last->Section->Out(), Do([=, this] {
                     if (from) Signals.FromFinish.Dispatch(from->Name);
                   }));
}

Queues::Step Switcher::Enter(const std::shared_ptr<RouteEntry>& entry, const Value& data) {
  return Q::Script(Do([this] { Suspender->DelayForSwitch(&suspendWhilePreparing); }),
                   entry->Section->Prepare(entry->Name, data), Q::Lazy(lifetime, [=, this] {
                     Suspender->Finish(&suspendWhilePreparing);
                     // Whether a screen stands is known only after `Prepare`, so this is decided
                     // in a callback. A null `current` makes `Next` call `Recover`.
                     current = entry->Section->HasScreen() ? entry : nullptr;
                     return current ? Show(entry, data) : nullptr;
                   }));
}

Queues::Step Switcher::Show(const std::shared_ptr<RouteEntry>& entry, const Value& data) {
  // Added before ToStart is raised, so its listeners already find the new entry on top. The last
  // step takes it off again if the screen is gone by then.
  history.Add(entry->Name, data);
  return Q::Script(Do([=, this] { Signals.ToStart.Dispatch(entry->Name); }), entry->Section->In(),
                   Do([=, this] {
                     if (entry->Section->HasScreen()) return Signals.ToFinish.Dispatch(entry->Name);
                     history.Pop();
                     current = nullptr;
                   }));
}

Queues::Step Switcher::Do(std::function<void()> what) { return Q::Delegation(lifetime, std::move(what)); }

}  // namespace Qel::Sections
