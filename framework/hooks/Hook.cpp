/*
 * Runs a chain of callbacks in which each step starts the next one through the callback it is
 * handed. Run copies the list and puts the caller's finish behind it; RunFrom then goes from index
 * to index and skips steps whose watch is no longer alive.
 */
#include "framework/hooks/Hook.h"

namespace Qel::Hooks {

void Hook::Add(Lifetime& lifetime, HookAction action) {
  actions.Add({lifetime.Watched(), std::move(action)});
}

void Hook::Prepend(Lifetime& lifetime, HookAction action) {
  actions.Insert(0, {lifetime.Watched(), std::move(action)});
}

void Hook::Run(Lifetime& lifetime, std::function<void()> onFinishCallback) {
  auto steps = std::make_shared<List<Step>>(actions);  // this run's own: the hook may change or end meanwhile
  steps->Add({lifetime.Watched(), [finish = std::move(onFinishCallback)](auto) { finish(); }});
  RunFrom(std::move(steps), 0);
}

void Hook::RunFrom(std::shared_ptr<const List<Step>> steps, int index) {
  while (index < steps->Count() && !(*steps)[index].watch.Alive()) ++index;
  if (index == steps->Count()) return;
  auto goOn = [steps, index, done = std::make_shared<bool>(false)] {
    // A step that calls back twice still moves the chain on only once.
    if (!std::exchange(*done, true)) RunFrom(steps, index + 1);
  };
  (*steps)[index].action(goOn);
}

}  // namespace Qel::Hooks
