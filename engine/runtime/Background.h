#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "base/Promise.h"
#include "engine/runtime/Runtime.h"

// Does slow work on another thread and promises what it returns, or the error that it throws:
//
//   Background([path] { return Files::Read(path); }).Then(lifetime, …)
//
// The work must not touch anything that the main thread uses, and the objects that it holds may be destroyed on the
// other thread.
template <class Work>
auto Background(Work work) {
  using Result = std::invoke_result_t<Work&>;
  return Promise<Result>([&](auto resolver) {
    Runtime::Current().InBackground([resolver, work = std::move(work)]() mutable -> std::function<void()> {
      // The resolver moves to the main thread, so that no callback is destroyed on the worker.
      try {
        if constexpr (std::is_void_v<Result>) {
          work();
          return [resolver = std::move(resolver)] { resolver.Resolve(); };
        } else {
          Result result = work();
          return [resolver = std::move(resolver), result = std::move(result)]() mutable {
            resolver.Resolve(std::move(result));
          };
        }
      } catch (...) {
        return [resolver = std::move(resolver), error = std::current_exception()] { resolver.Reject(error); };
      }
    });
  });
}
