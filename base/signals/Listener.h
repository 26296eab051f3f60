#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "base/Counted.h"
#include "base/Errors.h"
#include "base/Lifetime.h"

namespace Qel::Signals {

struct Subscription;
template <class... Values>
class Signal;

// Who is called by a signal or a dispatcher: an object and one of its operations, a closure, or another signal. Made
// twice from the same object and operation it is the same listener, so it can be recognised and removed; each closure
// is a listener of its own, and only its copies are the same. All three may take all values or none.
template <class... Values>
class Listener {
 public:
  template <class X, class Operation>
    requires std::is_member_function_pointer_v<Operation>
  Listener(X* object, Operation operation) {
    if (!object || !operation) throw MissingArgumentError("callback");
    call = std::make_shared<Bound<X, Operation>>(object, operation);
    if constexpr (requires {
                    { object->lifetime } -> std::convertible_to<const Lifetime&>;
                  }) {
      this->object = object->lifetime.Watched();
    }
  }
  template <class F>
    requires(!std::same_as<F, Listener> && (std::invocable<F&, const Values&...> || std::invocable<F&>))
  Listener(F closure) {
    if constexpr (requires { closure == nullptr; }) {
      if (closure == nullptr) throw MissingArgumentError("callback");
    }
    call = std::make_shared<Closure<F>>(std::move(closure));
  }
  template <class... Sent>
  Listener(const Signal<Sent...>& signal)
      : Listener([&signal](const Values&... values) {
          if constexpr (sizeof...(Sent) == 0)
            signal.Dispatch();
          else
            signal.Dispatch(values...);
        }) {}

  // Whether it may still be called: neither its object, if that has a public `lifetime`, nor its owner has ended.
  bool Alive() const { return object.Alive() && owner.Alive(); }
  void EndsWith(Lifetime::Watch watch) { owner = std::move(watch); }
  void operator()(const Values&... values) const { call->Run(values...); }
  bool operator==(const Listener& other) const { return call == other.call || call->Same(*other.call); }

 private:
  struct Call : Counted<Subscription> {
    virtual ~Call() = default;
    virtual void Run(const Values&... values) = 0;
    virtual bool Same(const Call&) const { return false; }
  };

  template <class X, class Operation>
  struct Bound final : Call {
    Bound(X* object, Operation operation) : object(object), operation(operation) {}
    void Run(const Values&... values) override {
      if constexpr (std::invocable<Operation, X*, const Values&...>) {
        std::invoke(operation, object, values...);
      } else {
        std::invoke(operation, object);
      }
    }
    bool Same(const Call& other) const override {
      if (typeid(other) != typeid(Bound)) return false;
      auto& bound = static_cast<const Bound&>(other);
      return object == bound.object && operation == bound.operation;
    }
    X* object;
    Operation operation;
  };

  template <class F>
  struct Closure final : Call {
    explicit Closure(F function) : function(std::move(function)) {}
    void Run(const Values&... values) override {
      if constexpr (std::invocable<F&, const Values&...>) {
        function(values...);
      } else {
        function();
      }
    }
    F function;
  };

  std::shared_ptr<Call> call;
  Lifetime::Watch object;
  Lifetime::Watch owner;
};

}  // namespace Qel::Signals
