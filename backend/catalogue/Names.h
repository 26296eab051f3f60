#pragma once

#include <string>
#include <unordered_set>

#include "base/Random.h"

namespace Backend::Catalogue {

// The part of the world that a name sounds like. Names are put together from invented syllables, and belong to no real
// person.
enum class Region { North, East, South, West, Coast };

struct Person {
  std::string name;
  std::string surname;
  std::string nationality;  // three letters
};

// Invents people. No surname comes twice.
class Names {
 public:
  explicit Names(Random& random) : random(random) {}
  Person Next(Region region);

 private:
  Random& random;
  std::unordered_set<std::string> used;
};

// Makes up a name for a player who hasn't chosen one himself.
std::string FriendlyName(Random& random);

}  // namespace Backend::Catalogue
