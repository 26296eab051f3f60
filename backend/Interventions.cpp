/*
 * Tests queue changes to answers in `wanted`, and the server takes one when an answer of that name
 * is ready. A delayed answer sits in `waiting` until its time has come or its name is released,
 * and both ways go through `Send`. Delays count in unscaled time and are checked once a frame.
 */
#include "backend/Interventions.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"

namespace Backend {

Interventions::Interventions(Runtime& runtime) : runtime(runtime) {
  runtime.On(FrameStep::Routines, lifetime, [this] {
    // An infinite delay gives an infinite due time, which no frame reaches, so only `Release`
    // sends such an answer.
    Send([now = this->runtime.clock.UnscaledTime()](const Waiting& answer) { return answer.due <= now; });
  });
}

void Interventions::Next(const std::string& name, Intervention intervention, int times) {
  for (; times > 0; --times) wanted.emplace_back(name, intervention);
}

void Interventions::Release(const std::string& name) {
  Send([&](const Waiting& answer) { return answer.name == name; });
}

Interventions::Wanted::iterator Interventions::Find(const std::string& name, const std::string& player) {
  return std::ranges::find_if(wanted, [&](const auto& entry) {
    return entry.first == name && (entry.second.player.empty() || entry.second.player == player);
  });
}

// Only looks: the entry stays queued for `Take`.
bool Interventions::Refuses(const std::string& name, const std::string& player) {
  const auto found = Find(name, player);
  return found != wanted.end() && !found->second.error.empty();
}

Intervention Interventions::Take(const std::string& name, const std::string& player) {
  const auto found = Find(name, player);
  if (found == wanted.end()) return {};
  Intervention taken = std::move(found->second);
  wanted.erase(found);
  return taken;
}

void Interventions::Later(const std::string& name, double delay, Callback<> send) {
  waiting.push_back({name, runtime.clock.UnscaledTime() + delay, std::move(send)});
}

void Interventions::Send(const std::function<bool(const Waiting&)>& isDue) {
  // Stable, so that answers due together leave in the order in which they were queued.
  auto due = std::stable_partition(waiting.begin(), waiting.end(),
                                   [&](const auto& answer) { return !isDue(answer); });
  std::vector<Waiting> ready(std::make_move_iterator(due), std::make_move_iterator(waiting.end()));
  // The list is settled before anything is sent, because a callback that calls `Later` adds to it
  // and may invalidate its iterators.
  waiting.erase(due, waiting.end());
  for (auto& answer : ready) answer.send();
}

}  // namespace Backend
