/*
 * Keeps two digests of coming cups: the seconds until the next start per lobby, and the cups with
 * a reminder. Each message replaces the former content, and its entries become models before they
 * are stored. A start that is missing reads as NoCupStart, which callers must test for before they
 * calculate with it.
 */
#pragma once

#include "tournament/cups/models/Filters.h"

// What the player knows of coming cups outside their screens.
namespace Tournament::Models {

class CupsLobbyStart : public Qel::Models::EventModel {
 public:
  static constexpr int NoCupStart = -1;
  std::string room_name() const { return Val("room_name", ""); }
  int next_in_sec() const { return Val("next_in_sec", NoCupStart); }
};

// When the next cup of each lobby begins, in seconds from the message.
class SummaryInfo : public Qel::Models::EventModel {
 public:
  static constexpr int NoCupStart = CupsLobbyStart::NoCupStart;
  using Starts = List<std::shared_ptr<CupsLobbyStart>>;

  const Starts& next_cup_starts() const { return Get<Starts>("next_cup_starts"); }
  bool HasNextCupStart() const { return NextCupInSec() != NoCupStart; }
  int NextCupInSec() const {
    int earliest = NoCupStart;
    for (const auto& start : next_cup_starts()) {
      const int seconds = start->next_in_sec();
      // NoCupStart is skipped because -1 would pass for the smallest number: -1, 300 and 120 give
      // 120. With nothing but -1, or no entries, the result stays NoCupStart.
      if (seconds != NoCupStart && (earliest == NoCupStart || seconds < earliest)) earliest = seconds;
    }
    return earliest;
  }
  int NextCupInSecForLobbyName(const std::string& lobbyName) const {
    int seconds = NoCupStart;
    // If a lobby is listed twice, the last entry counts; a lobby that isn't listed gives
    // NoCupStart.
    for (const auto& start : next_cup_starts())
      if (start->room_name() == lobbyName) seconds = start->next_in_sec();
    return seconds;
  }

  void Update(ApiObject data) override {
    Clear(false);
    NestAll<CupsLobbyStart>(data, "next_cup_starts");
    EventModel::Update(std::move(data));
  }
};

// The cups that the player wants to be reminded of, the most pressing first.
class CupsReminderSummary : public Qel::Models::EventModel {
 public:
  using Cups = List<std::shared_ptr<Cup>>;

  const Cups& cups() const { return Get<Cups>("cups"); }
  bool HasFirstCup() const { return !cups().IsEmpty(); }
  std::shared_ptr<Cup> FirstCup() const { return HasFirstCup() ? cups()[0] : nullptr; }

  void Update(ApiObject data) override {
    NestAll<Cup>(data, "cups");
    // Sorted before the update, so that listeners and FirstCup get the final order. An open cup in
    // 600 seconds comes before a closed one in 60. A message without cups stores an empty list.
    Cups sorted = data.Get("cups").IsNull() ? Cups() : data.Get("cups").As<Cups>();
    Filters::CupsOrder().Filter(sorted);
    data["cups"] = Value::Of(std::move(sorted));
    EventModel::Update(std::move(data));
  }
};

}  // namespace Tournament::Models
