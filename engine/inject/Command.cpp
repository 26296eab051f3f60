/*
 * Lets a command pause its sequence and later run what follows it.
 */
#include "engine/inject/Command.h"

#include "engine/inject/CommandBinder.h"

void Command::Hold() {
  if (state == State::Free) state = State::Held;
}

void Command::Release() {
  if (state != State::Held) return;
  state = State::Released;
  sequence->Proceed();
}
