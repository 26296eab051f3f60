/*
 * Answers the requests with which a client fills in a player's profile, picks a name and accepts
 * the terms. The answers are kept as facts of the player, and the status actions add a "needs_"
 * key for whatever is still to be done, so an empty answer means that nothing is left. One table,
 * Fields, drives both the check of a form and the list of what is required. A generated name takes
 * two calls: the offer is stored first, and then one of its names can be taken.
 */
#include <algorithm>
#include <array>

#include "backend/GameServer.h"
#include "backend/catalogue/Clubs.h"
#include "backend/catalogue/Names.h"
#include "base/text/Utf8.h"

namespace Backend {

// What a game server may want of a player between his sign-in and his first match. A guest plays at once; an account
// has to accept the terms and complete its profile.
namespace {

bool IsGerman(const WebCall& call) { return call.query.Get("locale") == "de"; }

// Sorted by name, so each language has its own order.
using Countries = std::array<std::pair<const char*, const char*>, 16>;
// IsCountry reads its ids from this table alone, so an id in the German one has to be here too.
constexpr Countries English{{{"AT", "Austria"},
                             {"BE", "Belgium"},
                             {"CZ", "Czechia"},
                             {"DK", "Denmark"},
                             {"FR", "France"},
                             {"DE", "Germany"},
                             {"GH", "Ghana"},
                             {"GB", "Great Britain"},
                             {"IT", "Italy"},
                             {"NL", "Netherlands"},
                             {"NO", "Norway"},
                             {"PL", "Poland"},
                             {"PT", "Portugal"},
                             {"ES", "Spain"},
                             {"SE", "Sweden"},
                             {"CH", "Switzerland"}}};
// Umlauts count as their plain letters: Dänemark comes before Deutschland, and Österreich between
// Norwegen and Polen.
constexpr Countries German{{{"BE", "Belgien"},
                            {"DK", "Dänemark"},
                            {"DE", "Deutschland"},
                            {"FR", "Frankreich"},
                            {"GH", "Ghana"},
                            {"GB", "Großbritannien"},
                            {"IT", "Italien"},
                            {"NL", "Niederlande"},
                            {"NO", "Norwegen"},
                            {"AT", "Österreich"},
                            {"PL", "Polen"},
                            {"PT", "Portugal"},
                            {"SE", "Schweden"},
                            {"CH", "Schweiz"},
                            {"ES", "Spanien"},
                            {"CZ", "Tschechien"}}};

bool IsCountry(const std::string& id) {
  return std::ranges::any_of(English, [&](const auto& country) { return country.first == id; });
}
bool IsClub(const std::string& id) {
  return std::ranges::any_of(Catalogue::Clubs, [&](const auto& club) { return club.uid == id; });
}
// Wants something on both sides of the first "@": "a@b" passes, "@b" and "a@" don't. The limit of
// 254 counts bytes, not characters.
bool IsAddress(const std::string& text) {
  const auto at = text.find('@');
  return at != 0 && at != text.npos && at + 1 < text.size() && text.size() <= 254 && IsUtf8(text);
}

bool IsNewName(const std::string& name) {
  return Player::IsName(name) && ToCodePoints(name).size() >= Player::ShortestNewName;
}

struct Field {
  std::string_view name;
  bool (*isRight)(const std::string& value);
  bool isRequired;  // for accounts; guests need none
};
// The names serve as form fields, as facts, and as the ends of the "needs_" keys and of the
// complaint texts. "username" is never stored as a fact, since it becomes the player's name.
constexpr Field Fields[] = {
    {"username", IsNewName, false},
    {"email", IsAddress, false},
    {"country", IsCountry, true},
    {"legal_age", [](const std::string& answer) { return answer == "1"; }, true},
    {"favorite_club", IsClub, true},
};

ValueDictionary ProfileStatus(const WebCall&, const Player& player) {
  ValueDictionary status;
  for (const Field& field : Fields) {
    const std::string name(field.name);
    if (field.isRequired && !player.IsGuest() && player.Fact(name).IsNull()) status["needs_" + name] = true;
  }
  return status;
}

// Checks everything before it stores anything, so one bad field leaves the whole profile as it
// was. With a right country and the email "a@", the answer holds a complaint for "email" and the
// country isn't kept.
ValueDictionary UpdateProfile(const WebCall& call, const Player& player) {
  ValueDictionary errors, given;
  for (const Field& field : Fields) {
    const std::string name(field.name), *value = call.form.Find(name);
    // A missing field is no error, even a required one; ProfileStatus goes on asking for it.
    if (!value) continue;
    given[name] = *value;
    if (!field.isRight(*value)) errors[name] = Text(call.query.Get("locale"), "account.complaint." + name);
  }
  if (!errors.IsEmpty()) return {{"success", false}, {"errors", errors}};
  for (const auto& [name, value] : given)
    name == "username" ? player.Rename(value.As<std::string>()) : player.SetFact(name, value);
  return {{"success", true}, {"errors", errors}};
}

ValueDictionary OfferNames(const WebCall& call, const Player& player) {
  ValueList names;
  // Text that is no number counts as 0 and so gives no names; "50" gives 10.
  const long amount = std::clamp(std::strtol(call.form.Get("amount").c_str(), nullptr, 10), 0L, 10L);
  while (names.Count() < amount) names.Add(Catalogue::FriendlyName(player.Server().random));
  // TakeName checks against this list, and a new offer replaces the one before.
  player.SetFact("offered_names", names);
  return {{"current_username", player.Name()}, {"usernames", names}};
}

// Accepts only names that were offered, and the present one.
ValueDictionary TakeName(const WebCall& call, const Player& player) {
  const std::string& name = call.form.Get("username");
  const Value offered = player.Fact("offered_names");
  if (name != player.Name() && (offered.IsNull() || !offered.As<ValueList>().Contains(Value(name))))
    Refuse("Conflict");
  // Has to come before Rename, after which the two names would be equal. Connect in Session.cpp
  // keeps a name chosen this way when it links the guest with an account.
  if (name != player.Name()) player.SetFact("chose_name", true);
  player.Rename(name);
  // An offer serves once. After this, only the present name passes until OfferNames is called
  // again.
  player.SetFact("offered_names", {});
  return {};
}

ValueDictionary TermsStatus(const WebCall&, const Player& player) {
  if (player.IsGuest() || !player.Fact("accepted_terms").IsNull()) return {};
  return {{"needs_terms", true}};
}

ValueDictionary AcceptTerms(const WebCall& call, const Player& player) {
  player.SetFact("accepted_terms", player.Server().timers.Today().Text());
  if (const std::string* guest = call.form.Find("corvan_guest"))
    player.SetFact("corvan_guest", *guest == "1");
  return {};
}

ValueDictionary Choices(const WebCall& call) {
  ValueList countries, clubs;
  for (const auto& [id, name] : IsGerman(call) ? German : English)
    countries.Add(ValueDictionary{{"id", id}, {"name", name}});
  for (const auto& club : Catalogue::Clubs)
    clubs.Add(ValueDictionary{{"id", club.uid}, {"name", club.label}});
  // Every locale but "de" gets the English names, and with them "GB" as the country.
  return {{"country", IsGerman(call) ? "DE" : "GB"}, {"countries", countries}, {"clubs", clubs}};
}

}  // namespace

void AddProfileActions(GameServer& server) {
  server.Action("registration/setup", Choices);
  server.PlayerAction("user_profile/status", ProfileStatus);
  server.PlayerAction("user_profile/update", UpdateProfile);
  server.PlayerAction("username_generator/retrieve", OfferNames);
  server.PlayerAction("username_generator/update", TakeName);
  server.PlayerAction("terms/status", TermsStatus);
  server.PlayerAction("terms/accept", AcceptTerms);
}

}  // namespace Backend
