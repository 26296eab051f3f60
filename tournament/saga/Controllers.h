#pragma once

#include "core/models/Error.h"
#include "tournament/saga/Models.h"

class Context;

// Each request blocks input until its answer has come.
namespace Saga::Controllers {

class IWorldmapController {
 public:
  virtual ~IWorldmapController() = default;
  Models::WorldmapLevels Levels;
  virtual void RequestLevels() = 0;
};

class ILevelController {
 public:
  virtual ~ILevelController() = default;
  Signal<std::shared_ptr<Models::LevelFriendsInfo>> ReceivedLevelFriendsSignal;
  Signal<Models::DetailPtr> ReceivedDetailsSignal;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;  // the server has refused to start a level
  Signal<> StartLevelSignal;  // the server has agreed, and its game start follows

  // These do nothing without a level.
  virtual void RequestDetails(const Models::LevelPtr& level) = 0;
  virtual void StartLevel(const Models::LevelPtr& level) = 0;
  virtual void GetLevelFriends(const Models::LevelPtr& level) = 0;
};

// The level whose detail is open. It outlasts the map, which reopens it after a detour.
class LastLevelController {
 public:
  Signal<> LevelNumberChangeSignal;
  const Models::LevelPtr& LastLevel() const { return lastLevel; }
  bool HasLastLevel() const { return lastLevel != nullptr; }
  void SetLastLevel(Models::LevelPtr level);
  void Clear() { SetLastLevel(nullptr); }

 private:
  Models::LevelPtr lastLevel;
};

class IProgressController {
 public:
  virtual ~IProgressController() = default;
  Models::Progress Progress;  // also comes with the levels
  virtual void RequestProgress() = 0;
};

void Bind(::Context& context);  // these, and their messages

}  // namespace Saga::Controllers
