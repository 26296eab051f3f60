/*
 * Looks up and changes what belongs to one player, with his uid as the key. Name, facts and outbox
 * are in the database, while his whereabouts and his connection are kept by `server->players`;
 * nothing is cached here, so each call reads the present state. For a computer player, club,
 * country and emblem come from the catalogue instead. Changes tell events, and messages to the
 * client wait for the commit.
 */
#include "backend/club/Player.h"

#include <unicode/uloc.h>

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/catalogue/Emblems.h"
#include "base/Json.h"
#include "base/text/Utf8.h"

namespace Backend {

namespace {

// A uid without a row gives an empty text, not an error.
std::string Column(const Player& player, const std::string& column) {
  const auto row = player.Server().database.First("SELECT * FROM players WHERE uid = ?", {player.uid});
  return row ? row->Text(column) : "";
}

std::string CountryOf(const Player& player) {
  if (player.Computer()) return player.Computer()->country;
  // ICU wants a locale, so the country is put behind the undetermined language: "und_DE" gives
  // "DEU". An unknown country gives an empty text, and `User` then leaves its key out.
  return uloc_getISO3Country(("und_" + player.Fact("country").TextOr("")).c_str());
}

}  // namespace

std::string_view NameOf(Mode mode) { return mode == Mode::Classic ? "classic" : "head_to_head"; }

// Old players' files may hold names that aren't UTF-8.
std::string Player::Name() const { return FromCodePoints(ToCodePoints(Column(*this, "name"))); }

// The length counts code points, not bytes, so 24 letters "É" are allowed although they take 48
// bytes. Empty names, names of nothing but spaces, and the control characters below 0x20 and from
// 0x7F to 0x9F are not.
bool Player::IsName(const std::string& name) {
  const std::u32string letters = ToCodePoints(name);
  const auto isControl = [](char32_t letter) { return letter < U' ' || (letter >= 0x7F && letter < 0xA0); };
  return IsUtf8(name) && name.find_first_not_of(' ') != name.npos && letters.size() <= LongestName &&
         std::ranges::none_of(letters, isControl);
}

void Player::Rename(const std::string& name) const {
  if (!IsName(name)) Refuse("account.bad_name");
  server->database.Run("UPDATE players SET name = ? WHERE uid = ?", {name, uid});
  server->events.Tell(LooksChanged{*this});
}

bool Player::IsGuest() const { return Column(*this, "kind") == "guest"; }

std::string Player::HomeClub() const {
  return Computer() ? std::string(Computer()->club) : Fact("home_club").TextOr("");
}

ValueDictionary Player::Emblem() const {
  if (Computer()) return Computer()->emblem;
  // The layers are checked at each reading, so a stored emblem whose options have since gone from
  // the catalogue turns into the first emblem.
  return Catalogue::EmblemOfLayers(Fact("emblem_layers")).value_or(Catalogue::FirstEmblem());
}

ValueDictionary Player::User() const {
  ValueDictionary user{{"uid", uid},
                       {"label", Name()},
                       {"level_classic", Level(Mode::Classic)},
                       {"level_h2h", Level(Mode::HeadToHead)},
                       {"division_icon_classic", "last"},  // everybody begins at the bottom
                       {"emblem", Emblem()},
                       {"guest", IsGuest()}};
  if (const std::string country = CountryOf(*this); !country.empty()) user["country_iso3"] = country;
  if (Computer()) user["ai"] = true;
  // Listeners write into `user` itself, so this has to come after the keys above and before the
  // return.
  server->events.Tell(DescribingUser{*this, user});
  return user;
}

std::string Player::Password() const { return Column(*this, "token"); }

Value Player::Fact(const std::string& name) const {
  const auto row =
      server->database.First("SELECT json FROM facts WHERE player = ? AND name = ?", {uid, name});
  return row ? row->Json("json") : Value();
}

void Player::SetFact(const std::string& name, const Value& value) const {
  const std::string json = Json::Write(value);
  // Checked before either statement, so a refused value leaves the old fact in place.
  if (!IsUtf8(json)) Refuse("server.bad_request", name);
  if (value.IsNull())
    server->database.Run("DELETE FROM facts WHERE player = ? AND name = ?", {uid, name});
  else
    server->database.Run("INSERT OR REPLACE INTO facts VALUES (?, ?, ?)", {uid, name, json});
}

// A free player has no entry, because `Move` removes it.
Whereabouts Player::Where() const { return server->players.whereabouts.Get(uid); }

void Player::RequireFree() const {
  // In the order of `Whereabouts`: `PreMatch` is 2 and gives "club.busy.pre_match". The first is a
  // filler, as a free player isn't refused.
  constexpr const char* Reasons[] = {"", "searching", "pre_match", "match", "cup"};
  if (!IsFree()) Refuse(std::string("club.busy.") + Reasons[static_cast<int>(Where())]);
}

// A computer player is checked but not moved, so he can be in several matches at once.
void Player::Begin(Whereabouts where) const {
  RequireFree();
  if (!Computer()) server->players.Move(*this, where);
}

// The comparison keeps a late call, such as the end of a search, from freeing a player who is
// already in a match.
void Player::End(Whereabouts where) const {
  if (Where() == where) server->players.Move(*this, Whereabouts::Free);
}

bool Player::IsConnected() const { return server->players.visits.ContainsKey(uid); }

bool Player::IsReady() const { return server->players.visits.Get(uid).isReady; }

std::string Player::World() const { return server->players.visits.Get(uid).world; }

std::string Player::Language() const { return Fact("language").TextOr("en"); }

std::string Player::Text(const std::string& key, const ValueDictionary& values) const {
  return Backend::Text(Language(), key, values);
}

void Player::Push(const std::string& command, ValueDictionary message) const {
  // The lambda holds copies, because it runs when the caller's arguments may be gone. The client
  // is looked up only then, so a connection that has ended in the meantime gets nothing.
  server->database.AfterCommit([player = *this, command, message = std::move(message)] {
    if (ConnectedClient* client = player.server->realtime.Find(player.uid)) client->Send(command, message);
  });
}

void Player::PushUser() const {
  if (!IsConnected()) return;
  ValueDictionary user = User();
  // These keys are added here and not in `User`, whose result others may see too.
  server->events.Tell(DescribingMe{*this, user});
  Push("Me.User", std::move(user));
}

// Stored in the wire format, because JSON would lose the exact types of numbers and arrays.
void Player::Post(const std::string& command, const ValueDictionary& message) const {
  // He has no client to fetch it, so the row would stay for good.
  if (Computer()) return;
  const std::string bytes = Wire::Encode(message);
  server->database.Run("INSERT INTO outbox (player, command, message) VALUES (?, ?, ?)",
                       {uid, command, std::vector<std::uint8_t>(bytes.begin(), bytes.end())});
  // If he can be interrupted already, the message goes out after this transaction. Otherwise it
  // waits for a later `Attend`.
  server->players.Attend(*this);
}

}  // namespace Backend
