#pragma once

#include <functional>
#include <stdexcept>
#include <string>

#include "base/collections/Dictionary.h"
#include "framework/states/IState.h"

namespace Qel::States::Paths {

// The states from a root down to one state, or those that a transition passes.
class StatePath {
 public:
  void Add(StatePtr state) { path.Add(std::move(state)); }
  const StatePtr& operator[](int index) const { return path[index]; }
  int IndexOf(const StatePtr& state) const { return path.IndexOf(state); }
  int Count() const { return path.Count(); }
  StatePath Reversed() const;
  std::string ToString() const;  // "[A,B,]"

 private:
  List<StatePtr> path;
};

class PathException : public std::logic_error {
 public:
  using std::logic_error::logic_error;
};

// Knows where each state stands in its tree, and the way from one to another.
class PathResolver {
 public:
  using StateDelegate = std::function<void(const StatePtr&)>;

  void AddState(const StatePtr& root) { AddState(root, StatePath()); }  // with everything below it
  const StatePath& PathFor(const StatePtr& state) const;
  // Calls `exit` for each state that is left, from the inside out, then `enter` for each that is reached.
  StatePath CallFromTo(const StatePtr& from, const StatePtr& to, const StateDelegate& exit,
                       const StateDelegate& enter) const;
  StatePath PathFromTo(const StatePtr& from, const StatePtr& to) const {
    return CallFromTo(from, to, {}, {});
  }

 private:
  void AddState(const StatePtr& state, StatePath path);
  Dictionary<StatePtr, StatePath> map;
};

}  // namespace Qel::States::Paths
