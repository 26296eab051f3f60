/*
 * Builds what one match runs on, binds it in the injector and takes it back in Cleanup(). The
 * controller comes first, because camera, sound and both stores hang on its states and players.
 * From then on each change of state or of a player is turned into an action and dispatched to the
 * stores, whose reducers work on the same controller.
 */
#include "match/views/classic/helpers/Runtime.h"

#include "core/controllers/IUserController.h"
#include "match/reducers/Reducers.h"

namespace Match::Views::Classic::Helpers {

namespace Action = Actions::Game;
using Controllers::Classic::GameController;
using Stores::GameStore;
using Stores::StoreType;

Runtime::Runtime(Injector& injector, const Core::Models::GameStart& start)
    : injector(injector), gameController(std::make_shared<GameController>()) {
  GameController& game = *gameController;
  injector.Inject(game);
  game.Prepare(start.MatchInfo, start.Classic, injector.Get<Core::Controllers::IUserController>()->Me());
  game.Activate();
  injector.Bind<GameController>().To(gameController);

  cameraControl = std::make_shared<CameraControl>(injector.Get<Qel::CameraHelper::CameraMan>(), game.States);
  soundControl = std::make_shared<SoundControl>(injector.Get<Utils::Sound::ISoundManager>(), game.States);
  injector.Bind<CameraControl>().To(cameraControl);
  injector.Bind<SoundControl>().To(soundControl);

  const auto& cards = *injector.Get<Core::Services::ICardRepository>();
  Models::Player& me = *game.Teams.FindPlayer(game.CurrentUserUid());
  Models::Player& other = *game.Teams.OtherPlayersFor(game.CurrentUserUid()).First();
  // The own store is kept in a variable because two more listeners below feed it; the opponent's
  // needs only those from BindStore().
  const auto store = BindStore(StoreType::Me, me, Reducers::Game::ForMe(game, me, cards));
  BindStore(StoreType::Other, other, Reducers::Game::ForOther(game, other, cards));

  auto& effect = game.States.OwnPickAoD->EffectInfo;
  // Re-entering the own card pick is passed on as a state change too, so the store is also reduced
  // again when the pick is merely repeated.
  listeners
      .Register(game.States.OwnPickCard->ReentrantSignal,
                [store] { store->Dispatch(Action::GameControllerStateChange{}); })
      .Register(effect,
                [store, &effect] { store->Dispatch(Action::PreviewPickEffect{effect.estimated_effect()}); })
      .AddAll();
}

// Feeds the store by hand before binding it, so whoever gets it from the injector finds the
// present state and player in it. The listeners registered here wait for AddAll() at the end of
// the constructor.
std::shared_ptr<GameStore> Runtime::BindStore(StoreType type, Models::Player& player,
                                              GameStore::Reducer reducer) {
  const auto store = std::make_shared<GameStore>(std::move(reducer));
  const auto onStateChange = [store] { store->Dispatch(Action::GameControllerStateChange{}); };
  const auto onPlayerChange = [store, &player] {
    store->Dispatch(Action::PlayerChange{player.user_uid(), player.hovered_slot()});
  };
  listeners.Register(gameController->States.StateChangeSignal, onStateChange)
      .Register(player, onPlayerChange);
  onStateChange();
  onPlayerChange();
  injector.Bind<GameStore>(type).To(store);
  return store;
}

// A second call returns at once; otherwise it could unbind what the next match's runtime has bound
// under the same types. The listeners go first, so changes made by the controller's CleanUp() no
// longer reach camera, sound or stores.
void Runtime::Cleanup() {
  if (std::exchange(isCleanedUp, true)) return;
  cameraControl->Disable();
  soundControl->Disable();
  listeners.Clear();
  injector.Unbind<GameController>();
  injector.Unbind<GameStore>(StoreType::Me);
  injector.Unbind<GameStore>(StoreType::Other);
  injector.Unbind<CameraControl>();
  injector.Unbind<SoundControl>();
  gameController->CleanUp();
}

}  // namespace Match::Views::Classic::Helpers
