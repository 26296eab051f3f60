#pragma once

#include "core/models/CardBoost.h"
#include "framework/models/EventModel.h"
#include "framework/models/IIdentificable.h"

class Context;

// A training card makes one of the player's cards stronger for good. The client shows the state that the server tells.
namespace CardTraining {

namespace Models {

using Qel::Models::Model;

class Pairing : public Model {
 public:
  int player_card() const { return Val("player_card", -1); }
  int training_card() const { return Val("training_card", -1); }
};

class InProgress : public Pairing {
 public:
  int millis_left() const { return Val("millis_left", -1); }
  bool IsValid() const { return !attributes().IsEmpty(); }
};

// A training may be started.
class Open : public Model {
 public:
  const auto& available_player_cards() const { return Get<std::vector<int>>("available_player_cards"); }
  const auto& available_training_cards() const { return Get<std::vector<int>>("available_training_cards"); }
  int total_duration_h() const { return Val("total_duration_h", -1); }
  bool IsValid() const { return !attributes().IsEmpty(); }
};

class HistoryItem : public Pairing, public Qel::Models::IIdentificable {
 public:
  std::string pretty_date() const { return Val("pretty_date", ""); }
  std::string uid() const override { return pretty_date(); }
};

// Each update replaces all of it.
class TrainingInfo : public Qel::Models::EventModel {
 public:
  const auto& history() const { return Get<List<std::shared_ptr<HistoryItem>>>("history"); }  // oldest first
  const auto& boosts() const { return Get<List<std::shared_ptr<Core::Models::CardBoost>>>("boosts"); }
  auto in_progress() const { return Val("in_progress", Make<InProgress>()); }
  auto open() const { return Val("open", Make<Open>()); }

  bool IsInProgress() const { return in_progress()->IsValid(); }
  bool IsOpen() const { return open()->IsValid(); }
  bool HasHistory() const { return !history().IsEmpty(); }

  void Update(ApiObject data) override;
};

}  // namespace Models

namespace Signals {
struct TrainingSignals {
  using Card = std::shared_ptr<const Core::Models::Card>;
  Signal<Card, Card> StartTrainingSignal;  // the player, and the training card
};
}  // namespace Signals

namespace Controllers {

// Both requests block input until they are answered. A refusal is shown, and leaves the state as it was.
class ITrainingController {
 public:
  virtual ~ITrainingController() = default;
  virtual Models::TrainingInfo& Info() = 0;
  virtual void RequestUpdate() = 0;
  virtual void Train(int playerCardId, int trainingCardId) = 0;  // the new state comes by itself
};

}  // namespace Controllers

namespace Localizers {

class ICardTrainingLocalizer {
 public:
  virtual ~ICardTrainingLocalizer() = default;
  virtual std::string NoPlayerCardsNotification() const = 0;
  virtual std::string NoTrainingCardsNotification() const = 0;
  // Empty unless a training is open.
  virtual std::string TrainingDuration(const Models::TrainingInfo& info) const = 0;
  virtual std::string CardType(const std::string& type) const = 0;  // "player" or "training"
};

}  // namespace Localizers

struct Bindings {
  static void Perform(Context& context);
  static void NameTypes();
};

}  // namespace CardTraining
