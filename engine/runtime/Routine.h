#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <memory>
#include <utility>

class Routines;
struct RoutineRun;

// Work that spans frames, written as one function:
//
//   Routine Greeting(Ref<Label> label) {  // parameters are values, never references
//     co_await Seconds(0.3f);
//     auto star = co_await resources.LoadAsync<Sprite>("Core/Star");
//     co_await FadeIn(label);             // another routine
//   }
//   RoutineHandle handle = component.Run(Greeting(label));
//
// The first step runs inside the starting call. Waits that fall due in the same frame resume in the order in
// which they began. Whatever the routine holds is released when it ends or is stopped.

// Anything with `IsDone()` can be awaited: loads, requests, promises. The wait gives a copy of its `Result()`, if it
// has one. If it is done already, the routine goes on at once.
template <class T>
concept Operation = requires(const T& operation) { bool(operation.IsDone()); };

class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(frame, other.frame);
    return *this;
  }
  ~Routine() {
    if (frame) frame.destroy();
  }

 private:
  friend struct RoutineRun;
  explicit Routine(Frame frame) : frame(frame) {}
  Frame frame;
};

namespace Waits {

enum class Kind : std::uint8_t { NextFrame, Seconds, EndOfFrame };

// Hands the running routine to the runner, which resumes it.
void Begin(Routine::Frame frame, Kind kind, float seconds);
void BeginTest(Routine::Frame frame, bool (*test)(const void*), const void* state);

struct Plain {
  Kind kind;
  float seconds;
  bool await_ready() const { return false; }
  void await_suspend(Routine::Frame frame) const { Begin(frame, kind, seconds); }
  void await_resume() const {}
};

template <class F>
struct Test {
  F condition;
  bool await_ready() const { return condition(); }
  void await_suspend(Routine::Frame frame) const {
    BeginTest(
        frame, [](const void* state) -> bool { return static_cast<const Test*>(state)->condition(); }, this);
  }
  void await_resume() const {}
};

template <class T>
struct ForOperation {
  const T* operation;
  static bool IsDone(const void* operation) { return static_cast<const T*>(operation)->IsDone(); }
  bool await_ready() const { return IsDone(operation); }
  void await_suspend(Routine::Frame frame) const { BeginTest(frame, IsDone, operation); }
  auto await_resume() const {
    if constexpr (requires { operation->Result(); }) return operation->Result();
  }
};

struct ForRoutine {
  Routine::Frame child;
  bool await_ready() const { return !child || child.done(); }
  void await_suspend(Routine::Frame frame) const;
  void await_resume() const;  // an exception of the awaited routine goes on here
};

}  // namespace Waits

inline Waits::Plain NextFrame() { return {Waits::Kind::NextFrame, 0}; }
inline Waits::Plain Seconds(float scaledTime) { return {Waits::Kind::Seconds, scaledTime}; }
inline Waits::Plain EndOfFrame() { return {Waits::Kind::EndOfFrame, 0}; }
// Tests the condition once per frame.
template <class F>
Waits::Test<F> Until(F condition) {
  return {std::move(condition)};
}

struct Routine::promise_type {
  RoutineRun* run = nullptr;
  std::exception_ptr error;

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() { error = std::current_exception(); }

  template <class T>
    requires requires(T wait) { wait.await_ready(); }
  T await_transform(T wait) {
    return wait;
  }
  template <Operation T>
  Waits::ForOperation<T> await_transform(const T& operation) {
    return {&operation};
  }
  Waits::ForRoutine await_transform(const Routine& routine) { return {routine.frame}; }
};

// A started routine. `Stop` ends the routine at its wait, and does nothing once it has ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  void Stop() const;
  bool IsRunning() const;

 private:
  friend class Routines;
  explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : run(std::move(run)) {}
  std::weak_ptr<RoutineRun> run;
};
