#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "base/Errors.h"
#include "base/Lifetime.h"
#include "base/Log.h"

template <class T = void>
class Promise;

template <class T>
inline constexpr bool IsPromise = false;
template <class T>
inline constexpr bool IsPromise<Promise<T>> = true;

// A value that comes later, or the error that came instead. It is settled once, on the main thread; a second
// result is ignored. Copies of a promise are the same promise.
//
//   Promise<Sprite> flag([&](auto resolver) {
//     Load(path, [=](Sprite sprite) { resolver.Resolve(sprite); });
//   });
//   flag.Then(lifetime, [this](const Sprite& sprite) { Show(sprite); })
//       .Catch(lifetime, [this](const std::exception& error) { Hide(error.what()); });
//
// Callbacks run in the order in which they were given, at once when the promise is settled, and not at all
// once their lifetime has ended. A continuation returns nothing, a value, or another promise that the next
// one waits for; what it throws rejects the next one. An error that nobody ever asked for is logged.
//
// A routine waits with `co_await promise`, which gives the result or throws the error.
template <class T>
class Promise {
 public:
  using Content = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

  class Resolver;  // `Resolve(value)`, `Reject(error)`, `Report(progress)`

  template <class Start>
    requires std::is_invocable_v<Start&, Resolver>
  explicit Promise(Start start) : state(std::make_shared<State>()) {  // runs `start(resolver)` right here
    Resolver resolver(state);
    try {
      start(resolver);
    } catch (...) {
      resolver.Reject(std::current_exception());
    }
  }
  static Promise Resolved(Content value = {});
  template <class Error>
  static Promise Rejected(Error error);

  bool IsDone() const { return state->value || state->error; }
  const Content& Result() const;  // throws the error that came instead

  void OnSettled(Lifetime& lifetime, std::function<void()> callback) const;
  void OnProgress(Lifetime& lifetime, std::function<void(float)> callback) const;

  // `Then` and `Catch` return the next promise. What `failure` returns becomes its value, as with `success`.
  template <class Success>
  auto Then(Lifetime& lifetime, Success success) const;
  template <class Success, class Failure>
  auto Then(Lifetime& lifetime, Success success, Failure failure) const;
  template <class Failure>
  Promise Catch(Lifetime& lifetime, Failure failure) const;

 private:
  template <class>
  friend class Promise;
  template <class... Values>
  using Callbacks = std::vector<std::pair<Lifetime::Watch, std::function<void(Values...)>>>;

  struct State {
    ~State() {
      if (error && !asked) Log::Exception(error);
    }
    std::optional<Content> value;
    std::exception_ptr error;
    bool asked = false;
    Callbacks<> settled;
    Callbacks<float> progress;
  };

  explicit Promise(std::shared_ptr<State> state) : state(std::move(state)) {}
  void OnSettled(Lifetime::Watch watch, std::function<void()> callback) const;
  void PassTo(const Resolver& next) const;
  template <class Next, class Continuation, class... Argument>
  static void Continue(const Next& next, Continuation& continuation, const Argument&... argument);
  template <class Next, class Failure>
  static void Recover(const State& state, const Next& next, Failure& failure);

  std::shared_ptr<State> state;
};

template <class T>
class Promise<T>::Resolver {
 public:
  void Resolve(Content value = {}) const {
    Settle([&] { state->value.emplace(std::move(value)); });
  }
  void Reject(std::exception_ptr error) const {
    Settle([&] { state->error = std::move(error); });
  }
  template <class Error>
    requires std::is_base_of_v<std::exception, Error>
  void Reject(Error error) const {
    Reject(std::make_exception_ptr(std::move(error)));
  }
  void Report(float progress) const {  // 0 to 1
    for (auto& [watch, callback] : typename Promise::template Callbacks<float>(state->progress))
      Run(watch, callback, progress);
  }

 private:
  friend class Promise;
  explicit Resolver(std::shared_ptr<State> state) : state(std::move(state)) {}

  template <class Store>
  void Settle(Store store) const {
    if (state->value || state->error) return;
    store();
    state->progress.clear();
    const auto keep = state;
    for (auto& [watch, callback] : std::exchange(keep->settled, {})) Run(watch, callback);
  }
  template <class Callback, class... Values>
  static void Run(const Lifetime::Watch& watch, const Callback& callback, Values... values) {
    try {
      if (watch.Alive()) callback(values...);
    } catch (...) {
      Log::Exception(std::current_exception());
    }
  }
  std::shared_ptr<State> state;
};

