#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/models/CardTeam.h"

namespace Core::Services::Tools {

// Reads the text of the card catalogue: a JSON object with the arrays "cards" and "teams". It is read at the first use
// of one of the lists, which throws when the text is something else. A malformed entry is left out with a warning.
class CardsParser {
 public:
  explicit CardsParser(std::string text) : text(std::move(text)) {}

  const List<std::shared_ptr<Models::CardTeam>>& Teams() { return Catalogue().teams; }
  const List<std::shared_ptr<Models::Card>>& Cards() { return Catalogue().cards; }

 private:
  struct Lists {
    List<std::shared_ptr<Models::CardTeam>> teams;
    List<std::shared_ptr<Models::Card>> cards;
  };
  const Lists& Catalogue();

  std::string text;
  std::optional<Lists> catalogue;
};

}  // namespace Core::Services::Tools
