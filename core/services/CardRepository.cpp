/*
 * Fills the catalogue from the text that a config loader delivers, and answers from memory
 * afterwards. `LoadFrom` hands the text to `Read`, which stores teams and cards by their keys and
 * then links them; its result decides between `done` and `failed`. The lists of all cards and
 * teams are made when first asked for and then kept, so loading has to come before that.
 */
#include "core/services/CardRepository.h"

#include "base/Log.h"
#include "core/services/tools/CardsParser.h"

namespace Core::Services {

void CardRepository::LoadFrom(Tools::ICardsConfigLoader& loader, Lifetime& lifetime,
                              std::function<void()> done, std::function<void()> failed) {
  // The callback holds a bare `this`: the repository must live until the answer or the end of the
  // lifetime.
  loader.Load(
      lifetime, [this, done, failed](std::string text) { Read(std::move(text)) ? done() : failed(); },
      failed);
}

bool CardRepository::Read(std::string text) try {
  Tools::CardsParser parser(std::move(text));
  const auto& read = parser.Cards();
  for (const auto& team : parser.Teams()) teams[team->uid()] = team;
  cards.Reserve(read.Count());
  for (const auto& card : read) cards[card->id()] = card;
  for (const auto& [id, card] : cards) {  // not those of the text: a later card replaces one with the same id
    // A card whose team isn't in the catalogue is kept, without a link.
    if (const auto team = GetTeam(card->team_uid())) team->AddCard(card);
  }
  return true;
} catch (const std::exception& error) {
  Log::Error(std::string("The card catalogue can't be read: ") + error.what());
  return false;
}

List<std::shared_ptr<Models::Card>> CardRepository::GetMultiple(const std::vector<int>& ids) const {
  List<std::shared_ptr<Models::Card>> found;
  for (const int id : ids) found.Add(Get(id));
  return found;
}

const List<std::shared_ptr<Models::Card>>& CardRepository::All() const {
  if (!allCards) allCards = cards.Values();
  return *allCards;
}

const List<std::shared_ptr<Models::CardTeam>>& CardRepository::Teams() const {
  if (!allTeams) allTeams = teams.Values();
  return *allTeams;
}

}  // namespace Core::Services