template <class T>
Promise<T> Promise<T>::Resolved(Content value) {
  Promise promise(std::make_shared<State>());
  promise.state->value.emplace(std::move(value));
  return promise;
}

template <class T>
template <class Error>
Promise<T> Promise<T>::Rejected(Error error) {
  Promise promise(std::make_shared<State>());
  Resolver(promise.state).Reject(std::move(error));
  return promise;
}

template <class T>
const typename Promise<T>::Content& Promise<T>::Result() const {
  if (!IsDone()) throw InvalidOperationError("The promise is not settled yet.");
  state->asked = true;
  if (state->error) std::rethrow_exception(state->error);
  return *state->value;
}

template <class T>
void Promise<T>::OnSettled(Lifetime& lifetime, std::function<void()> callback) const {
  if (!lifetime.Ended()) OnSettled(lifetime.Watched(), std::move(callback));
}

template <class T>
void Promise<T>::OnSettled(Lifetime::Watch watch, std::function<void()> callback) const {
  state->asked = true;
  if (IsDone()) {
    Resolver::Run(watch, callback);
  } else {
    state->settled.emplace_back(std::move(watch), std::move(callback));
  }
}

template <class T>
void Promise<T>::OnProgress(Lifetime& lifetime, std::function<void(float)> callback) const {
  if (!lifetime.Ended() && !IsDone()) state->progress.emplace_back(lifetime.Watched(), std::move(callback));
}

// Settles the next promise with what the continuation makes of the argument.
template <class T>
template <class Next, class Continuation, class... Argument>
void Promise<T>::Continue(const Next& next, Continuation& continuation, const Argument&... argument) {
  using Result = std::invoke_result_t<Continuation&, const Argument&...>;
  try {
    if constexpr (std::is_void_v<Result>) {
      continuation(argument...);
      next.Resolve();
    } else if constexpr (IsPromise<Result>) {
      continuation(argument...).PassTo(next);
    } else {
      next.Resolve(continuation(argument...));
    }
  } catch (...) {
    next.Reject(std::current_exception());
  }
}

template <class T>
template <class Next, class Failure>
void Promise<T>::Recover(const State& state, const Next& next, Failure& failure) {
  if constexpr (std::is_null_pointer_v<Failure>) {
    next.Reject(state.error);
  } else {
    try {
      std::rethrow_exception(state.error);
    } catch (const std::exception& error) {
      Continue(next, failure, error);
    } catch (...) {
      next.Reject(std::current_exception());
    }
  }
}

// The callbacks below belong to the state that they read. If they kept the state alive, a promise that is never settled
// would stay for ever.
template <class T>
void Promise<T>::PassTo(const Resolver& next) const {
  OnSettled(Lifetime::Watch(), [state = state.get(), next] {
    if (state->error) {
      next.Reject(state->error);
    } else {
      next.Resolve(*state->value);
    }
  });
}

template <class T>
template <class Success>
auto Promise<T>::Then(Lifetime& lifetime, Success success) const {
  return Then(lifetime, std::move(success), nullptr);
}

template <class T>
template <class Success, class Failure>
auto Promise<T>::Then(Lifetime& lifetime, Success success, Failure failure) const {
  auto call = [success = std::move(success)](const Content& value) mutable -> decltype(auto) {
    if constexpr (std::is_invocable_v<Success&, const Content&>) {
      return success(value);
    } else {
      return success();
    }
  };
  using Result = std::invoke_result_t<decltype(call)&, const Content&>;
  using Next = typename std::conditional_t<IsPromise<Result>, std::type_identity<Result>,
                                           std::type_identity<Promise<Result>>>::type;
  return Next([&](typename Next::Resolver next) {
    OnSettled(lifetime,
              [state = state.get(), next, call = std::move(call), failure = std::move(failure)]() mutable {
                if (state->error) {
                  Recover(*state, next, failure);
                } else {
                  Continue(next, call, *state->value);
                }
              });
  });
}

template <class T>
template <class Failure>
Promise<T> Promise<T>::Catch(Lifetime& lifetime, Failure failure) const {
  return Promise([&](Resolver next) {
    OnSettled(lifetime, [state = state.get(), next, failure = std::move(failure)]() mutable {
      if (state->error) {
        Recover(*state, next, failure);
      } else {
        next.Resolve(*state->value);
      }
    });
  });
}
