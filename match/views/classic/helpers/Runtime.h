#pragma once

#include "engine/inject/Injector.h"
#include "match/controllers/classic/GameController.h"
#include "match/stores/GameStore.h"
#include "match/views/classic/helpers/Controls.h"

namespace Match::Views::Classic::Helpers {

// Makes what one match needs, and binds it for the views of its screen: the controller, both stores, camera and sound.
// The runtime before it must have been cleaned up.
class Runtime {
 public:
  Runtime(Injector& injector, const Core::Models::GameStart& start);

  // A resumed match has the same uid, but another start.
  bool IsFor(const Core::Models::GameStart& start) const { return gameController->Match == start.MatchInfo; }
  void Cleanup();  // acts once

 private:
  std::shared_ptr<Stores::GameStore> BindStore(Stores::StoreType type, Models::Player& player,
                                               Stores::GameStore::Reducer reducer);

  Injector& injector;
  const std::shared_ptr<Controllers::Classic::GameController> gameController;
  std::shared_ptr<CameraControl> cameraControl;
  std::shared_ptr<SoundControl> soundControl;
  Listeners listeners;  // they feed the stores
  bool isCleanedUp = false;
};

}  // namespace Match::Views::Classic::Helpers
