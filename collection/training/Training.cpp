/*
 * Connects card training to the server and to the rest of the client. TrainingController sends the
 * two requests and keeps the one TrainingInfo, which changes only through an Update answer without
 * an error. The schemas describe both messages, so a new field has to be added there as well as to
 * the models. Bindings::Perform joins the controller, signals, localizer, views and start
 * commands, and has to run before the section can be opened by name.
 */
#include "collection/training/Training.h"

#include "collection/training/Views.h"
#include "core/ModuleBoot.h"
#include "core/models/Error.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"

namespace CardTraining {

// Puts an empty value in place of each missing part, so every update speaks about all four. If
// only "open" arrives, "in_progress" becomes empty and IsInProgress() turns false.
void Models::TrainingInfo::Update(ApiObject data) {
  for (const char* part : {"history", "boosts", "in_progress", "open"})
    if (!data.Has(part)) data[part] = Value();
  NestAll<HistoryItem>(data, "history");
  NestAll<Core::Models::CardBoost>(data, "boosts");
  Nest<InProgress>(data, "in_progress");
  Nest<Open>(data, "open");
  // Comes last: the parts must already be nested as models, and data is given away here.
  EventModel::Update(std::move(data));
}

namespace {

using Controllers::ITrainingController;
using Signals::TrainingSignals;

namespace Message::Training {
constexpr const char *Update = "Training.Update", *Train = "Training.Train";
}

struct TrainingSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  TrainingSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The base of three descriptions: the history entries and the running training add their own
    // fields to it, and the Train request uses it as it is.
    const BasicSchema Pairing{{"player_card", Integer}, {"training_card", Integer}};
    const BasicSchema Open{{"available_player_cards", IntegerArray},
                           {"available_training_cards", IntegerArray},
                           {"total_duration_h", Integer}};
    // The parts of the state lie at the top level of the answer, next to the error, where
    // TrainingInfo::Update looks for them.
    const BasicSchema State{{"history", ArrayOf(Pairing + BasicSchema{{"pretty_date", String}})},
                            {"boosts", ArrayOf(CardBoost)},
                            {"in_progress", Pairing + BasicSchema{{"millis_left", Integer}}},
                            {"open", Open}};
    DescriptionFor(Message::Training::Update).Response(Error + State);
    // The answer to Train has no state, only a possible error. The new state comes in an Update
    // message.
    DescriptionFor(Message::Training::Train).Request(Pairing).Response(Error);
  }
};

class TrainingController : public Core::Controllers::Base::ApiController, public ITrainingController {
  // Hands out the same object each time. Updates change it in place, so a reference stays good for
  // as long as the controller lives.
  Models::TrainingInfo& Info() override { return info; }
  void RequestUpdate() override { Ask(Message::Training::Update); }
  void Train(int playerCardId, int trainingCardId) override {
    // The keys decide which card is which, and both ids are plain integers, so the compiler won't
    // notice if a caller swaps them.
    Ask(Message::Training::Train, {{"player_card", playerCardId}, {"training_card", trainingCardId}});
  }

  void PostConstruct() override {
    ListenForAnswer(Message::Training::Update, &TrainingController::OnUpdate);
    ListenForAnswer(Message::Training::Train, &TrainingController::OnTrain);
  }
  void OnUpdate(const ServerEvent& event) {
    // ShowError also tells whether there was an error. In that case the answer is dropped and the
    // last good state stays.
    if (!Core::Models::ShowError(*Notifier, event)) info.Update(event.o);
  }
  // Success needs no step here, since the state is not part of this answer.
  void OnTrain(const ServerEvent& event) { Core::Models::ShowError(*Notifier, event); }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Models::TrainingInfo info;
};

class CardTrainingLocalizer : public Injectable, public Localizers::ICardTrainingLocalizer {
  std::string NoPlayerCardsNotification() const override { return Babel->Get("training.need_player_cards"); }
  std::string NoTrainingCardsNotification() const override {
    return Babel->Get("training.need_training_cards");
  }
  std::string TrainingDuration(const Models::TrainingInfo& info) const override {
    // The duration belongs to the open training. Without one, total_duration_h() would fall back
    // to -1 and end up in the text.
    if (!info.IsOpen()) return "";
    return Babel->Get("training.open.pick_and_apply.duration", "hours", info.open()->total_duration_h());
  }
  std::string CardType(const std::string& type) const override {
    // The type completes the key: "player" gives "training.open.pick_and_apply.player". A new type
    // needs a text under this prefix.
    return Babel->Get("training.open.pick_and_apply." + type);
  }

  Injected<Qel::I18n::IBabel> Babel{this};
};

struct BootCommand : Core::ModuleBoot<TrainingSchemas> {
  BootCommand() : ModuleBoot("CardTraining") {}
};

class TrackingCommand : public Command {
  void Execute() override {
    using Card = TrainingSignals::Card;
    Signals->StartTrainingSignal.AddListener(lifetime, [this](const Card&, const Card& training) {
      // Reports the id of the training card only, as a list with one string: id 42 becomes {"42"}.
      // It follows the signal and doesn't wait for the server's answer.
      EventSignals->TrainingStartEventSignal.Dispatch({std::to_string(training->id())});
    });
  }
  Injected<TrainingSignals> Signals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Views;
  Injector& injector = context.injector;
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
  injector.Get<Qel::Sections::ISwitcher>()->Map<CardTrainingView>(
      "CardTraining", "CardTraining/Sections/Section - CardTraining");
  context.mediation.Bind<CardTrainingView>().To<CardTrainingMediator>();
  context.mediation.Bind<OpenView>().To<OpenMediator>();
  context.mediation.Bind<InProgressView>().To<InProgressMediator>();
  context.mediation.Bind<HistoryView>().To<HistoryMediator>();
  injector.Bind<Localizers::ICardTrainingLocalizer>().To<CardTrainingLocalizer>().AsSingleton();
  // One object for all, or the tracking command would listen to a different signal from the one
  // that is dispatched.
  injector.Bind<TrainingSignals>().AsSingleton();
  // Shared too, because the training state lives inside the controller.
  injector.Bind<ITrainingController>().To<TrainingController>().AsSingleton();
}

void Bindings::NameTypes() {
  Class::Name<Views::CardTrainingMapping>("CardTrainingMapping");
  Class::Names<Views::OpenMapping, Views::InProgressMapping, Views::HistoryMapping,
               Views::HistoryItemMapping>("CardTraining");
}

}  // namespace CardTraining
