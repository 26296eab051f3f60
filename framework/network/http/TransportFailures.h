#pragma once

#include <set>
#include <string>

// Remembers the error sentences of the network library. They reach the notifier in the same key as texts for the
// player, and this tells them apart. Main thread only.
namespace Qel::Network::Http::TransportFailures {

inline std::set<std::string> recent;

inline void Note(const std::string& sentence) {
  constexpr std::size_t Kept = 256;
  if (recent.size() >= Kept) recent.clear();
  recent.insert(sentence);
}

inline bool Contain(const std::string& message) { return recent.contains(message); }

}  // namespace Qel::Network::Http::TransportFailures
