/*
 * Builds one parallel step from the effects that a transition selects, and fades the backdrop
 * beside it if there is one.
 */
#include "framework/sections/viewbased/Transition.h"

#include "framework/queues/Q.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"

namespace Qel::Sections::ViewBased {

using Queues::Q;
using Queues::Step;
using Transitions = CanvasGroupTransitions;

Step Transition::In(CanvasGroup& dialog) const {
  List<Step> together;
  // A zero vector means no slide: `Rising` adds just a move from (0, -1, 0), `Appearing` just a
  // pop and a fade.
  if (from != Vector3()) together.Add(Transitions::Move::In(dialog, from, in));
  if (pops) together.Add(Transitions::Pop::In(dialog, in));
  if (fades) together.Add(Transitions::Fade::In(dialog, in));
  return std::make_shared<Queues::Parallel>(std::move(together));
}

Step Transition::Out(CanvasGroup& dialog) const {
  List<Step> together;
  // Uses its own direction and duration. `Rising` leaves towards (0, 1, 0), while `FromBelow` goes
  // back to (0, -1, 0).
  if (to != Vector3()) together.Add(Transitions::Move::Out(dialog, to, out));
  if (pops) together.Add(Transitions::Pop::Out(dialog, out));
  if (fades) together.Add(Transitions::Fade::Out(dialog, out));
  return std::make_shared<Queues::Parallel>(std::move(together));
}

Step Transition::In(CanvasGroup& dialog, CanvasGroup& backdrop) const {
  // The backdrop fades even if the dialog doesn't, and gets the same duration as the dialog's
  // effects.
  return Q::Parallel(In(dialog), Transitions::Fade::In(backdrop, in));
}

Step Transition::Out(CanvasGroup& dialog, CanvasGroup& backdrop) const {
  return Q::Parallel(Out(dialog), Transitions::Fade::Out(backdrop, out));
}

}  // namespace Qel::Sections::ViewBased
