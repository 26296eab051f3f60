/*
 * Asks the server about the map, single levels and the player's progress, and turns the answers
 * into models. Levels and progress are kept in models that views can read and observe, while a
 * level's detail, its friends and the outcome of a start are only handed on through signals. An
 * answer about the map serves two controllers, one for its levels and one for its progress. The
 * schemas describe the same messages, and Bind ties everything to the context.
 */
#include "tournament/saga/Controllers.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"

namespace Saga::Controllers {

using Core::Controllers::Base::ApiController;
using Models::LevelPtr;

namespace {

namespace Message {
// Each name serves both its schema and the requests and listeners below, so the two sides can't
// drift apart.
constexpr const char *Worldmap = "Saga.Worldmap", *Progress = "Saga.Progress",
                     *GetLevelDetail = "Saga.GetLevelDetail", *StartLevel = "Saga.StartLevel",
                     *GetLevelFriends = "Saga.GetLevelFriends";
}

// The schemas are built from the inside out: the small ones come first because the larger ones
// contain them, as a level contains a result and a list of friends.
struct SagaSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  SagaSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema levelUid{{"level_uid", String}};
    const BasicSchema result{
        {"beaten", Boolean}, {"beaten_stars", Integer}, {"scored", Integer}, {"received", Integer}};
    const BasicSchema oneFriend{{"user", User},
                                {"channel", String},
                                {"label", String},
                                {"avatar_url", String},
                                {"match_result", result}};
    const BasicSchema level{{"level_uid", String},
                            {"level_number", Integer},
                            {"opponent", User},
                            {"opponent_lineup", BasicSchema{{"trainer", Integer}, {"card_sum", Integer}}},
                            {"level_locked", Boolean},
                            {"match_result", result},
                            {"friends", ArrayOf(oneFriend)},
                            {"num_friends", Integer}};
    const BasicSchema reward{{"coins", Integer},
                             {"cards", ArrayOf(BasicSchema{{"id", Integer}, {"amount", Integer}})}};
    const BasicSchema progress{
        {"completion_perc", Integer}, {"from_level_uid", String}, {"to_level_uid", String}};
    const BasicSchema requirement{
        {"required", Boolean}, {"fulfilled", Boolean}, {"unfulfilled_reason", String}, {"type", String}};

    DescriptionFor(Message::Worldmap).Response({{"levels", ArrayOf(level)}, {"progress", progress}});
    DescriptionFor(Message::Progress).Response({{"progress", progress}});
    DescriptionFor(Message::GetLevelDetail)
        .Request(levelUid)
        .Response(
            {{"level", level},
             {"label", String},
             {"stars", ArrayOf(BasicSchema{{"requirement", String}, {"reward", reward}})},
             {"restriction", Restriction},
             {"restriction_fulfillment", RestrictionFulFillment},
             {"full_saga_user_requirement", requirement},
             {"own_lineup", BasicSchema{{"name", String}, {"lineup_uid", String}, {"card_sum", Integer}}},
             {"own_deck", BasicSchema{{"name", String}, {"deck_uid", String}}}});
    // Only an error is described for the answer to a start, so OnStart takes an answer without one
    // as the server's consent.
    DescriptionFor(Message::StartLevel).Request(levelUid).Response(Error);
    DescriptionFor(Message::GetLevelFriends)
        .Request(levelUid)
        .Response({{"level_uid", String}, {"friends", ArrayOf(oneFriend)}});
  }
};

class WorldmapController : public ApiController, public IWorldmapController {
  void PostConstruct() override { ListenForAnswer(Message::Worldmap, &WorldmapController::OnWorldmap); }
  void RequestLevels() override { Ask(Message::Worldmap); }
  // Makes new Level objects for the whole map. A LevelPtr kept elsewhere still points to the older
  // object, so compare levels by number or uid, not by pointer.
  void OnWorldmap(const ServerEvent& event) {
    Levels.Reset(Core::Controllers::Base::MakeAll<Models::Level>(
        event.o.Get("levels").If<Qel::Remote::ApiCollection>()));
  }
};

