#include "base/Lifetime.h"

#include <algorithm>

#include "base/Log.h"

std::uint64_t Lifetime::OnEnd(Callback callback) {
  if (Ended()) {
    callback();
    return 0;
  }
  callbacks.emplace_back(++last, std::move(callback));
  return last;
}

void Lifetime::Forget(std::uint64_t number) {
  auto found = std::lower_bound(callbacks.begin(), callbacks.end(), number,
                                [](const auto& entry, std::uint64_t wanted) { return entry.first < wanted; });
  if (found != callbacks.end() && found->first == number) callbacks.erase(found);
}

void Lifetime::End() {
  alive.reset();
  while (!callbacks.empty()) {
    Callback callback = std::move(callbacks.back().second);
    callbacks.pop_back();
    try {
      callback();
    } catch (...) {
      Log::Exception(std::current_exception());
    }
  }
}
