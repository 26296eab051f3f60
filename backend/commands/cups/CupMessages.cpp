/*
 * Turns a fixture of the timetable into the dictionaries that the client shows, with texts in the
 * reader's language. The description of a cup contains that of its kind, and adds what depends on
 * the moment and on the reader: whether it is open, the time left, and whether his line-up meets
 * the restriction.
 */
#include "backend/commands/cups/CupMessages.h"

#include <ctime>

#include "backend/GameServer.h"
#include "backend/commands/Lineups.h"
#include "backend/rules/Cup.h"
#include "engine/runtime/Runtime.h"

namespace Backend::CupMessages {

namespace {

std::string TimeOfDay(std::time_t moment, bool withSeconds) {
  std::tm local{};
  localtime_r(&moment, &local);
  char text[16];
  // The longer form, such as 20:15:30, has 8 characters, so the buffer has room to spare.
  return {text, std::strftime(text, sizeof text, withSeconds ? "%T" : "%R", &local)};
}

}  // namespace

int MillisUntil(std::int64_t moment) {
  using namespace std::chrono;
  // Rounds up, so that a client that waits this long isn't early: 1.2 milliseconds left become 2.
  const auto left = ceil<milliseconds>(sys_seconds(seconds(moment)) - Runtime::Current().clock.Wall());
  return static_cast<int>(std::clamp<std::int64_t>(left.count(), INT32_MIN, INT32_MAX));
}

ValueDictionary Config(const Rules::Fixture& fixture, const Player& reader) {
  const Rules::CupKind& kind = fixture.Kind();
  ValueDictionary restriction = Describe(kind.restriction);
  if (kind.restriction.oneClub) restriction["description"] = reader.Text("cups.one_club");
  // Otherwise the list would say "No restrictions" for a cup that replaces cards of his line-up.
  if (kind.type == Rules::EightRandom || kind.type == Rules::PickFromRandom)
    restriction["description"] = reader.Text("cups.with_" + std::string(kind.type));
  return {{"cup_type", kind.type},
          {"cup_brand", kind.brand},
          {"label", reader.Text("cups.label_" + std::string(kind.brand))},
          {"friendly", false},
          {"restriction", std::move(restriction)},
          {"max_users", Rules::Cup::Places}};
}

ValueDictionary Cup(const Rules::Fixture& fixture, int entrants, const Player& reader) {
  const auto date = [&](const char* key, std::int64_t moment, bool withSeconds) {
    return reader.Text(key, {{"time", TimeOfDay(moment, withSeconds)}});
  };
  // The start shows seconds only if cups can begin off the full minute: 90 seconds apart does, 120
  // doesn't.
  return {{"uid", fixture.Uid()},
          {"config", Config(fixture, reader)},
          {"num_users", entrants},
          {"open", fixture.IsOpen(reader.Server().timers.Now())},
          {"pretty_start_date", date("cups.starts_at", fixture.start, fixture.lobby->secondsApart % 60 != 0)},
          {"millis_until_start", MillisUntil(fixture.start)},
          {"pretty_join_date", date("cups.opens_at", fixture.Opens(), false)},
          {"millis_until_join", MillisUntil(fixture.Opens())},
          {"restriction_fulfillment", Fulfillment(reader, fixture.Kind().restriction)}};
}

}  // namespace Backend::CupMessages
