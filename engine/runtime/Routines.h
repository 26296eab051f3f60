#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/runtime/Routine.h"

class Component;
class Lifetime;
class Runtime;

// The runner of all routines. Components start theirs with `Component::Run`; what has to outlive every screen
// goes through the process-wide runner (CoroutineStarter.h).
class Routines {
 public:
  explicit Routines(Runtime& runtime);
  ~Routines();

  // Runs the first step right here.
  RoutineHandle Start(Routine routine, Lifetime& lifetime);

 private:
  friend class Component;
  friend class Scene;
  friend void Waits::Begin(Routine::Frame, Waits::Kind, float);
  friend void Waits::BeginTest(Routine::Frame, bool (*)(const void*), const void*);
  using Run = std::shared_ptr<RoutineRun>;
  struct Waiting {
    Run run;
    std::uint64_t number;  // of this wait, which is out of date once the run has another number
    double due = 0;
    bool operator<(const Waiting& other) const { return due > other.due; }  // the earliest on top of the heap
  };

  RoutineHandle Start(Routine routine, Lifetime& lifetime, Component* owner);
  void Wait(RoutineRun& run, Waits::Kind kind, float seconds);
  void ResumeDue();
  void ResumeAtEnd();
  void TimersDue(std::vector<Waiting>& due);
  void FollowActivity();  // pauses and resumes routines with their components' objects

  Runtime& runtime;
  std::vector<Waiting> frames, timers, ends;
  std::vector<Run> owned;  // runs of components; a paused run may be in no other list
  std::uint64_t lastWait = 0;
};