class LevelController : public ApiController, public ILevelController {
  void PostConstruct() override {
    ListenForAnswer(Message::GetLevelDetail, &LevelController::OnDetail);
    ListenForAnswer(Message::StartLevel, &LevelController::OnStart);
    ListenForAnswer(Message::GetLevelFriends, &LevelController::OnFriends);
  }
  void RequestDetails(const LevelPtr& level) override { AskFor(level, Message::GetLevelDetail); }
  void StartLevel(const LevelPtr& level) override { AskFor(level, Message::StartLevel); }
  void GetLevelFriends(const LevelPtr& level) override { AskFor(level, Message::GetLevelFriends); }

  // The one place that guards against a null level. The detail dialog relies on it, because its
  // previous and next levels are null at the ends of the map.
  void AskFor(const LevelPtr& level, const char* command) {
    if (level) Ask(command, {{"level_uid", level->uid()}});
  }
  void OnDetail(const ServerEvent& event) {
    ReceivedDetailsSignal.Dispatch(Make<Models::LevelDetail>(event.o));
  }
  void OnStart(const ServerEvent& event) {
    // Returning here keeps the two outcomes apart: an answer leads either to ErrorSignal or to
    // StartLevelSignal, not to both.
    if (const auto error = Core::Models::GetError(event)) return ErrorSignal.Dispatch(error);
    StartLevelSignal.Dispatch();
  }
  void OnFriends(const ServerEvent& event) {
    ReceivedLevelFriendsSignal.Dispatch(Make<Models::LevelFriendsInfo>(event.o));
  }
};

class ProgressController : public ApiController, public IProgressController {
  void PostConstruct() override {
    // Progress also comes with the map, so one handler serves both messages and RequestLevels
    // alone is enough to refresh it.
    for (const char* message : {Message::Worldmap, Message::Progress})
      ListenForAnswer(message, &ProgressController::OnProgress);
  }
  void RequestProgress() override { Ask(Message::Progress); }
  void OnProgress(const ServerEvent& event) {
    const auto* progress = event.o.Get("progress").If<ApiObject>();
    // An answer without a progress object empties the model, so a step between two levels from an
    // earlier answer isn't taken for a new one.
    progress ? Progress.Update(*progress) : Progress.Clear(true);
  }
};

struct BootCommand
    : Core::ModuleBoot<SagaSchemas, IWorldmapController, ILevelController, IProgressController> {
  BootCommand() : ModuleBoot("Saga") {}
};

// Connects the level controller to the tracking signals once, at the start of the context. The
// listeners are tied to this command's lifetime.
class TrackingCommand : public Command {
  void Execute() override {
    Level->ReceivedDetailsSignal.AddListener(lifetime, [this](const Models::DetailPtr& detail) {
      // A detail without a level is reported as locked, since level() then gives a default Level,
      // whose locked() is true.
      Signals->SagaLevelScreenSignal.Dispatch({.Locked = detail->level()->locked()});
    });
    // The tracking signal is itself the listener here, so each answer about friends is passed on
    // without a handler between.
    Level->ReceivedLevelFriendsSignal.AddListener(lifetime, Signals->SagaFriendsSignal);
  }
  Injected<Tracking::Signals::ScreenSignals> Signals{this};
  Injected<ILevelController> Level{this};
};

}  // namespace

void LastLevelController::SetLastLevel(LevelPtr level) {
  // Two levels are the same if their numbers are, even when they are different objects: a freshly
  // loaded level 5 in place of the old level 5 sends no signal. If either is null, the pointers
  // are compared, so clearing twice signals only once.
  const bool isSame = level && lastLevel ? level->number() == lastLevel->number() : level == lastLevel;
  // Stored before the signal, so that listeners who call LastLevel() get the new level. The newer
  // object is kept even when the number is unchanged.
  lastLevel = std::move(level);
  if (!isSame) LevelNumberChangeSignal.Dispatch();
}

void Bind(::Context& context) {
  // The controllers hold the models and signals themselves, so they must be singletons: with a
  // second instance, a view could listen to signals that no answer reaches.
  context.injector.Bind<IWorldmapController>().To<WorldmapController>().AsSingleton();
  context.injector.Bind<ILevelController>().To<LevelController>().AsSingleton();
  context.injector.Bind<LastLevelController>().AsSingleton();
  context.injector.Bind<IProgressController>().To<ProgressController>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

}  // namespace Saga::Controllers
