#pragma once

#include "headtohead/game/GameController.h"
#include "headtohead/game/GameStore.h"

class Injector;

namespace HeadToHead::Game::Helpers {

// Controller, store and sound of one game. It lives until the next game, and as long as its screen.
class Runtime {
 public:
  Runtime(Injector& injector, const Core::Models::GameStart& start);
  void CleanUp();

  const Core::Models::GameStart GameStart;
  Controllers::GameController Controller;
  Stores::GameStore Store;

 private:
  std::shared_ptr<Qel::Async::IDebounce<std::string, std::string>> interactions;
  Listeners listeners;
};

}  // namespace HeadToHead::Game::Helpers
