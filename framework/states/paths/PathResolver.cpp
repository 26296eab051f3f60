/*
 * Stores for each registered state the path from its root, and derives transitions from two such
 * paths. `AddState` fills the map while it walks down the children; `CallFromTo` cuts off the
 * beginning that both paths share, exits the rest of one upwards and enters the rest of the other
 * downwards.
 */
#include "framework/states/paths/PathResolver.h"

#include <algorithm>

namespace Qel::States::Paths {

StatePath StatePath::Reversed() const {
  StatePath reversed = *this;
  std::ranges::reverse(reversed.path);
  return reversed;
}

std::string StatePath::ToString() const {
  std::string text = "[";
  for (const StatePtr& state : path) text += state->ToString() + ",";
  return text + "]";
}

void PathResolver::AddState(const StatePtr& state, StatePath path) {
  // Also stops a cycle among the children, which would otherwise recurse without end.
  if (map.ContainsKey(state)) throw PathException("There is already a path to: " + state->ToString());
  path.Add(state);
  map[state] = path;
  for (const StatePtr& child : state->Children()) AddState(child, path);
}

const StatePath& PathResolver::PathFor(const StatePtr& state) const {
  if (!map.ContainsKey(state)) throw std::out_of_range("The machine doesn't know the state.");
  return map.Get(state);
}

StatePath PathResolver::CallFromTo(const StatePtr& from, const StatePtr& to, const StateDelegate& exit,
                                   const StateDelegate& enter) const {
  const auto pathOf = [this](const StatePtr& state, const char* role) -> const StatePath& {
    if (map.ContainsKey(state)) return map.Get(state);
    throw PathException("PathResolver doesn't know about state: " + (state ? state->ToString() : "none") +
                        role);
  };
  // Both lookups come before the callbacks, so an unknown state throws while nothing has been left
  // yet.
  const StatePath& up = pathOf(from, " (from)");
  const StatePath& down = pathOf(to, " (to)");

  // The states above this one are common to both.
  int common = 0;
  while (common < up.Count() && common < down.Count() && up[common] == down[common]) ++common;

  // An ancestor to which the way leads, or from which it comes, is part of it, but neither left nor reached.
  StatePath way;
  // From [R,A,B] to [R,C] `common` is 1: B and A are exited, C is entered, and the way is [B,A,C].
  // From [R,A,B] to [R,A] it is 2: only B is exited, and the way is [B,A].
  for (int i = up.Count() - 1; i >= common; --i) way.Add(up[i]);
  // A stored path ends with its own state and so isn't empty; `common` is at least 1 here.
  if (common == down.Count() || common == up.Count()) way.Add(up[common - 1]);
  for (int i = common; i < down.Count(); ++i) way.Add(down[i]);

  if (exit) {
    for (int i = up.Count() - 1; i >= common; --i) exit(up[i]);
  }
  if (enter) {
    for (int i = common; i < down.Count(); ++i) enter(down[i]);
  }
  return way;
}

}  // namespace Qel::States::Paths
