#include <algorithm>
#include <array>

#include "backend/GameServer.h"
#include "backend/actions/Actions.h"
#include "backend/catalogue/Clubs.h"
#include "backend/catalogue/Names.h"

// What a game server may want of a player between his sign-in and his first match. This one lets everybody play at
// once, but it takes what it is told.
namespace {

bool IsGerman(const WebCall& call) { return call.query.Get("locale") == "de"; }

// Each language has its own order.
using Countries = std::array<std::pair<const char*, const char*>, 16>;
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
  return std::ranges::any_of(Backend::Catalogue::Clubs, [&](const auto& club) { return club.uid == id; });
}
bool IsAddress(const std::string& text) {
  const auto at = text.find('@');
  return at != 0 && at != text.npos && at + 1 < text.size();
}

struct Field {
  const char* name;
  bool (*isRight)(const std::string& value);
  struct {
    const char *english, *german;
  } complaint;
};
constexpr Field Fields[] = {
    {"username",
     [](const std::string& name) { return !name.empty(); },
     {"What shall we call you?", "Wie sollen wir dich nennen?"}},
    {"email", IsAddress, {"That is no address.", "Das ist keine Adresse."}},
    {"country", IsCountry, {"Where do you live?", "Wo wohnst du?"}},
    {"legal_age",
     [](const std::string& answer) { return answer == "1"; },
     {"You have to be old enough.", "Du musst alt genug sein."}},
    {"favorite_club", IsClub, {"Which one is it?", "Welcher ist es?"}},
};

ValueDictionary Refuse(const char* reason) { return {{"error", reason}}; }

class Profiles {
 public:
  explicit Profiles(GameServer& server) : server(server) {}

  void Answer(const char* action, ValueDictionary (Profiles::*answer)(const WebCall&, Player)) {
    server.Action(action, [self = *this, answer](const WebCall& call) mutable {
      const auto player = self.server.accounts.FindSession(call.headers.Get("x-session-id"));
      return player ? (self.*answer)(call, *player) : Refuse("session_ended");
    });
  }

  ValueDictionary Update(const WebCall& call, Player player) {
    ValueDictionary errors;
    for (const Field& field : Fields) {
      const std::string* value = call.form.Find(field.name);
      if (value && !field.isRight(*value))
        errors[field.name] = IsGerman(call) ? field.complaint.german : field.complaint.english;
      if (value) player.record[field.name == std::string_view("username") ? "label" : field.name] = *value;
    }
    if (errors.IsEmpty()) server.players.Save(player);
    return {{"success", errors.IsEmpty()}, {"errors", errors}};
  }

  ValueDictionary OfferNames(const WebCall& call, Player player) {
    ValueList names;
    const int amount = std::clamp(std::atoi(call.form.Get("amount").c_str()), 0, 10);
    while (names.Count() < amount) names.Add(Backend::Catalogue::FriendlyName());
    player.record["offered_names"] = names;
    server.players.Save(player);
    return {{"current_username", player.record.Get("label")}, {"usernames", names}};
  }

  // Only one that was offered, or the one he has.
  ValueDictionary TakeName(const WebCall& call, Player player) {
    const Value name = call.form.Get("username");
    const auto* offered = player.record.Get("offered_names").If<ValueList>();
    if (name != player.record.Get("label") && !(offered && offered->Contains(name)))
      return Refuse("Conflict");
    player.record["label"] = name;
    player.record.Remove("offered_names");
    server.players.Save(player);
    return {};
  }

  ValueDictionary AcceptTerms(const WebCall& call, Player player) {
    if (const std::string* guest = call.form.Find("corvan_guest")) {
      player.record["corvan_guest"] = *guest == "1";
      server.players.Save(player);
    }
    return {};
  }

 private:
  GameServer& server;
};

ValueDictionary Choices(const WebCall& call) {
  ValueList countries, clubs;
  for (const auto& [id, name] : IsGerman(call) ? German : English)
    countries.Add(ValueDictionary{{"id", id}, {"name", name}});
  for (const auto& club : Backend::Catalogue::Clubs)
    clubs.Add(ValueDictionary{{"id", club.uid}, {"name", club.label}});
  return {{"country", IsGerman(call) ? "DE" : "GB"}, {"countries", countries}, {"clubs", clubs}};
}

}  // namespace

void AddProfileActions(GameServer& server) {
  // Nothing is missing: an empty answer says so.
  server.Action("user_profile/status", [](const WebCall&) { return ValueDictionary(); });
  server.Action("terms/status", [](const WebCall&) { return ValueDictionary(); });
  server.Action("registration/setup", Choices);

  Profiles profiles(server);
  profiles.Answer("user_profile/update", &Profiles::Update);
  profiles.Answer("username_generator/retrieve", &Profiles::OfferNames);
  profiles.Answer("username_generator/update", &Profiles::TakeName);
  profiles.Answer("terms/accept", &Profiles::AcceptTerms);
}
