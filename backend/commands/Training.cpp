/*
 * Runs trainings, in which a player spends a training card to raise one of his player cards after
 * an hour. Each is a row that stays as history once it is done, so a card can be trained only
 * once. The end is found in two ways: a timer or a request marks due rows and tells the event,
 * while reading the gains goes by the clock alone. Both therefore agree even if the timer is late.
 */
#include "backend/commands/Training.h"

#include "backend/GameServer.h"
#include "backend/commands/Binder.h"

namespace Backend {

namespace {

constexpr int Hours = 1, Seconds = Hours * 60 * 60;

// `done` is set when its end has been told.
constexpr char Tables[] = R"(
  CREATE TABLE trainings (
    player TEXT REFERENCES players ON DELETE CASCADE,
    card INTEGER,
    training_card INTEGER NOT NULL,
    ends INTEGER NOT NULL,
    done INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (player, card)) STRICT;
  CREATE UNIQUE INDEX one_training_at_a_time ON trainings (player) WHERE NOT done;
)";

void FinishDue(GameServer& server) {
  // One statement both picks the due rows and marks them, so a training is told only once, however
  // many timers and requests get here.
  for (const auto& row : server.database.Run(
           "UPDATE trainings SET done = 1 WHERE NOT done AND ends <= ? RETURNING *", {server.timers.Now()}))
    server.events.Tell(TrainingDone{{server, row.Text("player")}, row.Int("card")});
}

void FinishAt(GameServer& server, std::int64_t moment) {
  // The timer only prompts a look at all due rows. If a request has finished the training before,
  // it finds nothing and does no harm.
  server.timers.At(moment, server.lifetime, [&server] { FinishDue(server); });
}

ValueDictionary Offer(const Player& player, const std::map<int, Rules::Values>& trained) {
  std::vector<int> players, trainingCards;
  for (const auto& [id, copies] : player.Cards()) {
    if (Rules::FactsOf(id).IsPlayer() && !trained.contains(id)) players.push_back(id);
    if (Rules::FactsOf(id).type == Core::Models::CardType::Training) trainingCards.push_back(id);
  }
  return {{"available_player_cards", players},
          {"available_training_cards", trainingCards},
          {"total_duration_h", Hours}};
}

ValueDictionary StateOf(const Player& player) {
  GameServer& server = player.Server();
  const auto trained = TrainingOf(player);
  ValueDictionary state{{"boosts", BoostsOf(trained)}};
  ValueList history;
  for (const auto& row :
       server.database.Run("SELECT * FROM trainings WHERE player = ? ORDER BY rowid", {player.uid})) {
    ValueDictionary item{{"player_card", row.Int("card")}, {"training_card", row.Int("training_card")}};
    if (row.Flag("done")) {
      item["pretty_date"] = DateText(player.Language(), "profile.moment", row.Long("ends"));
      history.Add(std::move(item));
    } else {
      // The lower bound covers a training that is due but not yet marked. The upper one keeps the
      // product at 1000 * 3600 = 3600000, which fits an int.
      const std::int64_t left = std::clamp<std::int64_t>(row.Long("ends") - server.timers.Now(), 0, Seconds);
      item["millis_left"] = static_cast<int>(1000 * left);
      state["in_progress"] = std::move(item);
    }
  }
  state["history"] = std::move(history);
  if (!state.Has("in_progress")) state["open"] = Offer(player, trained);
  return state;
}

void Train(Call& call) {
  const Player& player = call.player;
  const int card = call.Int("player_card"), trainingCard = call.Int("training_card");
  // Without this, a training whose time is up but whose timer hasn't run would still count as
  // running, and the request would be refused.
  FinishDue(call.server);
  if (call.server.database.First("SELECT 1 FROM trainings WHERE player = ? AND NOT done", {player.uid}))
    Refuse("training_running");
  const bool mayTrain =
      Rules::FactsOf(card).IsPlayer() && player.Copies(card) && !TrainingOf(player).contains(card);
  const bool mayUse =
      Rules::FactsOf(trainingCard).type == Core::Models::CardType::Training && player.Copies(trainingCard);
  if (!mayTrain || !mayUse) Refuse("training_card_unavailable");

  const std::int64_t ends = call.server.timers.Now() + Seconds;
  // All refusals come before this line, so a refused request costs no card.
  player.Take({.cards = {trainingCard}});
  call.server.database.Run("INSERT INTO trainings VALUES (?, ?, ?, ?, 0)",
                           {player.uid, card, trainingCard, ends});
  FinishAt(call.server, ends);
  call.Answer();
  player.Push("Training.Update", StateOf(player));
}

}  // namespace

std::map<int, Rules::Values> TrainingOf(const Player& player) {
  GameServer& server = player.Server();
  std::map<int, Rules::Values> gains;
  // A row counts from its due second even while it isn't marked: with `ends` at 5000 it is
  // included when the clock shows 5000.
  for (const auto& row :
       server.database.Run("SELECT * FROM trainings WHERE player = ? AND (done OR ends <= ?)",
                           {player.uid, server.timers.Now()}))
    gains[row.Int("card")] = Rules::FactsOf(row.Int("training_card")).values;
  return gains;
}

ValueList BoostsOf(const std::map<int, Rules::Values>& training) {
  ValueList boosts;
  for (const auto& [card, gain] : training)
    boosts.Add(ValueDictionary{{"card_id", card}, {"boost", gain.List()}, {"trained", true}});
  return boosts;
}

void AddTraining(GameServer& server) {
  server.database.Tables("training", {Tables});
  server.events.On<Started>([&server](const Started&) {
    // No training may last longer than an hour from the start, even if the clock was set back. At
    // 1000, an end of 9000 becomes 4600, while an end of 2000 stays.
    server.database.Run("UPDATE trainings SET ends = min(ends, ?) WHERE NOT done",
                        {server.timers.Now() + Seconds});
    for (const auto& row : server.database.Run("SELECT ends FROM trainings WHERE NOT done"))
      FinishAt(server, row.Long("ends"));
  });
  server.events.On<NamingCardsInUse>([&server](const NamingCardsInUse& event) {
    for (const auto& row :
         server.database.Run("SELECT * FROM trainings WHERE player = ?", {event.player.uid}))
      event.reasons.emplace(row.Int("card"), row.Flag("done") ? "binder.trained" : "binder.in_training");
  });
  // What still runs is done at once, because the player may have a training of his own.
  server.events.On<GuestMerged>([&server](const GuestMerged& event) {
    // Marking the rows done keeps them clear of the index that allows one running training for
    // each player. IGNORE skips a card that the player has trained himself, so his own row wins.
    // Rows moved here are never picked by `FinishDue`, so no event is told for them.
    server.database.Run(
        "UPDATE OR IGNORE trainings SET player = ?, done = 1, ends = min(ends, ?) WHERE player = ?",
        {event.player.uid, server.timers.Now(), event.guest.uid});
  });
  server.On("Training.Train", Train);
  server.On("Training.Update", [](Call& call) {
    FinishDue(call.server);
    call.Answer(StateOf(call.player));
  });
}

}  // namespace Backend
